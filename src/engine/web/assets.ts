import { manifest, prefabs } from 'virtual:assets';
import type { AssetSource } from '../assets';

const url = (file: string) => new URL(`assets/${file}`, document.baseURI).href;

/** The assets as they were published with the page. */
export const webAssets: AssetSource = {
  manifest,
  async loadJson({ file }) {
    const answer = await fetch(url(file));
    if (!answer.ok) throw new Error(`assets/${file}: the server answers ${answer.status}`);
    return answer.json();
  },
  async loadModule(name) {
    const load = prefabs[name];
    if (!load) throw new Error(`There is no prefab "${name}"`);
    return load();
  },
  url: ({ file }) => url(file),
};
