// A program that plays one match after the other, each with new players, and keeps them in the folder it is told.
import { lmdbStore } from '../../server/store/lmdbStore';
import { TablePlayer } from './TablePlayer';
import { testServers } from './TestPlayer';

const { servers, clock } = testServers({}, lmdbStore(process.argv[2] ?? ''));
process.stdout.write('plays\n');
for (let match = 0; ; match++) {
  const players = ['a', 'b'].map((name) => new TablePlayer(servers, `${name}${match}`));
  for (const player of players) player.enter(1452).sitDown();
  while (players.some(({ result }) => !result)) {
    clock.advance(100);
    for (const player of players) player.step();
  }
  for (const player of players) player.disconnect();
}
