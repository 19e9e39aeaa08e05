import { expect, test } from 'vitest';
import { BoundComponent, type ComponentClass, type Prefab, resources } from '@/engine';
import { nodeAssets } from '@/engine/node/assets';
import { eachPart, isPrefab } from '@/engine/prefab';
import '@/models';

/** What a component expects of its prefab: a node for each field that has no value yet, and for each touch it handles. */
function expected(kind: ComponentClass): { nodes: string[]; touched: string[] } {
  const part = new kind();
  const methods = new Set<string>();
  for (let at = kind.prototype; at !== BoundComponent.prototype; at = Object.getPrototypeOf(at)) {
    for (const name of Object.getOwnPropertyNames(at)) methods.add(name);
  }
  const touched = [...methods].flatMap(
    (name) => /^_on(.+)Touch(?:Start|Move|End|Cancel)$/.exec(name)?.[1] ?? [],
  );
  const fields = Object.entries(part).filter(([name, value]) => name.startsWith('_') && value === undefined);
  return { nodes: fields.map(([name]) => name), touched };
}

function namesIn({ node, children }: Prefab): string[] {
  return [String(node.name ?? ''), ...children.flatMap(namesIn)];
}

/** What the components of a prefab miss in it. */
function missing(prefab: Prefab): string[] {
  const names = namesIn(prefab).filter((name) => name.startsWith('_'));
  const heard = names.map((name) => name.charAt(1).toUpperCase() + name.slice(2));
  const own = prefab.parts.flatMap(({ kind }) => {
    if (!(kind.prototype instanceof BoundComponent)) return [];
    const { nodes, touched } = expected(kind);
    return [
      ...nodes.filter((name) => !names.includes(name)).map((name) => `${kind.name}.${name}`),
      ...touched.filter((name) => !heard.includes(name)).map((name) => `${kind.name}: a node for ${name}`),
    ];
  });
  return [...own, ...prefab.children.flatMap(missing)];
}

test('every prefab holds the nodes that its components know by name', async () => {
  const { manifest, loadModule } = nodeAssets();
  for (const path of Object.keys(manifest.prefab)) {
    const { default: prefab } = await loadModule(path);
    expect(missing(prefab as Prefab), path).toEqual([]);
  }
}, 120_000);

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
}, 120_000);
