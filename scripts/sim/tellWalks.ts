import { average, type Run } from './Run';

const tell: Run['tell'] = (walked) =>
  console.log(`${average(walked, ({ milliseconds }) => milliseconds).toFixed(0)} ms each on one core`);

/** A player who does anything at any time, around his matches. */
export const walks: Run = { worker: 'walkWorker.ts', tell };

/** The same, who keeps his account for days. */
export const lives: Run = { worker: 'lifeWorker.ts', tell };

/** Several real games, whose players meet. */
export const meetings: Run = { worker: 'meetingWorker.ts', tell };

/** A player whose game and its servers are replaced by a newer release. */
export const releases: Run = { worker: 'releaseWorker.ts', tell };

/** One call of the game at a time goes wrong, and then all must be right again. */
export const faults: Run = {
  worker: 'faultWorker.ts',
  tell(tried) {
    tell(tried);
    const missed = tried.filter(({ kind }) => kind === 'not made').length;
    console.log(`${tried.length - missed} calls went wrong; ${missed} were not made again`);
  },
};
