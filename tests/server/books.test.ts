import { expect, test } from 'vitest';
import { playBooks } from '../../scripts/sim/playBooks';
import { memoryStore } from '../../server/store/memoryStore';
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

// Many more: npm run sim -- --books 1000
test('whenever servers are killed, their players own no more than before', async () => {
  for (const game of [57, 82, 94, 148]) expect(await playBooks(game)).toMatchObject({ faults: [] });
});
