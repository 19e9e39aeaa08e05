import { expect, test } from 'vitest';
import { resources } from '@/engine';
import { nodeAssets } from '@/engine/node/assets';
import { eachPart, isPrefab } from '@/engine/prefab';

test('every prefab loads, and every picture that it names exists', async () => {
  const assets = nodeAssets();
  const faults: string[] = [];
  resources.open(assets);
  for (const path of Object.keys(assets.manifest.prefab)) {
    const { default: prefab } = await assets.loadModule(path);
    if (!isPrefab(prefab)) {
      faults.push(`${path} exports no prefab`);
      continue;
    }
    const pictures = new Set<string>();
    eachPart(prefab, ({ fields }) => {
      for (const [name, value] of Object.entries(fields)) {
        if (/frame$/i.test(name) && typeof value === 'string' && value) pictures.add(value);
      }
    });
    for (const picture of pictures) {
      await resources.preloadFrame(picture).catch(() => {});
      if (!resources.findFrame(picture)) faults.push(`${path} names the unknown picture "${picture}"`);
    }
  }
  expect(faults).toEqual([]);
});
