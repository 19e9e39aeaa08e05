import {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  rmSync,
  statfsSync,
  truncateSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, it, vi } from 'vitest';
import { SteppedClock } from '@/base/SteppedClock';
import { keepBackups } from '../../server/store/backups';
import { checkStore } from '../../server/store/checkStore';
import { type ClosableStore, lmdbStore } from '../../server/store/lmdbStore';

vi.mock('node:fs', { spy: true });

const DAY = 86_400_000;
const days = [26, 27, 28, 29, 30].map((day) => `2026-12-${day}`);

it('copies the players whole each day, while coins go from one to the other, and keeps a week', async () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-backups-'));
  const store = lmdbStore(path.join(folder, 'players'));
  const errors: string[] = [];
  const clock = new SteppedClock(Date.UTC(2027, 0, 1));
  writeFileSync(path.join(folder, 'login-key.pem'), 'the key');
  store.transaction(() => {
    for (let i = 0; i < 2000; i++) store.put(`player ${i}`, { coins: 100, name: 'x'.repeat(500) });
  });
  const end = keepBackups(folder, store, clock, (_, line) => errors.push(line));
  const pay = (from: number, to: number) =>
    store.transaction(() => {
      store.put(`player ${from}`, {
        coins: (store.get<{ coins: number }>(`player ${from}`)?.coins ?? 0) - 1,
      });
      store.put(`player ${to}`, { coins: (store.get<{ coins: number }>(`player ${to}`)?.coins ?? 0) + 1 });
    });
  const backups = path.join(folder, 'backups');
  for (let day = 1; day <= 9; day++) {
    const copy = path.join(backups, `2027-01-0${day}`);
    clock.advance(day === 1 ? 600_000 : DAY);
    for (let i = 0; !existsSync(copy); i++) {
      pay(i % 2000, (i * 7 + 1) % 2000);
      if (i % 20 === 0) await new Promise(setImmediate);
    }
  }
  await end();
  await store.close();
  const kept = readdirSync(backups);
  expect([kept.length, kept[0], errors]).toEqual([7, '2027-01-03', []]);

  const copy = path.join(backups, '2027-01-09');
  expect(readdirSync(copy).sort()).toEqual(['login-key.pem', 'players']);
  checkStore(path.join(copy, 'players'));
  const restored = lmdbStore(path.join(copy, 'players'));
  const coins = restored.keys('player').map((key) => restored.get<{ coins: number }>(key)?.coins ?? 0);
  expect([coins.length, coins.reduce((sum, own) => sum + own)]).toEqual([2000, 200_000]);
  await restored.close();
  rmSync(folder, { recursive: true });
});

/** Players who seem to take so many bytes. */
function putPlayers(folder: string, bytes: number): void {
  const file = path.join(folder, 'players', 'data.mdb');
  mkdirSync(path.dirname(file), { recursive: true });
  writeFileSync(file, '');
  truncateSync(file, bytes); // takes no room itself
}

/** A folder whose store only counts its copies, and ten minutes in it. Earlier copies have a size, too. */
async function tenMinutes(bytes: number, earlier: readonly string[] = [], copied = 0) {
  const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-backups-'));
  putPlayers(folder, bytes);
  const backups = path.join(folder, 'backups');
  for (const day of earlier) putPlayers(path.join(backups, day), copied);
  const clock = new SteppedClock(Date.UTC(2027, 0, 1));
  const errors: string[] = [];
  let copies = 0;
  const store = { backup: async () => void copies++ } as unknown as ClosableStore;
  const end = keepBackups(folder, store, clock, (_, line) => errors.push(line));
  clock.advance(600_000);
  await end();
  const kept = existsSync(backups) ? readdirSync(backups) : [];
  rmSync(folder, { recursive: true });
  return { copies, errors, kept };
}

it('leaves the disk to the players when it has no room for a copy, and tells so', async () => {
  const { copies, errors } = await tenMinutes(8e12);
  expect([copies, errors]).toEqual([0, [expect.stringMatching(/no backup of 2027-01-01.*needs 16000000/)]]);
});

it.each([
  ['drops the oldest copies for a new one', 100e9, ['2026-12-28', '2026-12-29', '2026-12-30', '2027-01-01']],
  ['drops no copy when there would still be too little room', 300e9, days],
])('%s when the disk gets tight', async (_, missing, expected) => {
  const { bavail, bsize } = statfsSync(tmpdir());
  const { kept } = await tenMinutes(Math.round((bavail * bsize + missing) / 2), days, 70e9);
  expect(kept).toEqual(expected);
});

it('asks for room on the disk of the copies, which may be another one', async () => {
  const free = (place: unknown) => ({
    bavail: path.basename(String(place)) === 'backups' ? 0 : 8e12,
    bsize: 1,
  });
  vi.mocked(statfsSync).mockImplementationOnce(free as typeof statfsSync);
  const { copies, errors } = await tenMinutes(1000, days.slice(0, 2));
  expect([copies, errors]).toEqual([0, [expect.stringContaining('the disk has 0 MB left')]]);
});

it('gives the copy up that is being made when the servers end, and makes room of what is left of it', async () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-backups-'));
  putPlayers(folder, 1000);
  for (const day of days.slice(0, 2)) putPlayers(path.join(folder, 'backups', day), 1000);
  const errors: string[] = [];
  const backup = (_folder: string, signal: AbortSignal) =>
    new Promise((_, fail) => signal.addEventListener('abort', () => fail(signal.reason)));
  const clock = new SteppedClock(Date.UTC(2027, 0, 1));
  const begin = (store: unknown) =>
    keepBackups(folder, store as ClosableStore, clock, (_, line) => errors.push(line));
  const end = begin({ backup });
  clock.advance(600_000);
  await end();
  const kept = () => readdirSync(path.join(folder, 'backups'));
  expect([kept(), errors]).toEqual([[...days.slice(0, 2), '2027-01-01.new'], []]);

  clock.advance(86_400_000);
  const endNext = begin({ backup: async () => {} });
  clock.advance(600_000);
  await endNext();
  expect([kept(), errors]).toEqual([[...days.slice(0, 2), '2027-01-02'], []]);
  rmSync(folder, { recursive: true });
});

it('keeps the copy of today also after a week in which the clock was ahead', async () => {
  const ahead = [1, 2, 3, 4, 5, 6, 7].map((day) => `2030-01-0${day}`);
  const { errors, kept } = await tenMinutes(1000, ahead);
  expect([errors, kept]).toEqual([[], ['2027-01-01', ...ahead.slice(1)]]);
});
