import { GamePage } from '../../tests/browser/harness';
import { type Figure, median, medianOf } from '../figures';
import { longestHold, scriptInFrame } from './frames';
import { countObjects } from './objects';

const SIZE = { width: 390, height: 844 };
const RUNS = 3;

/** What a match with three computers asks of the page, and what it leaves behind. */
export async function measureMatch(url: string): Promise<Figure[]> {
  const holds = await Promise.all(Array.from({ length: RUNS }, () => measureHolds(url)));

  // As on a phone, the graphics card draws; here it is slow, but only the page's own work counts.
  const game = await GamePage.open(`${url}?renderer=webgl`, SIZE);
  await game.touch('_BtnComputer');
  await game.touch('_P4');
  await enter(game);
  const frame = await scriptInFrame(game);
  await leave(game);
  let before = await countObjects(game);
  const left = await medianOf(RUNS, async () => {
    await enter(game);
    await leave(game);
    const after = await countObjects(game);
    const more = after - before;
    before = after;
    return more;
  });
  await game.close();
  return [
    { name: 'ms of work that hold the page up when a window opens', value: median(holds.map(([ms]) => ms)) },
    { name: 'ms of work that hold it up when a match begins', value: median(holds.map(([, ms]) => ms)) },
    { name: 'ms of script in a frame of a match with four players', value: frame },
    { name: 'objects that a match leaves behind in the page', value: left },
  ];
}

async function measureHolds(url: string): Promise<[window: number, match: number]> {
  const game = await GamePage.open(`${url}?renderer=webgl`, SIZE);
  const window = await longestHold(game, () => game.touch('_BtnComputer'));
  await game.touch('_P4');
  const match = await longestHold(game, () => enter(game));
  await game.close();
  return [window, match];
}

/** Starts a match from its set-up, a new one where another was left. */
async function enter(game: GamePage): Promise<void> {
  await game.touch('_EnterGame');
  if ((await game.tree()).includes('/Alert/')) await game.touch('Alert/_CancelBtn');
}

async function leave(game: GamePage): Promise<void> {
  await game.touch('_Top/_BtnClose');
  await game.touch('Alert/_ConfirmBtn');
}
