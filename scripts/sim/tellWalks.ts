import { average, type Run } from './Run';

/** A player who does anything at any time, around his matches. */
export const walks: Run = {
  worker: 'walkWorker.ts',
  tell(walked) {
    console.log(`${average(walked, ({ milliseconds }) => milliseconds).toFixed(0)} ms each on one core`);
  },
};
