import { expect, test } from 'vitest';
import '../../scripts/sim/walk/device';
import { takeWalk } from '../../scripts/sim/walk/takeWalk';
import { startGame } from '../harness';

const WALKS = 30;

// Many more: npm run sim -- --walks 1000
test('wherever a player wanders, game and servers agree, and he gets home', async () => {
  await startGame();
  for (let number = 0; number < WALKS; number++) {
    const { faults, trail } = await takeWalk(number);
    expect(faults, `walk ${number}:\n${trail?.join('\n')}`).toEqual([]);
  }
}, 600_000);
