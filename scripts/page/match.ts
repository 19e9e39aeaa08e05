import { GamePage } from '../../tests/browser/harness';
import { type Figure, median, medianOf } from '../figures';
import { longestHold, scriptInFrame } from './frames';
import { countObjects } from './objects';

const SIZE = { width: 390, height: 844 };
const RUNS = 3;
/** How many times slower than this machine a cheap phone is. */
const SLOWER = 6;
/** Ms until the lobby's music has come, the last of all. */
const MUSIC = 3000;
/** Ms in which such a phone does what follows on the first turn. */
const LAST_STEPS = 2000;

/** What a match with three computers asks of the page, and what it leaves behind. */
export async function measureMatch(url: string): Promise<Figure[]> {
  const holds = await Promise.all(Array.from({ length: RUNS }, () => measureHolds(url)));
  const startOf = async (setup: string, players: string) =>
    median(await Promise.all(Array.from({ length: RUNS }, () => measureBeginning(url, setup, players))));
  const two = await startOf('_BtnComputer', '_P2');
  const six = await startOf('_BtnLocal', '_P6');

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
    { name: 'ms that the start of a match of two holds up a cheap phone at a stretch', value: two },
    { name: 'ms that the start of a match of six holds it up', value: six },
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

/** The longest stretch until the first turn, on a cheap phone: beyond 100 ms a touch is answered late. */
async function measureBeginning(url: string, setup: string, players: string): Promise<number> {
  const game = await GamePage.open(`${url}?renderer=webgl`, SIZE);
  await game.touch(setup);
  await game.touch(players);
  await game.page.waitForTimeout(MUSIC);
  const session = await game.page.context().newCDPSession(game.page);
  const slowDown = (rate: number) => session.send('Emulation.setCPUThrottlingRate', { rate });
  const find = (node: string) => game.page.evaluate((node) => window.tarvo?.find(node), node);
  const start = await find('_EnterGame');
  const ms = await longestHold(game, async () => {
    await slowDown(SLOWER);
    if (start) await game.page.touchscreen.tap(start.x, start.y);
    // Whatever else is asked of the page meanwhile holds it up itself.
    while (!(await find('ThrowDice'))) await game.page.waitForTimeout(500);
    await game.page.waitForTimeout(LAST_STEPS);
    await slowDown(1);
  });
  await game.close();
  return ms;
}

/** Starts a match from its set-up, a new one where another was left. */
async function enter(game: GamePage): Promise<void> {
  await game.touch('_EnterGame');
  if ((await game.tree()).includes('/Alert/')) await game.touch('Alert/_CancelBtn');
}

async function leave(game: GamePage): Promise<void> {
  // Nobody is asked before the match has begun.
  await game.page.waitForFunction((node) => window.tarvo?.find(node), 'ThrowDice');
  await game.touch('_Top/_BtnClose');
  await game.touch('Alert/_ConfirmBtn');
}
