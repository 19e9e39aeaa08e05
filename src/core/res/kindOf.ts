import { type AssetKind, resources } from '@/engine';

/** What the resource at this path is; a picture when there is none, so that its load reports the error. */
export function kindOf(path: string): AssetKind {
  const { prefab, atlas, sound, json } = resources.manifest;
  if (Object.hasOwn(prefab, path)) return 'prefab';
  if (Object.hasOwn(atlas, path)) return 'atlas';
  if (Object.hasOwn(sound, path)) return 'sound';
  if (Object.hasOwn(json, path)) return 'json';
  return 'spriteFrame';
}
