import { beforeAll, expect, test, vi } from 'vitest';
import { SteppedClock } from '@/base/SteppedClock';
import { time } from '../time';
import * as phone from './phone';

const DAY = 86_400;
const start = time.now();
const days = Array.from({ length: 14 }, (_, index) => index + 1);

async function sleep(seconds: number): Promise<void> {
  phone.host.pause();
  await phone.wait(5, 0.5);
  phone.clock.rest();
  time.advance(1000 * seconds);
  phone.clock.goOn();
  phone.host.resume();
}

/** The player looks on while the day ends. */
async function stayUp(): Promise<void> {
  await sleep(DAY / 4);
  await phone.wait(DAY / 24, 10);
  await sleep(DAY - DAY / 4 - DAY / 24);
}

/** He has signed: else the hall would still give him this day's bonus after midnight. */
function signIn(): void {
  const { accounts, calendar } = phone.servers.servers;
  accounts.change(accounts.all(), (...all) => {
    for (const account of all) Object.assign(account, { signStart: calendar.today, signed: 1 });
  });
}

/** What the operators change, and on which day. */
const releases: { readonly [day: number]: phone.Release } = {
  3: [
    'ShopCfg',
    ({ shopItem }: { shopItem: { price: number }[] }) => {
      for (const item of shopItem) item.price *= 2;
    },
  ],
  5: [
    'RoomCfg_1.6.7',
    (rooms: { minbean: number }[]) => {
      for (const room of rooms) room.minbean *= 2;
    },
  ],
  7: [
    'TARVOActivityInletConfig',
    (table: { inlet_config: { aticity_type: string }[] }) => ({
      ...table,
      inlet_config: table.inlet_config.filter(({ aticity_type }) => aticity_type !== 'LuckyDice'),
    }),
  ],
  // The tile of the small board goes two days later.
  9: [
    'EntryCfg',
    (tiles: { EntryType: number; ShowEndTime: number }[]) => {
      for (const tile of tiles) if (tile.EntryType === 4) tile.ShowEndTime = start + 11_000 * DAY;
    },
  ],
};
const releasedBy = (day: number) =>
  Object.entries(releases).flatMap(([since, release]) => (Number(since) <= day ? [release] : []));

/** What there was on each day: the time, all that was kept, and what the player saw. */
const diary: { at: number; kept: ReturnType<typeof phone.kept>; seen: unknown }[] = [];

beforeAll(async () => {
  await phone.start();
  await phone.look();
  for (const day of days) {
    phone.useUpTheDay();
    signIn();
    await (day % 4 === 1 ? stayUp() : sleep(DAY));
    const news = releases[day];
    if (news && day % 4 === 1) {
      phone.change(news);
      phone.servers.servers.hall.tellNews();
    } else if (news) phone.restart(releasedBy(day));
    // What is loaded later comes between two steps.
    for (let i = 0; i < 9; i++) await phone.wait(10, 0.5);
    diary.push({ at: time.now(), kept: phone.kept(), seen: await phone.look() });
  }
}, 120_000);

test.each(days)('after %s days an open game shows what it would show after a start', async (day) => {
  const today = diary[day - 1];
  if (!today) throw new Error('the game has not lived so long');
  vi.resetModules();
  vi.doMock('../time', () => ({ time: new SteppedClock(today.at) }));
  const fresh: typeof phone = await import('./phone');
  fresh.take(today.kept);
  fresh.restart(releasedBy(day));
  await fresh.start();
  expect(today.seen).toEqual(await fresh.look());
});

test('what operators have changed is seen', () => {
  const [before, after] = [diary[1], diary[13]].map((day) => JSON.stringify(day?.seen));
  for (const gone of ['Lucky Dice', 'Mini Map', 'Cupid (…) | 10,500']) {
    expect(before).toContain(gone);
    expect(after).not.toContain(gone);
  }
  expect(after).toContain('Cupid (…) | 21,000');
});

test('in ten years the lobby offers what it offers today', async () => {
  const lobbyAt = async (ms: number) => {
    vi.resetModules();
    vi.doMock('../time', () => ({ time: new SteppedClock(ms) }));
    const fresh: typeof phone = await import('./phone');
    await fresh.start();
    return (await fresh.look()).lobby;
  };
  expect(await lobbyAt(start + 520 * 7 * DAY * 1000)).toEqual(await lobbyAt(start));
});
