import { average, groups, type Run } from './Run';

/** Matches whose servers are killed: what all players own together never grows, but for what the house pays. */
export const books: Run = {
  worker: 'booksWorker.ts',
  tell(matches) {
    for (const { name, games } of groups(matches, ({ kind }) => kind)) {
      const time = average(games, ({ milliseconds }) => milliseconds).toFixed(0);
      console.log(`${name.padEnd(20)} ${games.length} played, ${time} ms each on one core`);
    }
  },
};
