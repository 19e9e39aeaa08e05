import 'fake-indexeddb/auto';
import { beforeEach, describe, expect, it } from 'vitest';
import { memoryStore } from '@/base/storage';
import { platform } from '@/mirvo/platform';
import type { NativeFiles } from '@/mirvo/storage/hosts';
import type { QvFileSystem } from '@/mirvo/storage/QvFileSystem';
import { QvIndexedDBFileSystem } from '@/mirvo/storage/QvIndexedDBFileSystem';
import { QvLocalStorageFileSystem } from '@/mirvo/storage/QvLocalStorageFileSystem';
import { QvNativeFileSystem } from '@/mirvo/storage/QvNativeFileSystem';

function nativeFiles(): NativeFiles {
  const texts = new Map<string, string>();
  return {
    getWritablePath: () => '/data/app/',
    readFile: (path) => texts.get(path) ?? null,
    writeFile: (path, text) => !!texts.set(path, text),
    removeFile: (path) => texts.delete(path),
    createDirectory: () => true,
  };
}

beforeEach(() => {
  platform.now = () => 1_710_493_503_000;
  platform.storage = memoryStore();
});

describe.each<[string, () => QvFileSystem]>([
  ['the local store', () => new QvLocalStorageFileSystem()],
  ['the database', () => new QvIndexedDBFileSystem()],
  ['the application', () => new QvNativeFileSystem(nativeFiles())],
])('files in %s', (_store, make) => {
  it('keeps, lists, measures and removes them', async () => {
    const files = make();
    const root = `${files.getWritablePath()}/L`;
    await expect(files.access(root)).rejects.toThrow();
    await files.mkdir(root);
    await files.access(root);
    await files.appendFileAsync(`${root}/b.log`, 'one');
    await files.appendFileAsync(`${root}/b.log`, 'two');
    await files.writeFileAsync(`${root}/a.log`, '1');
    await files.writeFileAsync(`${root}X/c.log`, 'of a neighbour');
    expect(await files.readdir(root)).toEqual(['a.log', 'b.log']);
    expect(await files.readFileAsync(`${root}/b.log`)).toBe('onetwo');
    expect(await files.statSize(root, true)).toBe(7);
    expect(await files.statSize(`${root}/b.log`, false)).toBe(6);
    await files.unlink(`${root}/b.log`);
    expect(await files.readdir(root)).toEqual(['a.log']);
    await expect(files.readFileAsync(`${root}/b.log`)).rejects.toThrow();
  });

  it('goes on in a new log file when one is full, never in one that exists', async () => {
    const files = make();
    const text = 'a'.repeat(524_288) + 'b'.repeat(524_288) + 'c'.repeat(100);
    expect(await files.appendLogFile('/R/15_1710493503.log', text)).toBe('_1710493505');
    expect(await files.appendLogFile('/R/15_1710493505.log', 'd')).toBe('_1710493505');
    const names = await files.readdir('/R');
    const texts = await Promise.all(names.map((name) => files.readFileAsync(`/R/${name}`)));
    expect(names).toHaveLength(3);
    expect(texts.join('')).toBe(`${text}d`);
  });
});
