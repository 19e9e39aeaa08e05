import { expect, inject, test } from 'vitest';
import { GamePage } from './harness';

const PHONE = 'Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 Chrome/130.0 Mobile Safari/537.36';

test("a phone's back key asks before it leaves the game, however often it is pressed", async () => {
  const game = await GamePage.open(inject('gameUrl'), { width: 390, height: 844 }, PHONE);
  await game.page.touchscreen.tap(195, 20);
  for (let press = 0; press < 6; press++) {
    // While the page is busy, quick presses count together.
    await game.page.evaluate(() => {
      history.back();
      history.back();
    });
    await game.page.waitForTimeout(100);
  }
  await expect.poll(() => game.tree()).toContain('_ConfirmBtn');
  await game.close();
});

test('the back key does not leave a game that was updated, whose former release was fewer entries ahead', async () => {
  const game = await GamePage.open(inject('gameUrl'), { width: 390, height: 844 }, PHONE);
  await game.page.evaluate(() => history.pushState(1, ''));
  await game.page.reload();
  await game.untilQuiet();
  await game.page.evaluate(() => {
    const pressed = new Promise<void>((resolve) => addEventListener('popstate', () => resolve()));
    history.back();
    return pressed;
  });
  await expect.poll(() => game.page.evaluate(() => history.state)).toBe(1);
  await game.close();
});
