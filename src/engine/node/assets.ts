import { readFileSync } from 'node:fs';
import path from 'node:path';
import { fileURLToPath, pathToFileURL } from 'node:url';
import type { AssetSource } from '../assets';
import { readManifest } from './manifest';

const GAME_ASSETS = fileURLToPath(new URL('../../../assets', import.meta.url));

/** The assets read from their folder, for tests and simulations in Node.js. */
export function nodeAssets(folder = GAME_ASSETS): AssetSource {
  const manifest = readManifest(folder);
  const url = (file: string) => pathToFileURL(path.join(folder, file)).href;
  return {
    manifest,
    loadJson: async ({ file }) => JSON.parse(readFileSync(path.join(folder, file), 'utf8')),
    async loadModule(name) {
      const file = manifest.prefab[name];
      if (!file) throw new Error(`There is no prefab "${name}"`);
      return import(/* @vite-ignore */ url(file));
    },
    url: ({ file }) => url(file),
  };
}
