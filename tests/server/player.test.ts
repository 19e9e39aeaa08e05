import { execFile, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { promisify } from 'node:util';
import { expect, it } from 'vitest';
import { Goods } from '@/protocol/goods';
import { logIn } from '../../server/accounts/logins';
import { openServers } from '../../server/openServers';
import { lmdbStore } from '../../server/store/lmdbStore';

it('keeps no servers from starting while it looks; those of an older version that run again do', async () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-player-'));
  await lmdbStore(folder).close();
  const looks =
    "const store = require('lmdb').open({ path: process.argv[1] }); store.get(''); console.log('looks')";
  const looking = spawn('node', ['-e', `${looks}; setInterval(() => {}, 1000)`, folder]);
  await once(looking.stdout, 'data');
  const store = lmdbStore(folder);
  store.put('today', 1); // as each of its starts does
  await store.close();
  expect(() => lmdbStore(folder)).toThrow(`${looking.pid}`);
  looking.kill();
  await once(looking, 'exit');
  rmSync(folder, { recursive: true });
});

it('shows a player to the operator while the servers run, gives him coins, and has him forgotten', async () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-player-'));
  const { servers, close } = openServers(folder, () => {});
  const { accounts, mails, store } = servers;
  const { uin } = accounts.create(8, 'open id', (ann) => Object.assign(ann, { name: 'Ann Lee', coins: 777 }));
  logIn(servers, uin);
  const player = async (...words: unknown[]) => {
    const env = { ...process.env, TARVO_DATA: folder };
    return (await promisify(execFile)('node', ['scripts/player.mjs', ...words.map(String)], { env })).stdout;
  };
  expect(await player('ann')).toContain(`${uin} "Ann Lee"`);
  const shown = await player(uin);
  expect(JSON.parse(shown)).toMatchObject({ uin, coins: 777 });
  expect(shown).not.toContain(accounts.get(uin)?.webKey);

  await player(uin, 'coins', 5000);
  expect(mails.of(uin)).toMatchObject([{ goods: [{ id: Goods.coins, num: 5000 }] }]);
  await expect(player(uin, 'coins', '5k')).rejects.toThrow('"5k" is no number of coins');
  await player(uin, 'delete');
  expect([store.has(`leaving/${uin}`), accounts.get(uin)?.webKey]).toEqual([true, '']);
  await close();
  rmSync(folder, { recursive: true });
});
