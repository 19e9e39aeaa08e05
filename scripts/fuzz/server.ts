// The servers of the game on a port of their own, with many accounts; tells how much memory they take.
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { logIn } from '../../server/accounts/logins';
import { countMatch } from '../../server/accounts/statistics';
import { listen } from '../../server/listen';
import { openServers } from '../../server/openServers';
import type { KnownPlayer } from './hallFrame';

/** How many accounts there are, and how many of them are handed out to players. */
const { accounts, players } = JSON.parse(process.argv[2] ?? '') as { accounts: number; players: number };

const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-fuzz-'));
const { servers, close } = openServers(folder, (level, line) => {
  // The attackers also ask for what nobody knows.
  if (level === 'error' && !line.includes('nobody answers')) process.send?.({ error: line });
});
const known = servers.store.transaction(() =>
  Array.from({ length: accounts }, (_, i): KnownPlayer[] => {
    const { uin } = servers.accounts.create(8, `player ${i}`);
    servers.accounts.change([uin], (account) => {
      for (let win = 0; win < i % 7; win++) countMatch(account, 'Classic', true, servers.calendar.week);
    });
    if (i >= players) return [];
    const { ticket, bodyKey } = logIn(servers, uin);
    return [{ uin, ticket: [...ticket], key: [...bodyKey] }];
  }).flat(),
);
const { port } = await listen(servers, { folder, port: 0 });
process.send?.({ port, players: known });
setInterval(() => process.connected && process.send?.({ memory: process.memoryUsage().rss }), 500).unref();
process.on('disconnect', async () => {
  await close();
  rmSync(folder, { recursive: true });
  process.exit(0);
});
