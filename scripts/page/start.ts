import { type CDPSession, chromium, type Page } from 'playwright-core';
import { listen } from '../../server/listen';
import { openServers } from '../../server/openServers';
import { defaultSettings } from '../../server/settings';
import { GamePage } from '../../tests/browser/harness';
import { findChromium } from '../chromium';
import { type Figure, median } from '../figures';
import { type ServedGame, temporaryFolder } from '../serve';
import { standInTexts } from '../standins';

const RUNS = 3;
const SIZE = { width: 390, height: 844 };
const PATIENT = { timeout: 120_000 };

/** A cheap phone in a poor network: how much slower than this machine, bits a second, and ms to the server and back. */
const PHONE = { cpu: 4, bits: 1_600_000, latency: 150 };

/** Bytes that nobody shall have to wait for more than. Beyond them the files that have come are listed. */
const MOST = { first: 400_000, lobby: 700_000 };

/** Bytes that had come until the first screen and until the lobby could be touched, and when that was. */
interface Start {
  first: number;
  lobby: number;
  seconds: number;
}

/** What a player has to load, and how long he waits, before he can touch the lobby. */
export async function measureStart({ url, folder }: ServedGame): Promise<Figure[]> {
  const starts = await Promise.all(Array.from({ length: RUNS }, () => startPage(url)));
  const figure = (name: string, value: keyof Start) => ({
    name,
    value: median(starts.map((one) => one[value])),
  });
  return [
    figure('bytes of the first screen, with its loading bar at work', 'first'),
    figure('bytes until the lobby can be touched', 'lobby'),
    figure('seconds until then on a cheap phone in a poor network', 'seconds'),
    ...(await measureHosted(folder)),
  ];
}

/** The hosts, and what a player touches the first time until he is in the lobby. */
const HOSTS = [
  { name: 'application', build: 'app', first: ['_BtnMore', '_BtnMoreGuestLogin', '_BtnMoreGuest'] },
  { name: 'Instant Games host', build: 'web', first: ['_BtnAgree'] },
];

/** The same inside the two hosts, for a player whom they know. */
async function measureHosted(folder: string): Promise<Figure[]> {
  const { servers, close } = openServers(temporaryFolder(), () => {}, {
    ...defaultSettings,
    standForHosts: true,
  });
  const { port, close: stop } = await listen(servers, { folder, texts: await standInTexts(folder), port: 0 });
  const figures: Figure[] = [];
  for (const { name, build, first } of HOSTS) {
    const url = `http://127.0.0.1:${port}/?build=${build}`;
    const game = await GamePage.open(url, SIZE);
    for (const button of first) {
      await game.page.waitForFunction((path) => window.tarvo?.find(path), button, PATIENT);
      await game.untilQuiet();
      await game.touch(button);
    }
    await game.page.waitForFunction(() => window.tarvo?.find('MainSelectPanel1'), null, PATIENT);
    await game.untilQuiet(); // his answers have to reach the servers
    const stands = () => (window.tarvo?.find('MainSelectPanel1') ? performance.now() : 0);
    const { lobby, seconds } = await start(game.page, `${url}&renderer=canvas&test=1`, stands);
    await game.close();
    figures.push({ name: `bytes until the lobby can be touched, in the ${name}`, value: lobby });
    figures.push({ name: `seconds until then, in the ${name}`, value: seconds });
  }
  await stop();
  await close();
  return figures;
}

/** Makes the page that of a cheap phone in a poor network, with an empty cache. */
export async function slowDown(page: Page): Promise<CDPSession> {
  const session = await page.context().newCDPSession(page);
  await session.send('Network.enable');
  await session.send('Network.clearBrowserCache');
  await session.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: PHONE.latency,
    downloadThroughput: PHONE.bits / 8,
    uploadThroughput: PHONE.bits / 8,
  });
  await session.send('Emulation.setCPUThrottlingRate', { rate: PHONE.cpu });
  return session;
}

/** Touches a button as soon as it can be. */
export async function touchAtOnce(page: Page, button: string): Promise<void> {
  const find = (name: string) => window.tarvo?.buttons().find(({ path }) => path.endsWith(name));
  let place = await (await page.waitForFunction(find, button, PATIENT)).jsonValue();
  // A window that is still opening may move away from under the finger.
  while (place) {
    await page.touchscreen.tap(place.x, place.y);
    place = await page.evaluate(find, button);
  }
}

async function startPage(url: string): Promise<Start> {
  const browser = await chromium.launch({ executablePath: findChromium() });
  const page = await browser.newPage({ viewport: SIZE });
  const measured = await start(
    page,
    `${url}?renderer=canvas`,
    () => performance.getEntriesByName('lobby')[0]?.startTime ?? 0,
  );
  await browser.close();
  return measured;
}

/** Opens an address with an empty cache; `stands` tells when the lobby was there, in ms, or 0. */
async function start(page: Page, address: string, stands: () => number): Promise<Start> {
  const session = await slowDown(page);
  const files = new Map<string, string>();
  const arrived: { at: number; bytes: number; file: string }[] = [];
  /** Seconds between the browser's clock and the time of day. */
  let clockStart = 0;
  session.on('Network.requestWillBeSent', ({ requestId, request, timestamp, wallTime }) => {
    clockStart = wallTime - timestamp;
    files.set(requestId, new URL(request.url).pathname);
  });
  session.on('Network.dataReceived', ({ requestId, encodedDataLength, timestamp }) => {
    const file = files.get(requestId) ?? '';
    // Stands for the host, and is no part of the game.
    if (file !== '/standin.js')
      arrived.push({ at: 1000 * (clockStart + timestamp), bytes: encodedDataLength, file });
  });
  await page.goto(address, { waitUntil: 'commit' });
  const lobby = Number(await (await page.waitForFunction(stands, null, PATIENT)).jsonValue());
  const { opened, shown } = await page.evaluate(() => ({
    opened: performance.timeOrigin,
    shown: performance.getEntriesByName('loading-screen')[0]?.startTime ?? Number.NaN,
  }));
  const until = (end: number, most: number) => {
    const come = arrived.filter(({ at }) => at <= opened + end);
    const sum = come.reduce((total, { bytes }) => total + bytes, 0);
    if (sum > most) list(address, come);
    return sum;
  };
  return {
    first: until(shown, MOST.first),
    lobby: until(lobby, MOST.lobby),
    seconds: lobby / 1000,
  };
}

/** Names what has come, the largest first. What is in the first script is told by tests/firstScript.test.ts. */
function list(address: string, come: { bytes: number; file: string }[]): void {
  const sizes = new Map<string, number>();
  for (const { file, bytes } of come) sizes.set(file, (sizes.get(file) ?? 0) + bytes);
  console.warn(`${address} loads too much:`);
  for (const [file, bytes] of [...sizes].sort(([, a], [, b]) => b - a)) {
    console.warn(String(bytes).padStart(9), file);
  }
}
