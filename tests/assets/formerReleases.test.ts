import { mkdirSync, mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, expect, test, vi } from 'vitest';
import { keepFormer } from '../../scripts/vite-former';

afterEach(() => void vi.useRealTimers());

test('the files of a release stay for two weeks after it was replaced, however old it was then', () => {
  const dir = mkdtempSync(path.join(tmpdir(), 'tarvo-releases-'));
  const code = path.join(dir, 'code');
  mkdirSync(code);
  const { writeBundle } = keepFormer() as { writeBundle(options: object, bundle: object): void };
  const release = (day: number, ...files: string[]) => {
    vi.useFakeTimers({ now: Date.UTC(2027, 0, day) });
    for (const file of files) writeFileSync(path.join(code, file), '');
    writeBundle({ dir }, Object.fromEntries(files.map((file) => [`code/${file}`, {}])));
    return readdirSync(code).sort();
  };
  release(1, 'lobby-1.js', 'shop-1.js');
  release(31, 'lobby-2.js', 'shop-1.js');
  expect(release(44, 'lobby-3.js', 'shop-3.js')).toEqual([
    'lobby-1.js',
    'lobby-2.js',
    'lobby-3.js',
    'shop-1.js',
    'shop-3.js',
  ]);
  expect(release(46, 'lobby-3.js', 'shop-3.js')).toEqual([
    'lobby-2.js',
    'lobby-3.js',
    'shop-1.js',
    'shop-3.js',
  ]);
  rmSync(dir, { recursive: true });
});
