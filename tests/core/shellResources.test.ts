import { beforeEach, expect, test } from 'vitest';
import { ResourceLoader } from '@/core/res/ResourceLoader';
import { ResourceManager } from '@/core/res/ResourceManager';
import { safeLoadRes } from '@/core/res/SafeLoader';
import { TimerManager } from '@/core/util/TimerManager';
import { resources } from '@/engine';
import type { AssetSource } from '@/engine/assets';
import { wait } from '../harness';

const asked: string[] = [];
let failures: Record<string, number> = {};

/** Tables alone, each of which may fail some times before it comes. */
function tables(...names: string[]): AssetSource {
  const file = (name: string) => ({ file: name, bytes: 1, hash: '' });
  const json = Object.fromEntries(names.map((name) => [`config/${name}`, file(name)]));
  return {
    manifest: { json, picture: {}, atlas: {}, sound: {}, font: {}, prefab: {} },
    loadJson: async ({ file }) => {
      asked.push(file);
      if (failures[file]) {
        failures[file]--;
        throw new Error('lost');
      }
      return file;
    },
    loadModule: async () => ({ default: null }),
    url: ({ file }) => file,
  };
}

beforeEach(() => {
  asked.length = 0;
  failures = {};
});

/** A name that no other test has loaded: what is loaded stays. */
let count = 0;
const fresh = () => `Table${++count}`;

test('a loaded resource is answered within the call, a missing one with its error', async () => {
  const name = fresh();
  resources.open(tables(name));
  const answers: unknown[] = [];
  const load = (path: string) =>
    ResourceLoader.loadRes(path, 'json', null, (error, asset) => answers.push(error ? 'error' : asset));
  load(`config/${name}`);
  load('config/None');
  expect(answers).toEqual([]);
  await wait(0.1);
  load(`config/${name}`);
  expect(answers).toEqual([name, 'error', name]);
});

test('a load that must arrive is tried seven times, half a second apart', async () => {
  const [late, lost] = [fresh(), fresh()];
  resources.open(tables(late, lost));
  failures = { [late]: 6, [lost]: 99 };
  const answers: unknown[] = [];
  for (const name of [late, lost])
    safeLoadRes(`config/${name}`, (error, asset) => answers.push(error ? `no ${name}` : asset));
  const run = async (seconds: number) => {
    for (let gone = 0; gone < seconds; gone += 0.1) {
      await wait(0.1);
      TimerManager.update();
    }
  };
  await run(2.5);
  expect(answers).toEqual([]);
  await run(3);
  expect(answers).toEqual([late, `no ${lost}`]);
  expect(asked.length).toBe(14);
});

test('lists load from their end, one after the other, and each finishes once', async () => {
  const [a, b, c, d] = [fresh(), fresh(), fresh(), fresh()] as [string, string, string, string];
  resources.open(tables(a, b, c, d));
  failures = { [b]: 1 };
  const manager = ResourceManager.getInstance();
  const done: string[] = [];
  const start = (names: string[], label: string, then?: () => void) => {
    const finished = () => {
      done.push(label);
      then?.();
    };
    manager.setLoadPrefabNames(
      names.map((name) => `config/${name}`),
      finished,
      'json',
    );
    manager.loadPrefab();
  };
  start([], 'empty');
  expect(done).toEqual(['empty']);
  start([a, b, c], 'first', () => start([d, a], 'third'));
  start([d], 'second');
  await wait(0.5);
  expect(asked).toEqual([c, b, a, d]);
  expect(done).toEqual(['empty', 'first', 'second', 'third']);
  expect([manager.getPrefab(a), manager.getPrefab(b)]).toEqual([a, null]);
});
