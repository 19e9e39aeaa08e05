import { fork } from 'node:child_process';
import { fileURLToPath } from 'node:url';
import { expect, test } from 'vitest';
import type { Played } from '../../scripts/sim/Run';

const MEETINGS = 4;

// Many more: npm run sim -- --meetings 1000
test('players with a game each see the same when they meet', async () => {
  const worker = fileURLToPath(new URL('../../scripts/sim/meetingWorker.ts', import.meta.url));
  const child = fork(worker, ['0', '1', String(MEETINGS)], { execArgv: ['--import', 'tsx'] });
  const met: Played[] = [];
  child.on('message', (played) => met.push(played as Played));
  await new Promise((end) => child.on('exit', end));
  expect(met.length).toBe(MEETINGS);
  for (const { game, faults, trail } of met)
    expect(faults, `meeting ${game}:\n${trail?.join('\n')}`).toEqual([]);
}, 600_000);
