import { expect, test } from 'vitest';
import '../../scripts/sim/walk/device';
import { tryFault } from '../../scripts/sim/faults/tryFault';
import { startGame } from '../harness';

const FAULTS = 24;

// Many more: npm run sim -- --faults 1000
test('whatever goes wrong once, the next visits, matches and coins are right', async () => {
  await startGame();
  const kinds = new Set<string>();
  for (let number = 0; number < FAULTS; number++) {
    const { faults, trail, kind } = await tryFault(number);
    kinds.add(kind);
    expect(faults, `fault ${number}:\n${trail?.join('\n')}`).toEqual([]);
  }
  // Nearly each has come to pass: all others would be "not made".
  expect(kinds.size).toBeGreaterThan(0.8 * FAULTS);
}, 600_000);
