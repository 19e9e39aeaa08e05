import { manifest, prefabs, tables } from 'virtual:assets';
import type { AssetSource } from '../assets';
import { download } from './download';

const url = (file: string) => new URL(`assets/${file}`, document.baseURI).href;

/** The assets as they were published with the page. */
export const webAssets: AssetSource = {
  manifest,
  async loadJson({ file }) {
    if (file in tables) return tables[file];
    return JSON.parse(new TextDecoder().decode(await download(url(file))));
  },
  async loadModule(name) {
    const load = prefabs[name];
    if (!load) throw new Error(`There is no prefab "${name}"`);
    return load();
  },
  url: ({ file }) => url(file),
};
