import { beforeAll, expect, test } from 'vitest';
import { playGame } from '../../scripts/sim/playGame';
import { KINDS } from '../../scripts/sim/setups';
import { startGame } from '../harness';

beforeAll(startGame, 60_000);

// `npm run sim` plays as many as you like.
test('a whole game at every table ends by the rules', { timeout: 120_000 }, async () => {
  for (let game = 0; game < KINDS; game++) {
    const { kind, faults } = await playGame(game);
    expect([kind, faults]).toEqual([kind, []]);
  }
});
