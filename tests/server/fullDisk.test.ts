import { expect, test } from 'vitest';
import { CRequestReadyBZQPara } from '@/protocol/gamesvr';
import { Rounds } from '../../server/gateway/Rounds';
import { countWrites } from '../../server/store/countWrites';
import { memoryStore } from '../../server/store/memoryStore';
import { TablePlayer } from './TablePlayer';
import { testServers } from './TestPlayer';

const START = 10_000;
const TWO_PLAYERS = 1452;
const DAY = 86_400_000;

/** A disk that takes nothing for a while: a change fails as a whole, when all of it was written. */
function disk() {
  const store = memoryStore();
  let depth = 0;
  const transaction = <Result>(work: () => Result): Result =>
    store.transaction(() => {
      depth++;
      try {
        const result = work();
        if (self.isFull && depth === 1) throw new Error('no space is left');
        return result;
      } finally {
        depth--;
      }
    });
  const self = { ...store, transaction, isFull: false };
  return self;
}

test('who wins while the disk is full has his prize when it is not any more, and the table is free', () => {
  const store = disk();
  const { servers, clock, errors, lines } = testServers({}, store);
  const players = ['ann', 'ben'].map((name) => new TablePlayer(servers, name));
  for (const player of players) player.enter(TWO_PLAYERS).sitDown();
  const play = (holds: () => boolean) => {
    for (let steps = 0; !holds() && steps < 40_000; steps++) {
      clock.advance(100);
      for (const player of players) player.step();
    }
  };
  const match = () => servers.game.tableOf(players[0]?.uin ?? 0)?.live?.match;
  play(() => match()?.phase === 'over');
  store.isFull = true;
  clock.advance(20_000);
  expect([match(), errors.length > 0]).toEqual([undefined, true]);
  store.isFull = false;
  clock.advance(60_000);
  const owned = players.map(({ uin }) => servers.accounts.get(uin));
  expect(owned.map((account) => [account?.coins, account?.held]).sort()).toEqual([
    [START + 450, 0],
    [START - 500, 0],
  ]);
  // The operator reads of what has happened, not of what was tried.
  const inBooks = lines.filter((line) => /^player \d+ had/.test(line)).map((line) => line.slice(13));
  expect(inBooks).toEqual([
    ...players.map(() => 'had 10000 coins, and has 9500 coins and 500 at stake'),
    ...owned.map((account) => `had 9500 coins and 500 at stake, and has ${account?.coins} coins`),
  ]);
});

test('who leaves before his match has begun has his stake back, though the disk is full at that moment', () => {
  const store = disk();
  const { servers, clock } = testServers({}, store);
  const [ann, ben] = ['ann', 'ben'].map((name) => new TablePlayer(servers, name)) as [
    TablePlayer,
    TablePlayer,
  ];
  for (const player of [ann, ben]) player.enter(TWO_PLAYERS).sitDown();
  clock.advance(1000);
  store.isFull = true;
  ann.standUp();
  clock.advance(2000);
  store.isFull = false;
  clock.advance(60_000);
  expect(servers.accounts.get(ann.uin)).toMatchObject({ coins: START, held: 0 });
});

test('who cannot play again because the disk is full hears it', () => {
  const store = disk();
  const { servers, clock } = testServers({}, store);
  const ann = new TablePlayer(servers, 'ann').enter(TWO_PLAYERS).sitDown();
  clock.advance(4000);
  const table = servers.game.tableOf(ann.uin);
  for (const seat of table?.live?.match.seats ?? []) seat.tokens = [56, 56, 56, 55];
  while (table?.live) {
    clock.advance(100);
    ann.step();
  }
  store.isFull = true;
  ann.send(15810, new CRequestReadyBZQPara());
  clock.advance(4000);
  ann.step();
  expect(ann.hasStoodUp).toBe(true);
});

test('guests who were here once are forgotten also after the disk was full', () => {
  const store = disk();
  const { servers, clock } = testServers({}, store);
  const { uin } = servers.accounts.create(8, 'stray', (account) => Object.assign(account, { isGuest: true }));
  clock.advance(29.9 * DAY);
  store.isFull = true;
  expect(() => clock.advance(DAY)).toThrow('no space');
  store.isFull = false;
  clock.advance(2 * DAY);
  expect(servers.accounts.has(uin)).toBe(false);
});

test('the operator reads once that the disk is full, and that it is not any more', async () => {
  const full = disk();
  const store = countWrites(full);
  const lines: string[] = [];
  const rounds = new Rounds(store, (_, line) => lines.push(line));
  const write = () => rounds.ask(['ann'], () => store.put('ann', 1)).catch(() => {});
  for (const isFull of [false, true, true, true, false, false]) {
    full.isFull = isFull;
    await write();
  }
  expect(lines).toEqual([expect.stringContaining('no space is left'), 'the store takes changes again']);
});
