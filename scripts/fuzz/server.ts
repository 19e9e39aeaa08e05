// The servers of the game on a port of their own, with two players; tells how much memory they take.
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { listen } from '../../server/listen';
import { openServers } from '../../server/openServers';
import { TestPlayer } from '../../tests/server/TestPlayer';

const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-fuzz-'));
const { servers, close } = openServers(folder, (level, line) => {
  // The attackers also ask for what nobody knows.
  if (level === 'error' && !line.includes('nobody answers')) process.send?.({ error: line });
});
const { port } = await listen(servers, { folder, port: 0 });
const [player, attacker] = ['player', 'attacker'].map((name) => {
  const { uin, ticket, key } = new TestPlayer(servers, name);
  return { uin, ticket: [...ticket], key: [...key] };
});
process.send?.({ port, player, attacker });
setInterval(() => process.connected && process.send?.({ memory: process.memoryUsage().rss }), 500).unref();
process.on('disconnect', async () => {
  await close();
  rmSync(folder, { recursive: true });
  process.exit(0);
});
