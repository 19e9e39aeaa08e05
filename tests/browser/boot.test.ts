import { expect, inject, test } from 'vitest';
import { GamePage } from './harness';

test.each([
  { width: 390, height: 844 },
  { width: 1280, height: 800 },
])('the game boots without an error at $width x $height', async (size) => {
  const game = await GamePage.open(inject('gameUrl'), size);
  const tree = await game.tree();
  await game.close();
  expect(game.errors).toEqual([]);
  expect(tree).not.toBe('');
});
