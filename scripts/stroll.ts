// Wanders through the lobby and matches against the game's own servers, and takes a picture whenever something opens or
// points by itself. Tells where that covers something that can be touched, or something else that speaks:
//   npm run stroll -- --steps 300 --seed 1 --size 390x844 --language Arabic --out /tmp/stroll
// --steps  touches (200)
// --seed   the same seed wanders in much the same way
// --matches  how many online matches he has behind him: the first one has tips of its own (0)
// --size   the window (390x844)
// --language  the player's language (English)
// --out    the folder of the pictures (/tmp/stroll)
// --url    a running server with stand-ins, such as that of `npm run dev`; without it the game is built for this walk
import { mkdirSync } from 'node:fs';
import { parseArgs } from 'node:util';
import { listen } from '../server/listen';
import { openServers } from '../server/openServers';
import type { Servers } from '../server/Servers';
import { defaultSettings } from '../server/settings';
import { seededRandom } from '../src/base/random';
import { ConstDefine } from '../src/core/const/ConstDefine';
import { WindowUrl, windowID } from '../src/core/const/windowID';
import type { PageBox } from '../src/engine/web/testHandle';
import { GamePage } from '../tests/browser/harness';
import { serveGame, temporaryFolder } from './serve';
import { standInTexts } from './standins';

const { values } = parseArgs({
  options: {
    steps: { type: 'string', default: '200' },
    seed: { type: 'string', default: '1' },
    matches: { type: 'string', default: '0' },
    size: { type: 'string', default: '390x844' },
    language: { type: 'string', default: 'English' },
    out: { type: 'string', default: '/tmp/stroll' },
    url: { type: 'string' },
  },
});

/** What a touch opens is there after this; what comes later comes by itself. In ms. */
const ANSWER = 600;
const LOOK = 150;
const FADE = 400;
/** The game runs so many times as fast. */
const SPEED = 2;
/** Pixels by which boxes may touch, such as their soft edges. */
const EDGE = 3;
/** What takes touches on more of the page is a ground. */
const GROUND = 0.3;
/** Steps after which a match comes near its end. */
const MATCH = 40;
const BUBBLE = 'tooltip';

/** Leads out of the game, or to another person. */
const AVOIDED = /Delete|Log_?[Oo]ut|Change|Account|Facebook|Language|Quit_?Game|WebView|Policy|Terms|Report/;
/** What moves a match on comes first. */
const MOVES = /\/(ThrowDice|Chess)$/;

const { WindowID_GamePanel, WindowID_GameStart, ...ids } = windowID;
/** Their nodes are called as their files. */
const WINDOWS = new Set(Object.values(ids).map((id) => WindowUrl[id]?.split('/').at(-1)));

/** Nothing lies over them in a match. */
const isOfMatch = ({ path }: PageBox) => path.startsWith('MainGamePlay/Canvas/CheckboardPanel/');

/** Then come the ways out of windows, and into matches; not out of those, nor into a friends' room, where nobody comes. */
const WAYS_ON =
  /(?<!Left\/_Btn)Close|_BtnPlay$|(?<!_CreateRoom\/)_BtnStart$|_EnterGame$|deplayBtn$|_BtnGreat$|SingleBtn$|Btn2Players$/i;

const random = seededRandom(Number(values.seed));
const [width = 390, height = 844] = values.size.split('x').map(Number);
const one = <T>(list: readonly T[]) => list[Math.floor(random() * list.length)];

/** What stands on the page: its windows, its bubbles, and what can be touched. */
async function look({ page }: GamePage) {
  const seen = await page.evaluate((bubble) => {
    const { tarvo } = window;
    return { tree: tarvo?.tree(), bubbles: tarvo?.showing(bubble), buttons: tarvo?.reachable() };
  }, BUBBLE);
  const names = [...(seen.tree ?? '').matchAll(/^[^/\n]+\/Canvas\/([^/ \n]+)$/gm)];
  const windows = new Set(names.map(([, name = '']) => name).filter((name) => WINDOWS.has(name)));
  return { windows, bubbles: seen.bubbles ?? [], buttons: seen.buttons ?? [] };
}
type Look = Awaited<ReturnType<typeof look>>;

const covers = (one: PageBox, other: PageBox) =>
  one.left + EDGE < other.right &&
  other.left + EDGE < one.right &&
  one.top + EDGE < other.bottom &&
  other.top + EDGE < one.bottom;

/** What the bubbles on the page cover. */
function covered({ bubbles, buttons }: Look): string[] {
  const isGround = ({ left, right, top, bottom }: PageBox) =>
    (right - left) * (bottom - top) > GROUND * width * height;
  const others = [...buttons.filter((button) => !isGround(button)), ...bubbles];
  return bubbles.flatMap((bubble) =>
    others
      .filter((other) => other.path !== bubble.path && covers(bubble, other))
      .map((other) => `${bubble.path} covers ${other.path}`),
  );
}

interface House {
  url: string;
  servers?: Servers;
  end(): Promise<void>;
}

async function start(): Promise<House> {
  if (values.url) return { url: values.url, end: async () => {} };
  const built = await serveGame();
  const log = (level: string, line: string) => void (level !== 'info' && console.error(line));
  const { servers, close } = openServers(temporaryFolder(), log, { ...defaultSettings, standForHosts: true });
  const site = { folder: built.folder, texts: await standInTexts(built.folder), port: 0 };
  const { port, close: stop } = await listen(servers, site);
  const end = async () => {
    await stop();
    await close();
    await built.close();
  };
  return { url: `http://127.0.0.1:${port}/`, servers, end };
}

/** He has played before. */
function givePractice({ accounts }: Servers, player: number): void {
  accounts.change([player], ({ statistics }) => {
    const [, online] = statistics.kinds;
    if (online) online.lost = Number(values.matches);
  });
}

/** Brings his match near its end: one roll is missing to him, and more to the others. */
function shorten({ game }: Servers, player: number): void {
  const live = game.tableOf(player)?.live;
  if (!live?.hasStarted || live.match.phase === 'over') return;
  for (const hand of live.match.seats) if (hand.state === 'plays') hand.tokens = [56, 56, 56, 50];
  game.drop(player);
}

mkdirSync(values.out, { recursive: true });
const { url, servers, end } = await start();
const game = await GamePage.open(url, { width, height });
const language = Object.entries(ConstDefine.LanguageType).find(([name]) => name === values.language)?.[1];
await game.page.evaluate((number) => localStorage.setItem('Language', String(number)), language);
await game.page.reload();
await game.untilQuiet();
const faults = new Set<string>();
let pictures = 0;

async function take(name: string): Promise<void> {
  pictures++;
  const path = `${values.out}/${String(pictures).padStart(3, '0')} ${name.replace(/\W+/g, ' ')}.png`;
  await game.page.screenshot({ path });
  console.log(path);
}

/** What still holds after a moment: a bubble takes one to go away under what has just opened. */
async function lasting(seen: string[]): Promise<string[]> {
  if (seen.length === 0) return [];
  await game.page.waitForTimeout(FADE);
  const still = covered(await look(game));
  return seen.filter((fault) => still.includes(fault));
}

/** Whatever the host of the game asks over it gets some answer, so that the walk goes on. */
async function answerHost({ page }: GamePage): Promise<void> {
  const answers = page.locator('.host button');
  for (let left = await answers.count(); left > 0; left = await answers.count()) {
    await answers.nth(Math.floor(random() * left)).click();
  }
}

/** Looks for a while at what comes by itself. */
async function watch(before: Look, ms: number): Promise<Look> {
  let last = before;
  for (let gone = 0; gone < ms; gone += LOOK) {
    await game.page.waitForTimeout(LOOK);
    const now = await look(game);
    const known = new Set([...last.windows, ...last.bubbles.map(({ path }) => path)]);
    const news = [...now.windows, ...now.bubbles.map(({ path }) => path)].filter((name) => !known.has(name));
    for (const fault of await lasting(covered(now).filter((fault) => !faults.has(fault)))) {
      faults.add(fault);
      console.log(`  ${fault}`);
      await take(`fault ${fault.split('/').at(-1)}`);
    }
    if (news.length > 0) await take(news.map((name) => name.split('/').slice(-2).join(' ')).join(' '));
    last = now;
  }
  return last;
}

for (const button of ['_BtnMore', '_BtnMoreGuestLogin', '_BtnMoreGuest']) await game.touch(button);
await game.page.evaluate((speed) => window.tarvo?.hurry(speed), SPEED);
let seen = await watch(await look(game), 6000);
/** All who are known: the samples mind nothing. */
const players = () => servers?.accounts.all() ?? [];
if (servers) for (const player of players()) givePractice(servers, player);
for (let step = 0; step < Number(values.steps); step++) {
  if (servers && step % MATCH === MATCH - 1) for (const player of players()) shorten(servers, player);
  const offered = seen.buttons.filter(({ path }) => !AVOIDED.test(path));
  const moves = offered.filter(({ path }) => MOVES.test(path));
  const ways = offered.filter(({ path }) => WAYS_ON.test(path));
  const usual = [moves, ways].find((list) => list.length > 0) ?? offered;
  // While others play he waits, and seldom looks around or leaves: matches come to their end.
  const isWaiting = usual === offered && offered.some(isOfMatch);
  const target = isWaiting && random() < 0.8 ? undefined : one(random() < 0.8 ? usual : offered);
  if (target) {
    await game.page.touchscreen.tap((target.left + target.right) / 2, (target.top + target.bottom) / 2);
    await game.page.waitForTimeout(ANSWER / SPEED);
    await answerHost(game);
  }
  seen = await watch(await look(game), random() < 0.2 ? 3000 : 2 * LOOK);
}
for (const error of game.errors) console.error(error);
console.log(`${pictures} pictures, ${faults.size} faults`);
await game.close();
await end();
process.exit(faults.size > 0 ? 1 : 0);
