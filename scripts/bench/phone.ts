import { chromium, type Page } from 'playwright-core';
import { findChromium } from '../chromium';
import { type Figure, median } from '../figures';
import { countPictures, pictureMemory } from '../page/pictureMemory';
import { slowDown, touchAtOnce } from '../page/start';
import { serveFolder, serveGame } from '../serve';

const RUNS = 3;
const PATIENT = { timeout: 120_000 };
/** The screen of most cheap phones. */
const PHONE = { viewport: { width: 360, height: 800 }, deviceScaleFactor: 2, hasTouch: true, isMobile: true };

/** Gives its figures by name. */
type Measure = (page: Page, url: string) => Promise<Record<string, number>>;

/**
 * What a cheap phone has to bear. With BEFORE=FOLDER, another built game, both are measured in turns: on a busy machine
 * only what was measured side by side can be compared.
 */
export default async function measurePhone(): Promise<Figure[]> {
  const former = process.env.BEFORE;
  const games = [
    { name: '', served: await serveGame(), runs: [] as Record<string, number>[] },
    ...(former ? [{ name: ', before', served: await serveFolder(former), runs: [] }] : []),
  ];
  for (let run = 0; run < RUNS; run++) {
    for (const { served, runs } of games) {
      runs.push({
        ...(await inPhone(served.url, measurePictures)),
        ...(await inPhone(served.url, measureFirstBoard)),
      });
    }
  }
  for (const { served } of games) await served.close();
  return Object.keys(games[0]?.runs[0] ?? {}).flatMap((figure) =>
    games.map(({ name, runs }) => ({
      name: `${figure}${name}`,
      value: median(runs.map((run) => run[figure] ?? Number.NaN)),
    })),
  );
}

async function inPhone(url: string, measure: Measure): Promise<Record<string, number>> {
  const browser = await chromium.launch({ executablePath: findChromium() });
  try {
    return await measure(await browser.newPage(PHONE), url);
  } finally {
    await browser.close();
  }
}

const untilQuiet = (page: Page) => page.waitForFunction(() => window.tarvo?.quiet(), null, PATIENT);

const measurePictures: Measure = async (page, url) => {
  await countPictures(page);
  await page.goto(`${url}?test=1`);
  await untilQuiet(page);
  const lobby = await pictureMemory(page);
  await touchAtOnce(page, '_BtnComputer');
  await untilQuiet(page);
  await touchAtOnce(page, '_EnterGame');
  await untilQuiet(page);
  const match = await pictureMemory(page);
  return {
    'MB of pictures on the graphics card in the lobby': lobby.card,
    'MB of decoded pictures in the lobby': lobby.decoded,
    'MB of pictures on the graphics card in a match': match.card,
    'MB of decoded pictures in a match': match.decoded,
  };
};

/** A player who touches everything as soon as it is there. */
const measureFirstBoard: Measure = async (page, url) => {
  await slowDown(page);
  await page.goto(`${url}?renderer=canvas&test=1`, { waitUntil: 'commit' });
  for (const button of ['_BtnComputer', '_EnterGame']) await touchAtOnce(page, button);
  const stands = () => {
    const canPlay = window.tarvo?.buttons().some(({ path }) => path.endsWith('/ThrowDice'));
    return canPlay && window.tarvo?.missing().length === 0 && performance.now();
  };
  const ms = Number(await (await page.waitForFunction(stands, null, PATIENT)).jsonValue());
  const lobby = await page.evaluate(() => performance.getEntriesByName('lobby')[0]?.startTime ?? Number.NaN);
  return {
    'seconds until the lobby on a cheap phone in a poor network': lobby / 1000,
    'seconds until the first board there': ms / 1000,
  };
};
