import { cpSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import { expect, test } from 'vitest';
import { nodeAssets } from '@/engine/node/assets';
import { readManifest } from '@/engine/node/manifest';

const sample = fileURLToPath(new URL('./sample', import.meta.url));

test('the manifest names every asset by kind and path', () => {
  const { json, picture, atlas, sound, prefab } = readManifest(sample);
  expect(json).toMatchObject({ 'config/Rooms': { file: 'config/Rooms.json', bytes: 15 } });
  expect(picture).toMatchObject({
    'board/small': { file: 'board/small@2x.webp', width: 6, height: 4, scale: 2 },
  });
  expect(atlas).toMatchObject({
    'board/signs': [
      { picture: { file: 'board/signs.dark.webp' }, frames: { moon: [0, 0, 8, 8] } },
      { picture: { file: 'board/signs.webp' }, frames: { star: [0, 0, 8, 8] } },
    ],
  });
  expect(sound).toMatchObject({
    'sound/hit': { seconds: 0.25, files: [{ file: 'sound/hit.ogg' }, { file: 'sound/hit.mp3' }] },
  });
  expect(prefab).toEqual({ 'prefabs/Greeting': 'prefabs/Greeting.tsx' });
});

test('the assets are read from their folder', async () => {
  const assets = nodeAssets(sample);
  const rooms = assets.manifest.json['config/Rooms'];
  expect(rooms && (await assets.loadJson(rooms))).toEqual({ rooms: 3 });
  expect((await assets.loadModule('prefabs/Greeting')).default).toHaveProperty('node.name', 'Greeting');
  await expect(assets.loadModule('../Greeting')).rejects.toThrow('no prefab "../Greeting"');
});

test.each([
  ['board/small@3x.webp', 'another file already has the path "board/small"'],
  ['board/alone@1x.webp', 'there is no picture with more pixels'],
  ['config/Rooms.v2.json', 'JSON'],
  ['sound/alone.mp3', 'this sound has no .ogg'],
  ['sound/miss.ogg', 'no Ogg file'],
  ['board/small.psd', 'the game loads no files of this kind'],
])('a file that could never be loaded is named: %s', (file, fault) => {
  const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-'));
  try {
    cpSync(sample, folder, { recursive: true });
    cpSync(path.join(sample, 'board/small@2x.webp'), path.join(folder, file));
    const read = () => readManifest(folder);
    expect(read).toThrow(`assets/${file}: `);
    expect(read).toThrow(fault);
  } finally {
    rmSync(folder, { recursive: true });
  }
});
