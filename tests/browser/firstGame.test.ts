import { expect, inject, test } from 'vitest';
import { GamePage } from './harness';

test('a newcomer plays a whole game by touch and comes back to the lobby', async () => {
  const game = await GamePage.open(inject('gameUrl'), { width: 390, height: 844 });
  await game.touch('_BtnComputer');
  await game.touch('_EnterGame');
  await game.page.evaluate(() => window.tarvo?.hurry(10));

  /** Touches the first thing that offers itself, as a child does: the die, else a token. */
  const play = async () => {
    const offered = (await game.page.evaluate(() => window.tarvo?.buttons())) ?? [];
    const next = offered.find(({ path }) => /\/(ThrowDice|Chess)$/.test(path));
    if (next) await game.page.touchscreen.tap(next.x, next.y);
    return next?.path;
  };
  const touched = new Set<string | undefined>();
  while (!(await game.tree()).includes('Canvas/GameOver')) {
    touched.add(await play());
    await game.page.waitForTimeout(40);
  }
  // The die, a token of the base and one on the way; in between he had to wait.
  expect(touched.size).toBe(4);
  await game.touch('GameOver/_quitBtn');
  // The lobby opens where he came from, ready for the next game.
  await expect.poll(() => game.tree()).toContain('SelectGame/Canvas/ComputerPanel');
  await game.touch('ComputerPanel/_BtnReturn');
  expect(await game.tree()).toContain('MainSelectPanel1');
  await game.close();
  expect(game.errors).toEqual([]);
});
