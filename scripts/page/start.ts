import { chromium } from 'playwright-core';
import { findChromium } from '../chromium';
import { type Figure, median } from '../figures';

const RUNS = 3;

/** A cheap phone in a poor network: how much slower than this machine, bits a second, and ms to the server and back. */
const PHONE = { cpu: 4, bits: 1_600_000, latency: 150 };

/** Bytes that had come until the first screen and until the lobby could be touched, and when that was. */
interface Start {
  first: number;
  lobby: number;
  seconds: number;
}

/** What a new player has to load, and how long he waits, before he can touch the lobby. */
export async function measureStart(url: string): Promise<Figure[]> {
  const starts = await Promise.all(Array.from({ length: RUNS }, () => start(url)));
  const figure = (name: string, value: keyof Start) => ({
    name,
    value: median(starts.map((one) => one[value])),
  });
  return [
    figure('bytes of the first screen, with its loading bar at work', 'first'),
    figure('bytes until the lobby can be touched', 'lobby'),
    figure('seconds until then on a cheap phone in a poor network', 'seconds'),
  ];
}

async function start(url: string): Promise<Start> {
  const browser = await chromium.launch({ executablePath: findChromium() });
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  const session = await page.context().newCDPSession(page);
  await session.send('Network.enable');
  await session.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: PHONE.latency,
    downloadThroughput: PHONE.bits / 8,
    uploadThroughput: PHONE.bits / 8,
  });
  await session.send('Emulation.setCPUThrottlingRate', { rate: PHONE.cpu });
  const arrived: { at: number; bytes: number }[] = [];
  session.on('Network.dataReceived', ({ encodedDataLength }) => {
    arrived.push({ at: Date.now(), bytes: encodedDataLength });
  });
  const bytesUntil = (end: number) =>
    arrived.filter(({ at }) => at <= end).reduce((sum, { bytes }) => sum + bytes, 0);
  await page.goto(`${url}?renderer=canvas`, { waitUntil: 'commit' });
  await page.waitForFunction(() => performance.getEntriesByName('lobby').length > 0);
  const { opened, marks } = await page.evaluate(() => ({
    opened: performance.timeOrigin,
    marks: Object.fromEntries(
      performance.getEntriesByType('mark').map(({ name, startTime }) => [name, startTime]),
    ),
  }));
  const { 'loading-screen': shown = Number.NaN, lobby: stands = Number.NaN } = marks;
  await browser.close();
  return { first: bytesUntil(opened + shown), lobby: bytesUntil(opened + stands), seconds: stands / 1000 };
}
