import { beforeAll, expect, test, vi } from 'vitest';
import { SteppedClock } from '@/base/SteppedClock';
import { time } from '../time';
import * as phone from './phone';

const DAY = 86_400;
const days = Array.from({ length: 14 }, (_, index) => index + 1);

/** How a day can pass for an open game, in seconds. */
const ways = {
  awake: (seconds: number) => phone.wait(seconds, 10),
  async asleep(seconds: number) {
    phone.host.pause();
    await phone.wait(5);
    phone.clock.rest();
    time.advance(1000 * seconds);
    phone.clock.goOn();
    phone.host.resume();
  },
};

/** What there was on each day: the time, all that was kept, and what the player saw. */
const diary: { at: number; kept: ReturnType<typeof phone.kept>; seen: unknown }[] = [];

beforeAll(async () => {
  await phone.start();
  await phone.look();
  for (const day of days) {
    phone.useUpTheDay();
    await ways[day % 4 === 0 ? 'awake' : 'asleep'](DAY);
    // What is loaded later comes between two steps.
    for (let i = 0; i < 9; i++) await phone.wait(10, 0.1);
    diary.push({ at: time.now(), kept: phone.kept(), seen: await phone.look() });
  }
}, 120_000);

test.each(days)('after %s days an open game shows what it would show after a start', async (day) => {
  const [today] = diary.slice(day - 1);
  if (!today) throw new Error('the game has not lived so long');
  vi.resetModules();
  vi.doMock('../time', () => ({ time: new SteppedClock(today.at) }));
  const fresh: typeof phone = await import('./phone');
  fresh.take(today.kept);
  fresh.servers.restart();
  await fresh.start();
  expect(today.seen).toEqual(await fresh.look());
});
