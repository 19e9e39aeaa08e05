import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, it } from 'vitest';
import { archiveIn } from '../../server/archive';

it('keeps what one player has written when another writes without end', () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-archive-'));
  const keep = archiveIn(folder, () => {});
  keep('feedback', 'the dice fell off the table', '203.0.113.7');
  for (let i = 0; i < 250; i++) keep('feedback', `${i}`, '2001:db8:0:7');
  const kept = readdirSync(folder);
  expect([kept.length, kept.filter((name) => name.includes('203-0-113-7')).length]).toEqual([200, 1]);
  rmSync(folder, { recursive: true });
});
