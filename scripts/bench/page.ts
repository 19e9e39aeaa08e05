import { GamePage } from '../../tests/browser/harness';
import type { Figure } from '../figures';
import { scriptInFrame } from '../page/frames';
import { measureMatch } from '../page/match';
import { measureStart } from '../page/start';
import { serveGame } from '../serve';

/** What the page costs a player: until he can play, while nothing moves, and in a match. */
export default async function measurePage(): Promise<Figure[]> {
  const served = await serveGame();
  const start = await measureStart(served);
  const game = await GamePage.open(served.url, { width: 390, height: 844 });
  const idle = await scriptInFrame(game);
  await game.close();
  const match = await measureMatch(served.url);
  await served.close();
  return [...start, { name: 'ms of script in a frame of the idle page', value: idle }, ...match];
}
