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
import { PROXY } from './attacks';
import type { KnownPlayer } from './hallFrame';

/**
 * How many accounts there are, and how many of them are handed out to players; how many after these are guests of each
 * attacker; and the folder of a built game.
 */
const { accounts, players, attackers, guests, game } = JSON.parse(process.argv[2] ?? '') as {
  accounts: number;
  players: number;
  attackers: number;
  guests: number;
  game?: string;
};

const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-fuzz-'));
let logged = 0;
const log: Log = (level, line) => {
  logged += line.length;
  // The attackers also ask for what nobody knows.
  if (level === 'error' && !line.includes('nobody answers')) process.send?.({ error: line });
};
const { servers, close } = openServers(folder, log, {
  ...defaultSettings,
  standForHosts: true,
  proxies: [PROXY],
});
const known = servers.store.transaction(() =>
  Array.from({ length: Math.max(accounts, players + attackers * guests) }, (_, i): KnownPlayer[] => {
    const openId = `player ${i}`;
    const isGuest = i >= players && i < players + attackers * guests;
    const { uin } = servers.accounts.create(8, openId, (account) => {
      account.experience = 50; // enough to talk
      if (isGuest) account.clientBuffer = 'A'.repeat(5460); // as much as there can be
    });
    servers.accounts.change([uin], (account) => {
      for (let win = 0; win < i % 7; win++) countMatch(account, 'Classic', true, servers.calendar.week);
    });
    if (i >= players && !isGuest) return [];
    const { ticket, bodyKey } = logIn(servers, uin);
    return [{ uin, openId, ticket: [...ticket], key: [...bodyKey] }];
  }).flat(),
);
// The first of an attacker's guests is the friend of the others.
for (let first = players; first < known.length; first += guests) {
  const [host, ...friends] = known.slice(first, first + guests).map(({ uin }) => uin) as [
    number,
    ...number[],
  ];
  servers.accounts.change([host], (account) => void account.friends.push(...friends));
  for (const uin of friends) servers.accounts.change([uin], (account) => void account.friends.push(host));
}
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
setInterval(measure, 5000).unref();
process.on('disconnect', async () => {
  await close();
  rmSync(folder, { recursive: true });
  process.exit(0);
});
