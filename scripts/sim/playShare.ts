import type { Played } from './Run';
import { watchTables } from './watchTables';

/** What happens is to be told at once, too. */
export const isToldAtOnce = process.argv.includes('steps');

/** Plays this process's share of the games, and tells each result. */
export async function playShare(play: (game: number) => Promise<Played>): Promise<never> {
  watchTables();
  const [first = 0, step = 1, end = 1] = process.argv.slice(2).map(Number);
  for (let game = first; game < end; game += step) {
    const played = await play(game);
    if (process.send) process.send(played);
    else console.log(JSON.stringify({ ...played, trail: undefined }));
  }
  process.disconnect?.();
  process.exit(0);
}
