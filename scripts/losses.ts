// Opens the game again and again as a player who comes back to it. Each time another file is lost once on its way; the
// lobby has to come all the same, and whole:
//   npm run losses -- --files 80 --fate broken
// --files  so many of those that come first (80)
// --fate   broken: a part comes; silent: nobody answers; lost: the line breaks at once; page: one comes in its place
//          (broken and silent)
// --pages  so many pages at the same time, each of a player of its own (3)
import { parseArgs } from 'node:util';
import { type Browser, type BrowserContextOptions, chromium, type Page } from 'playwright-core';
import { listen } from '../server/listen';
import { openServers } from '../server/openServers';
import { StaticFiles } from '../server/StaticFiles';
import { defaultSettings } from '../server/settings';
import { GamePage } from '../tests/browser/harness';
import { type Fate, suffer } from '../tests/browser/LossyServer';
import { findChromium } from './chromium';
import { serveGame, temporaryFolder } from './serve';
import { standInTexts } from './standins';

const { values } = parseArgs({
  options: {
    files: { type: 'string', default: '80' },
    fate: { type: 'string', multiple: true, default: ['broken', 'silent'] },
    pages: { type: 'string', default: '3' },
  },
});

const SIZE = { width: 390, height: 844 };
/** Ms in which the lobby has to be there, on a machine that has other work. */
const PATIENCE = 90_000;
const LOOK = 250;
/** What comes and goes by itself in the lobby is not seen in each of so many visits. */
const GOOD_VISITS = 3;
/** Names the visit that a request belongs to. */
const VISIT = 'x-visit';
/** How a guest comes in for the first time. */
const WAY_IN = ['_BtnMore', '_BtnMoreGuestLogin', '_BtnMoreGuest'];

/** A file, and what becomes of the first request for it. */
interface Loss {
  file: string;
  fate: Fate;
}

interface Visit {
  loss?: Loss;
  /** The files in the order asked. */
  asked: Set<string>;
}

const visits = new Map<string, Visit>();

const built = await serveGame();
const { servers, close } = openServers(temporaryFolder(), () => {}, {
  ...defaultSettings,
  standForHosts: true,
});
const files = await StaticFiles.open(built.folder, await standInTexts(built.folder));
const { port, close: stop } = await listen(servers, {
  port: 0,
  files: {
    async answer(request, response) {
      const visit = visits.get(String(request.headers[VISIT]));
      const file = request.url ?? '';
      const isFirst = !visit?.asked.has(file);
      visit?.asked.add(file);
      if (isFirst && visit?.loss?.file === file) suffer(response, visit.loss.fate);
      else await files.answer(request, response);
    },
  },
});

/** Asks the game. It cannot answer while its page begins anew, which that does when it has lost the game's script. */
async function ask<T>(page: Page, question: () => T | undefined, otherwise: T): Promise<T> {
  return (await page.evaluate(question).catch(() => undefined)) ?? otherwise;
}

/** Waits until all this has been seen of the lobby, and no picture is missing. Gives what has not. */
async function whatIsMissing(page: Page, wanted: ReadonlySet<string>): Promise<string[]> {
  const seen = new Set<string>();
  for (const end = Date.now() + PATIENCE; ; await page.waitForTimeout(LOOK)) {
    for (const node of await nodesOf(page)) seen.add(node);
    const pictures = await ask(page, () => window.tarvo?.missing(), ['the lobby']);
    const missing = [...[...wanted].filter((node) => !seen.has(node)), ...pictures];
    if (missing.length === 0 || Date.now() > end) return missing;
  }
}

/** What is to be seen of the lobby, without its texts. */
async function nodesOf(page: Page): Promise<string[]> {
  const tree = await ask(page, () => window.tarvo?.tree(), '');
  return tree.match(/^SelectGame\/Canvas\/MainSelectPanel1[^"\n]*(?=$| ")/gm) ?? [];
}

/** A player who has been here before. */
async function makePlayer(number: number): Promise<BrowserContextOptions & { url: string }> {
  const url = `http://127.0.0.1:${port}/?build=app&player=${number + 2}&test=1&renderer=canvas`;
  const game = await GamePage.open(url, SIZE);
  for (const button of WAY_IN) {
    await game.page.waitForFunction((path) => window.tarvo?.find(path), button, { timeout: PATIENCE });
    await game.touch(button);
  }
  await game.page.waitForFunction(() => window.tarvo?.find('MainSelectPanel1'), null, { timeout: PATIENCE });
  await game.untilQuiet(); // his answers have to reach the servers
  const storageState = await game.page.context().storageState({ indexedDB: true });
  await game.close();
  return { url, storageState, viewport: SIZE, hasTouch: true };
}

type Player = Awaited<ReturnType<typeof makePlayer>>;

/** Opens the game with nothing in the browser's cache. */
async function visit<T>(
  browser: Browser,
  { url, ...options }: Player,
  loss: Loss | undefined,
  look: (page: Page, visit: Visit) => Promise<T>,
): Promise<T> {
  const name = String(visits.size);
  const visit: Visit = { loss, asked: new Set() };
  visits.set(name, visit);
  const context = await browser.newContext({ ...options, extraHTTPHeaders: { [VISIT]: name } });
  const page = await context.newPage();
  await page.goto(url, { waitUntil: 'commit' });
  const seen = await look(page, visit);
  await context.close();
  return seen;
}

const browser = await chromium.launch({ executablePath: findChromium() });
const players = await Promise.all(Array.from({ length: Number(values.pages) }, (_, i) => makePlayer(i)));

let lobby: Set<string> | undefined;
let first: string[] = [];
for (let i = 0; i < GOOD_VISITS; i++) {
  await visit(browser, players[0] as Player, undefined, async (page, { asked }) => {
    await page.waitForFunction(() => window.tarvo?.find('MainSelectPanel1'), null, { timeout: PATIENCE });
    await page.waitForTimeout(5000);
    const nodes = new Set(await nodesOf(page));
    lobby = new Set([...(lobby ?? nodes)].filter((node) => nodes.has(node)));
    first = [...asked].filter((file) => /^\/(assets|code|standin)/.test(file)).slice(0, Number(values.files));
  });
}
const wanted = lobby ?? new Set();
console.log(`${first.length} files come first; the lobby has ${wanted.size} parts`);

const losses = values.fate.flatMap((fate) => first.map((file): Loss => ({ file, fate: fate as Fate })));
let whole = 0;
let longest = 0;
await Promise.all(
  players.map(async (player) => {
    for (let loss = losses.shift(); loss; loss = losses.shift()) {
      const start = Date.now();
      const missing = await visit(browser, player, loss, (page) => whatIsMissing(page, wanted));
      const seconds = Math.round((Date.now() - start) / 1000);
      longest = Math.max(longest, seconds);
      if (missing.length === 0) whole++;
      else
        console.log(
          `${loss.file} (${loss.fate}): after ${seconds} s still missing: ${missing.slice(0, 8).join(', ')}`,
        );
    }
  }),
);
console.log(
  `${whole} of ${first.length * values.fate.length} lobbies came whole, the last one after ${longest} s`,
);
await browser.close();
await stop();
await close();
await built.close();
process.exitCode = whole === first.length * values.fate.length ? 0 : 1;
