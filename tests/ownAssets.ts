import { type Prefab, resources } from '@/engine';
import { nodeAssets } from '@/engine/node/assets';

const part = (name: string, ...children: Prefab[]): Prefab => ({ node: { name }, parts: [], children });

/**
 * Adds a test's own prefabs to the game's assets, by path; one that is absent is faulty, a promise is slow. The scene "Empty" is
 * always there, for tests that bring everything they need.
 */
export function addAssets(prefabs: Record<string, Prefab | Promise<Prefab> | undefined> = {}): void {
  const source = nodeAssets();
  const own = { 'scenes/Empty': part('', part('Canvas')), ...prefabs };
  const listed = Object.fromEntries(Object.keys(own).map((path) => [path, path]));
  resources.open({
    ...source,
    manifest: { ...source.manifest, prefab: { ...source.manifest.prefab, ...listed } },
    loadModule: async (path) =>
      path in own ? { default: await own[path as keyof typeof own] } : source.loadModule(path),
  });
}
