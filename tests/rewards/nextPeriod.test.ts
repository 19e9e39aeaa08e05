import { afterEach, expect, test } from 'vitest';
import { setClock } from '@/base/clock';
import { SteppedClock } from '@/base/SteppedClock';
import { NextPeriod } from '@/rewards/activities/NextPeriod';

const DAY = 24 * 3600 * 1000;

afterEach(() => setClock());

test('what follows a period is asked for when it is over, until the servers have told it', () => {
  const time = new SteppedClock(0);
  setClock(time);
  const asked: number[] = [];
  const next = new NextPeriod(() => {
    asked.push(time.elapsed());
    if (asked.length < 3) next.isUnknown();
    else next.isKnown(30 * DAY);
  });
  next.isKnown(DAY);
  time.advance(10 * DAY);
  expect(asked).toEqual([DAY + 3000, DAY + 33_000, DAY + 63_000]);
});
