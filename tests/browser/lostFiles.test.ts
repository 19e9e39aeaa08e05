import { chromium } from 'playwright-core';
import { expect, inject, test } from 'vitest';
import { findChromium } from '../../scripts/chromium';
import { KIT } from '../../scripts/vite-instant';
import { GamePage } from './harness';
import { type Fate, serveWithout } from './LossyServer';

test('the lobby comes whole, whichever files are lost on their way', async () => {
  /** Each happens once. */
  const fates = new Map<string, Fate>([
    ['code/main-', 'broken'],
    ['assets/font/baloo-2-latin-800', 'lost'],
    ['assets/image/common.first', 'silent'],
    ['assets/image/lobby.first', 'broken'],
  ]);
  const url = await serveWithout(inject('gameUrl'), (path) => {
    const name = [...fates.keys()].find((file) => path.startsWith(file)) ?? '';
    const fate = fates.get(name);
    fates.delete(name);
    return fate;
  });
  const game = await GamePage.open(url, { width: 390, height: 844 });
  expect([...fates.keys()]).toEqual([]);
  expect(await game.tree()).toContain('_BtnLocal');
  expect(await game.page.evaluate(() => window.tarvo?.missing())).toEqual([]);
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
