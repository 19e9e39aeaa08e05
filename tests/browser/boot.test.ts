import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { chromium } from 'playwright-core';
import { expect, inject, onTestFinished, test } from 'vitest';
import { findChromium } from '../../scripts/chromium';
import { KIT } from '../../scripts/vite-instant';
import { GamePage } from './harness';

test('the game boots without an error in a wide window', async () => {
  const game = await GamePage.open(inject('gameUrl'), { width: 1280, height: 800 });
  const tree = await game.tree();
  await game.close();
  expect(game.errors).toEqual([]);
  expect(tree).not.toBe('');
});

test('a portrait comes from the hosts that are named, also where one of them leads elsewhere', async () => {
  const folder = inject('gameFolder');
  const file = readdirSync(path.join(folder, 'code')).find((name) => name.startsWith('remotePicture-'));
  // No other site is there: the question is which ones are asked for.
  const args = ['--host-resolver-rules=MAP *.example ~NOTFOUND'];
  const browser = await chromium.launch({ executablePath: findChromium(), args });
  onTestFinished(() => browser.close());
  const page = await browser.newPage();
  const headers = { 'access-control-allow-origin': '*' };
  await page.route('https://photos.example/**', (route) => {
    const { pathname } = new URL(route.request().url());
    return pathname === '/photo'
      ? route.fulfill({ path: path.join(folder, 'icon-180.png'), headers })
      : route.fulfill({ status: 302, headers: { ...headers, location: `https:/${pathname}/photo` } });
  });
  const failures: string[] = [];
  page.on('requestfailed', (request) => failures.push(`${request.url()} ${request.failure()?.errorText}`));
  // Any page of the site will do that has a place for the game.
  await page.goto(`${inject('gameUrl')}nothing.html`);
  await page.evaluate(`document.body.innerHTML = '<div id="game"></div>'`);
  const come = (way: string) =>
    page.evaluate(`import('./code/${file}').then(async (code) => {
      const [fetchPicture] = Object.values(code);
      return (await fetchPicture('https://photos.example/${way}', ['photos.example'])).size > 0;
    }).catch(String)`);
  expect(await come('photo')).toBe(true);
  for (const way of ['cdn.photos.example', 'spy.example']) await come(way);
  expect(failures).toContain('https://cdn.photos.example/photo net::ERR_NAME_NOT_RESOLVED');
  expect(failures).toContain('https://photos.example/spy.example csp');
});

test("on a phone with a notch the game's grounds reach the edges of the screen, and its buttons keep clear", async () => {
  const notch = { top: 59, bottom: 34 };
  const game = await GamePage.open(inject('gameUrl'), { width: 390, height: 844 });
  const device = await game.page.context().newCDPSession(game.page);
  await device.send('Emulation.setSafeAreaInsetsOverride', { insets: notch });
  const canvas = () => game.page.locator('canvas').boundingBox();
  await expect.poll(canvas).toEqual({ x: 0, y: 0, width: 390, height: 844 });
  const heights = await game.page.evaluate(() => window.tarvo?.buttons().map(({ y }) => y) ?? []);
  await game.touch('_BtnComputer');
  const tree = await game.tree();
  await game.close();
  expect(game.errors).toEqual([]);
  expect(Math.min(...heights)).toBeGreaterThan(notch.top);
  expect(Math.max(...heights)).toBeLessThan(844 - notch.bottom);
  expect(tree).toContain('ComputerPanel');
});

test('all that everybody waits for comes in one script: pieces of it would be asked for one after the other', () => {
  const folder = path.join(inject('gameFolder'), 'code');
  const [main = ''] = readdirSync(folder).filter((file) => file.startsWith('main-'));
  const needed = readFileSync(path.join(folder, main), 'utf8').matchAll(
    /(?:from|import) ?["'`]\.\/([\w-]+)/g,
  );
  expect(new Set(Array.from(needed, ([, file]) => file)).size).toBeLessThan(4);
});

test('the page of the Instant Games host lets in its kit, and no other script from elsewhere', () => {
  const page = readFileSync(path.join(inject('gameFolder'), 'instant.html'), 'utf8');
  const [own, kit, inPage, ...others] = /script-src ([^;]+);/.exec(page)?.[1]?.split(' ') ?? [];
  expect([own, kit, others]).toEqual(["'self'", KIT, []]);
  expect(inPage).toMatch(/^'sha256-/);
  const scripts = [...page.matchAll(/<script[^>]+src="([^"]+)"/g)].map(([, address]) => address);
  expect(scripts).toEqual([
    KIT,
    expect.stringMatching(/^.\/code\/instant-/),
    expect.stringMatching(/^.\/code\//),
  ]);
});
