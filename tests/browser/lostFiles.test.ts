import { chromium, type Page, type Request } from 'playwright-core';
import { expect, inject, test } from 'vitest';
import { findChromium } from '../../scripts/chromium';
import { KIT } from '../../scripts/vite-instant';
import { GamePage } from './harness';
import { type Fate, serveWithout } from './LossyServer';

const SIZE = { width: 390, height: 844 };

/** Has whatever waits for so many ms in the page wait for fewer. */
const hasten = (page: Page, long: number, short: number) =>
  page.addInitScript(
    ([long, short]) => {
      const { setTimeout } = window;
      const hurry = (work: () => void, ms?: number, ...said: unknown[]) =>
        setTimeout(work, ms === long ? short : ms, ...said);
      Object.assign(window, { setTimeout: hurry });
    },
    [long, short],
  );

test.each<[string, Record<string, Fate>]>([
  [
    'are lost on their way',
    {
      'code/main-': 'broken',
      'assets/font/baloo-2-latin-800': 'lost',
      'assets/image/common.first': 'silent',
      'assets/image/lobby.first': 'broken',
    },
  ],
  [
    'the browser keeps something else for',
    {
      'code/main-': 'page',
      'code/SetPanel-': 'page',
      'assets/font/baloo-2-latin-800': 'page',
      'assets/image/common.first': 'text',
      'assets/image/lobby.first': 'page',
    },
  ],
])('the game comes whole, whichever files %s', async (_, losses) => {
  /** Each happens once. */
  const fates = new Map(Object.entries(losses));
  const url = await serveWithout(inject('gameUrl'), (path) => {
    const name = [...fates.keys()].find((file) => path.startsWith(file)) ?? '';
    const fate = fates.get(name);
    fates.delete(name);
    return fate;
  });
  const game = await GamePage.open(url, SIZE);
  expect(await game.tree()).toContain('_BtnLocal');
  expect(await game.page.evaluate(() => window.tarvo?.missing())).toEqual([]);
  await game.touch('_BtnSet');
  expect(await game.tree()).toContain('SetPanel/');
  expect([...fates.keys()]).toEqual([]);
  await game.close();
});

test('pictures that were packed anew are taken, whatever type their server gives them', async () => {
  const url = await serveWithout(inject('gameUrl'), (path) =>
    path.endsWith('.webp') ? 'packed anew' : undefined,
  );
  const game = await GamePage.open(url, SIZE);
  expect(await game.page.evaluate(() => window.tarvo?.missing())).toEqual([]);
  await game.close();
});

test('on a slow line the game comes without the page beginning anew', async () => {
  const isScript = (request: Request) => /\/code\/main-/.test(request.url());
  const pages: string[] = [];
  const game = await GamePage.open(inject('gameUrl'), SIZE, undefined, undefined, async (page) => {
    page.on('framenavigated', (frame) => pages.push(frame.url()));
    // Ten seconds are over at once, and the browser has the script a little later than the page.
    await hasten(page, 10_000, 0);
    const fetched = page.waitForEvent('requestfinished', isScript);
    await page.route(/\/code\/main-/, async (route) => {
      if (route.request().resourceType() === 'script') await fetched;
      await route.continue();
    });
  });
  expect(pages).toHaveLength(1);
  await game.close();
});

test('a text whose font stays away is set in one of the device', async () => {
  const url = await serveWithout(inject('gameUrl'), (path) =>
    path.startsWith('assets/font/baloo-2-latin-800') ? 'lost' : undefined,
  );
  // Its open page is quiet when no text waits any more.
  const game = await GamePage.open(url, SIZE, undefined, undefined, (page) => hasten(page, 15_000, 1000));
  await game.close();
});

test('when the Instant Games host is not ready, the player can try once more', async () => {
  const browser = await chromium.launch({ executablePath: findChromium() });
  const page = await browser.newPage();
  const failing = `window.FBInstant = { initializeAsync: () => Promise.reject(new Error('not now')) }`;
  await page.route(KIT, (route) => route.fulfill({ contentType: 'text/javascript', body: failing }));
  await page.goto(`${inject('gameUrl')}instant.html`);
  const button = page.getByRole('button', { name: '↻' });
  await button.waitFor();
  await Promise.all([page.waitForEvent('load'), button.click()]);
  await browser.close();
});
