import { expect, it } from 'vitest';
import { seededRandom } from '@/base/random';
import { SteppedClock } from '@/base/SteppedClock';
import { keepBack } from '../../server/accounts/newcomers';
import { playFishGame, RecordType } from '../../server/activities/fishGame';
import { paths } from '../../server/http/urlConfig';
import type { Servers } from '../../server/Servers';
import { memoryStore } from '../../server/store/memoryStore';
import { TestPlayer, testServers } from './TestPlayer';

/** Asks a web service as a player. */
function ask({ servers, uin }: { servers: Servers; uin: number }, path: string, body?: object) {
  const key = encodeURIComponent(servers.accounts.get(uin)?.webKey ?? '');
  const answer = servers.request({
    method: body ? 'POST' : 'GET',
    url: `${path}${path.includes('?') ? '' : '?'}uin=${uin}&webskey=${key}`,
    headers: { host: 'localhost' },
    body: new TextEncoder().encode(JSON.stringify(body)),
    address: '127.0.0.1',
  });
  return answer && JSON.parse(answer.body);
}

function newVisitor(...world: Parameters<typeof testServers>) {
  const { servers, errors, clock } = testServers(...world);
  const { uin } = new TestPlayer(servers, 'ann');
  servers.accounts.change([uin], (account) => {
    account.webKey = 'key';
  });
  const coins = () => servers.accounts.get(uin)?.coins ?? 0;
  return { servers, errors, clock, uin, coins };
}

it('plays the fish game by its own rules', () => {
  for (let seed = 0; seed < 300; seed++) {
    const records = playFishGame(seededRandom(seed), new Map([[1, 100]]));
    const board = new Map<string, number>();
    const put = (grid: (typeof records)[number]['grid']) => {
      for (const { row, col, grid_id } of grid) board.set(`${row} ${col}`, grid_id);
    };
    for (const { record_type, grid } of records) {
      if (record_type === RecordType.line) {
        const [first] = grid;
        expect(grid.length).toBeGreaterThan(2);
        for (const cell of grid) {
          expect([cell.grid_id, board.get(`${cell.row} ${cell.col}`)]).toEqual([
            first?.grid_id,
            first?.grid_id,
          ]);
          board.delete(`${cell.row} ${cell.col}`);
        }
        continue;
      }
      // Those above the gaps fall, and the new ones fill up what is left.
      for (let col = 0; col < 8; col++) {
        const column = Array.from({ length: 8 }, (_, row) => board.get(`${row} ${col}`)).filter(Boolean);
        for (let row = 0; row < 8; row++) board.delete(`${row} ${col}`);
        for (const [row, kind] of column.entries()) board.set(`${row} ${col}`, kind as number);
      }
      for (const { row, col } of grid) expect(board.has(`${row} ${col}`)).toBe(false);
      put(grid);
      expect(board.size).toBe(64);
    }
  }
});

it('pays bets by its own prices, whatever a client says', () => {
  const ann = newVisitor();
  const { servers, coins } = ann;
  const range = { laid_id: 2, laid_start_number: 2, laid_end_number: 12, price_rate: 1000 };
  const roll = { laid_info: range, laid_pool_id: 1, is_free_laid: false, laid_money: 1 };
  const first = ask(ann, `${paths.LuckSevenResConfigUrl}Roll`, roll);
  expect(first.msg).toBe('成功');
  expect(coins()).toBe(10_000 - 500 + (first.is_succ_roll ? 2600 : 0));
  expect(ask(ann, `${paths.LuckSevenResConfigUrl}Roll`, { ...roll, laid_pool_id: 5 }).msg).not.toBe('成功');
  expect(ask(ann, `${paths.LuckSevenResConfigUrl}Roll`, { ...roll, is_free_laid: true }).msg).not.toBe(
    '成功',
  );

  const before = coins();
  const stake = { activity_id: 1, laid_grid: [{ grid_id: 1, laid_id: 1, laid_money: -5 }] };
  const game = ask(ann, paths.StartEliminatRequestUrl, stake);
  expect([game.code, game.laid_grid[0].laid_money]).toEqual([0, 100]);
  expect(coins()).toBe(before - 100 + game.record.at(-1).total_award);

  servers.accounts.change([ann.uin], (account) => {
    account.coins = 10;
  });
  expect(ask(ann, paths.StartEliminatRequestUrl, stake).code).not.toBe(0);
  expect(ask(ann, paths.NewDiBaoDrawReward, { get_type: 2 }).reward_ads).toBe(3000);
  expect(coins()).toBe(7010);
  expect(ask(ann, paths.NewDiBaoDrawReward, { get_type: 2 }).msg).not.toBe('成功');
  expect(ann.errors).toEqual([]);
});

it('gives no relief to who has his coins in a running match', () => {
  const ann = newVisitor();
  ann.servers.accounts.change([ann.uin], (account) => Object.assign(account, { coins: 0, held: 2000 }));
  expect(ask(ann, paths.NewDiBaoDrawReward, {}).msg).not.toBe('成功');
});

it('gives relief no more often when the clock is set back over midnight', () => {
  const midnight = Date.UTC(2027, 0, 17, 18, 30);
  const store = memoryStore();
  const given = [60_000, -60_000, 120_000].map((ms) => {
    const ann = newVisitor({}, store, new SteppedClock(midnight + ms));
    const take = () => {
      ann.servers.accounts.change([ann.uin], (account) => Object.assign(account, { coins: 0 }));
      return ask(ann, paths.NewDiBaoDrawReward, {}).msg === '成功';
    };
    return [take(), take(), take(), take(), take()].filter(Boolean).length;
  });
  expect(given).toEqual([4, 0, 0]);
});

it('gives relief to who cannot pay the lowest stake of every mode, and then lets him play for what he has', () => {
  const ann = newVisitor();
  const own = (coins: number) =>
    ann.servers.accounts.change([ann.uin], (account) => Object.assign(account, { coins }));
  const threshold = () => ask(ann, paths.NewDiBaoDate).trigger_count;
  own(2000);
  expect([threshold(), ask(ann, paths.NewDiBaoDrawReward, {}).msg]).toEqual([2000, 'failed']);
  for (const _ of [1, 2, 3, 4]) {
    own(1999);
    expect([threshold(), ask(ann, paths.NewDiBaoDrawReward, {}).msg]).toEqual([2000, '成功']);
  }
  expect(threshold()).toBe(500);
  // Newcomers from a crowd have the rest of their coins when they have played.
  const ben = newVisitor();
  ben.servers.accounts.change([ben.uin], (account) => keepBack(account, 500));
  expect(ask(ben, paths.NewDiBaoDrawReward, {}).msg).toBe('failed');
});

it('has a service at every address that it tells, and tells strangers nothing', () => {
  const ann = newVisitor();
  const posted = [
    'NewDiBaoSetTime',
    'Feedback',
    'safeLogin',
    'StartEliminatRequestUrl',
    'NewDiBaoDrawReward',
    'NewDiBaoShow',
  ];
  for (const [key, path] of Object.entries(paths)) {
    if (path === paths.LuckSevenResConfigUrl) continue; // only the beginning of some
    expect([key, ask(ann, path, posted.includes(key) ? {} : undefined)]).toEqual([key, expect.anything()]);
  }
  const { servers } = ann;
  expect(ask({ servers, uin: ann.uin + 1 }, paths.NewDiBaoDate).msg).not.toBe('成功');
  expect(ann.errors).toEqual([]);
});
