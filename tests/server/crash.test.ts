import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, test } from 'vitest';
import { FolderInUse, lmdbStore } from '../../server/store/lmdbStore';
import { testServers } from './TestPlayer';

const START = 10_000;
/** What a player can have: his match has not ended, or he has won or lost it. */
const balances = [START, START + 450, START - 500];

const KILLS = Number(process.env.KILLS ?? 2);

test(
  'a server that is killed without warning loses and doubles no coin',
  async () => {
    const program = path.join(import.meta.dirname, 'playUntilKilled.ts');
    for (let kill = 0; kill < KILLS; kill++) {
      const folder = mkdtempSync(path.join(tmpdir(), 'killed-'));
      const child = spawn(process.execPath, ['--import', 'tsx', program, folder]);
      const errors: string[] = [];
      child.stderr.on('data', (text) => errors.push(String(text)));
      await Promise.race([once(child.stdout, 'data'), once(child, 'exit')]);
      await new Promise((resolve) => setTimeout(resolve, 300 + Math.random() * 1500));
      expect(errors).toEqual([]);
      expect(() => lmdbStore(folder)).toThrow(FolderInUse);
      child.kill('SIGKILL');
      if (child.exitCode === null && child.signalCode === null) await once(child, 'exit');
      expect(errors).toEqual([]);

      const store = lmdbStore(folder);
      const { servers } = testServers({}, store);
      const accounts = servers.accounts.all().map((uin) => servers.accounts.get(uin));
      const coins = accounts.map((account) => account?.coins ?? 0);
      expect(coins.length).toBeGreaterThan(0);
      expect(accounts.every((account) => account?.held === 0)).toBe(true);
      expect(coins.filter((balance) => !balances.includes(balance))).toEqual([]);
      const count = (balance: number) => coins.filter((each) => each === balance).length;
      expect(count(START + 450)).toBe(count(START - 500));
      await store.close();
      rmSync(folder, { recursive: true });
    }
  },
  KILLS * 60_000,
);
