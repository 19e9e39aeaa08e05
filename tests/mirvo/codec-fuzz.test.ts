import { expect, it } from 'vitest';
import { seededRandom } from '@/base/random';
import { fuzz } from './fuzz';

it('answers any bytes at once with a record or an error', () => {
  const { understood, slowestMs } = fuzz(20_000, seededRandom(1));
  expect(understood).toBeGreaterThan(5000);
  expect(slowestMs).toBeLessThan(1000);
});
