import { expect, test } from 'vitest';
import { playBooks } from '../../scripts/sim/playBooks';
import { friends } from '../../scripts/sim/ways';
import { countMatch } from '../../server/accounts/statistics';
import { WeekWins } from '../../server/accounts/WeekWins';
import { FriendsPlay, type Room } from '../../server/game/rooms';
import { memoryStore } from '../../server/store/memoryStore';
import type { Store } from '../../server/store/Store';
import { TablePlayer } from './TablePlayer';
import { testServers } from './TestPlayer';

test('a server that is killed after the first prize gives back what that has left in the pot', () => {
  const store = memoryStore();
  const { servers, clock } = testServers({}, store);
  const players = ['ann', 'ben', 'cem', 'dan'].map((name) => new TablePlayer(servers, name));
  for (const player of players) player.enter(4452).sitDown();
  clock.advance(4000);
  const { live, pot, room } = servers.game.tableOf(players[0]?.uin ?? 0) ?? {};
  if (!live || !pot || !room) throw new Error('no match has begun');
  const [prize = 0] = room.prizes[4] ?? [];
  pot.pay({ ...live.match, winners: [2] }, [[2, 0]], () => true);
  const after = testServers({}, store).servers;
  const gains = pot.players.map(
    (player) => (after.accounts.get(player?.profile.uin ?? 0)?.coins ?? 0) - 10_000,
  );
  const share = Math.floor((4 * room.stake - prize) / 3) - room.stake;
  expect(gains).toEqual([share, share, prize - room.stake, share]);
});

test('who wins among friends without his partner, who has left, has the first prize', () => {
  const { servers, clock } = testServers();
  const players = ['ann', 'ben', 'cem', 'dan'].map((name) => new TablePlayer(servers, name));
  const [owner] = players as [TablePlayer];
  const way = friends.open(servers, servers.game.house.rooms.of(22452, 500) as Room, FriendsPlay.teams);
  for (const player of players) way.sitDown(player);
  way.wait(owner);
  clock.advance(4000);
  for (const player of players) player.step();
  const { live } = servers.game.tableOf(owner.uin) ?? {};
  live?.match.seats[0]?.tokens.fill(56);
  live?.match.winners.push(0);
  for (const player of players) if (player.seat !== 2) player.standUp();
  clock.advance(5000);
  const coins = players.map(({ uin }) => servers.accounts.get(uin)?.coins);
  expect(coins).toEqual(players.map(({ seat }) => (seat === 2 ? 10_900 : 9500)));
});

test.each([
  ['this version', () => {}, 2],
  [
    'an older one, which has noted nothing',
    (store: Store) => {
      for (const key of [...store.keys('noted/'), 'all noted']) store.remove(key);
    },
    10,
  ],
  [
    'an older one, which has run again since they were noted',
    (store: Store) => {
      for (const key of store.keys('noted/')) store.remove(key);
      store.put('today', 1); // as each of its starts does
    },
    10,
  ],
])('a start reads the records of those who have staked or won: players of %s', (_case, age, most) => {
  const store = memoryStore();
  const { accounts, calendar } = testServers({}, store).servers;
  const [ann = 0, ben = 0, ...others] = Array.from({ length: 10 }, (_, i) => accounts.create(8, `${i}`).uin);
  const win = (uin: number, week: number) =>
    accounts.change([uin], (account) => countMatch(account, 'Classic', true, week));
  accounts.change([ann], (account) => Object.assign(account, { coins: 9500, held: 500 }));
  win(ben, calendar.week);
  for (const uin of others) win(uin, calendar.week - 1);
  age(store);

  const read = new Set<string>();
  const get = <Value>(key: string) => {
    if (key.startsWith('player/')) read.add(key);
    return store.get<Value>(key);
  };
  const after = testServers({}, { ...store, get }).servers;
  expect(after.accounts.get(ann)).toMatchObject({ coins: 10_000, held: 0 });
  expect(new WeekWins(after.accounts, calendar).first(10)).toEqual([{ uin: ben, wins: 1 }]);
  expect(read.size).toBe(most);
});

// Many more: npm run sim -- --books 1000
test('whenever servers are killed, their players own no more than before', async () => {
  for (const game of [57, 82, 94, 148]) expect(await playBooks(game)).toMatchObject({ faults: [] });
});
