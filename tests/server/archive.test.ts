import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, it } from 'vitest';
import { SteppedClock } from '@/base/SteppedClock';
import { archiveIn } from '../../server/archive';
import { logInto } from '../../server/logFiles';

it('keeps what thousands write, and what one has written when another writes without end', () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-archive-'));
  const { keep, forget } = archiveIn(folder, () => {});
  keep('feedback', 'the dice fell off the table', '203.0.113.7');
  for (let i = 0; i < 2000; i++) keep('complaint', 'he is rude', `10.0.${i >> 8}.${i & 0xff}`);
  const long = 'x'.repeat(1_000_000);
  for (let i = 0; i < 110; i++) keep('log', long, '2001:db8:0:7');
  const kept = readdirSync(folder);
  const count = (sender: string) => kept.filter((name) => name.includes(sender)).length;
  expect([count('_203-0-113-7_'), count('_10-0-'), count('_2001-')]).toEqual([1, 2000, 99]);
  keep('log-of-10023', 'a log', '203.0.113.7');
  keep('log-of-110023', 'a log', '203.0.113.7');
  forget(10_023);
  expect(readdirSync(folder).filter((name) => name.includes('log-of')).length).toBe(1);
  rmSync(folder, { recursive: true });
});

it('writes the log into files that do not grow without end', () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-log-'));
  const clock = new SteppedClock(Date.UTC(2027, 0, 15, 12));
  const filesOf = () => readdirSync(folder).sort();
  const [write] = logInto(folder, clock, () => {});
  const long = 'x'.repeat(21_000_000);
  for (let i = 0; i < 12; i++) {
    write('info', i < 11 ? long : 'the last one');
    clock.advance(1000);
  }
  expect(filesOf()).toHaveLength(10);
  // The next start goes on with the same file.
  const [writeOn, end] = logInto(folder, clock, () => {});
  writeOn('warn', 'a new start');
  end();
  const last = readFileSync(path.join(folder, filesOf().at(-1) ?? ''), 'utf8');
  expect(last.split('\n').map((line) => line.slice(25))).toEqual([
    'info the last one',
    'warn a new start',
    '',
  ]);
  // Nothing is kept for longer than a month, though there is room for it.
  for (let day = 0; day < 32; day++) {
    clock.advance(86_400_000);
    write('info', `day ${day}`);
    clock.advance(1000);
  }
  const [oldest = ''] = filesOf();
  expect([oldest.slice(0, 10), filesOf().length]).toEqual(['2027-01-18', 30]);
  rmSync(folder, { recursive: true });
});
