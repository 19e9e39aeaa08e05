// The servers of the game on a port of their own, with many accounts; tells how much memory they take.
import { existsSync, mkdirSync, mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { logIn } from '../../server/accounts/logins';
import { countMatch } from '../../server/accounts/statistics';
import { listen } from '../../server/listen';
import type { Log } from '../../server/log';
import { openServers } from '../../server/openServers';
import { defaultSettings } from '../../server/settings';
import { standInTexts } from '../standins';
import type { KnownPlayer } from './hallFrame';

/** How many accounts there are, and how many of them are handed out to players; and the folder of a built game. */
const { accounts, players, game } = JSON.parse(process.argv[2] ?? '') as {
  accounts: number;
  players: number;
  game?: string;
};

const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-fuzz-'));
let logged = 0;
const log: Log = (level, line) => {
  logged += line.length;
  // The attackers also ask for what nobody knows.
  if (level === 'error' && !line.includes('nobody answers')) process.send?.({ error: line });
};
const { servers, close } = openServers(folder, log, { ...defaultSettings, standForHosts: true });
const known = servers.store.transaction(() =>
  Array.from({ length: accounts }, (_, i): KnownPlayer[] => {
    const { uin } = servers.accounts.create(8, `player ${i}`, (account) => {
      account.experience = 50; // enough to talk
    });
    servers.accounts.change([uin], (account) => {
      for (let win = 0; win < i % 7; win++) countMatch(account, 'Classic', true, servers.calendar.week);
    });
    if (i >= players) return [];
    const { ticket, bodyKey } = logIn(servers, uin);
    return [{ uin, ticket: [...ticket], key: [...bodyKey] }];
  }).flat(),
);
const pages = game ?? path.join(folder, 'game');
mkdirSync(pages, { recursive: true });
if (!game) writeFileSync(path.join(pages, 'index.html'), 'the game');
writeFileSync(path.join(pages, 'song.mp3'), Buffer.alloc(2_000_000));
const { port } = await listen(servers, {
  folder: pages,
  texts: game ? await standInTexts(game) : undefined,
  port: 0,
});
process.send?.({ port, players: known });
const measure = () => {
  const files = existsSync('/proc/self/fd') ? readdirSync('/proc/self/fd').length : 0;
  // Whoever wants to know it may just have ended.
  const told = () => {};
  if (process.connected)
    process.send?.({ level: { memory: process.memoryUsage().rss, files, logged } }, undefined, {}, told);
};
setInterval(measure, 500).unref();
process.on('disconnect', async () => {
  await close();
  rmSync(folder, { recursive: true });
  process.exit(0);
});
