import { mkdtempSync, rmSync, truncateSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, it } from 'vitest';
import { openServers } from '../../server/openServers';

it('names a damaged file in place of ending without a word, or without the players', async () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-damaged-'));
  const open = () => openServers(folder, () => {});
  const { close } = open();
  await close();
  await open().close();
  const key = path.join(folder, 'login-key.pem');
  writeFileSync(key, '');
  expect(open).toThrow(`${key} is damaged`);
  const players = path.join(folder, 'players', 'data.mdb');
  for (const length of [12_288, 0]) {
    truncateSync(players, length);
    expect(open).toThrow(`${players} is damaged`);
  }
  rmSync(folder, { recursive: true });
});
