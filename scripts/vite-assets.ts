import { readFileSync } from 'node:fs';
import path from 'node:path';
import type { Plugin } from 'vite';
import type { AssetFile } from '../src/engine/assets';
import { readManifest } from '../src/engine/node/manifest.ts';

const MODULE = 'virtual:assets';
const RESOLVED = `\0${MODULE}`;
const FIRST = 'virtual:first-files';
/** What the first scene shows. */
const FIRST_FILES = [
  'image/common.first.webp',
  'font/baloo-2-latin-600.woff2',
  'font/baloo-2-latin-800.woff2',
  'image/lobby.first.webp',
];

/** Nobody plays before he has these: they come with the first script, all others when they are needed. */
export const FIRST_PREFABS = [
  'scenes/Launch',
  'scenes/LoginApp',
  'scenes/FbLaunch',
  'scenes/SelectGame',
  'prefabs/MainSelectPanel1',
  'prefabs/EntranceGame/InentPower',
  'prefabs/EntranceGame/InentClasslc',
  'prefabs/EntranceGame/InentMiniMap',
  'prefabs/EntranceGame/InentFriends',
  'prefabs/EntranceGame/InentOffline',
  'prefabs/EntranceGame/HotTagItem',
  'prefabs/EntranceGame/NewTagItem',
  'prefabs/Tips',
  'prefabs/Loading',
];

/** Small tables that the start reads: each request for its own would take longer than its bytes. */
const FIRST_TABLES = [
  'config/TarvoCommonCfg',
  'config/EntryCfg',
  'config/BubbleConfig',
  'config/LocalPushCfg',
  'config/PlayerScoreCfg',
  'config/RoomCfg_1.6.7',
  'config/OfflineProbability',
  'config/GoodsCfg',
  'config/ShopCfg',
  'config/StateConfig',
  'config/TARVOActivityInletConfig',
  'config/AdCfg',
  'text/Extra',
  'text/English',
];

/** Where a file is published: in the built game under a name that changes with its content. */
const publishedAt = ({ file, hash }: AssetFile, isBuilt: boolean) =>
  isBuilt ? file.replace(/\.\w+$/, `-${hash}$&`) : file;

/** Names what the first scene shows, for the page's first script. */
export function firstFiles(): Plugin {
  let folder = '';
  let building = false;
  return {
    name: 'first-files',
    configResolved(config) {
      folder = path.join(config.root, 'assets');
      building = config.command === 'build';
    },
    resolveId: (id) => (id === FIRST ? `\0${FIRST}` : undefined),
    load(id) {
      if (id !== `\0${FIRST}`) return;
      const { atlas, font } = readManifest(folder);
      const pictures = Object.values(atlas).flatMap((sheets) => sheets.map(({ picture }) => picture));
      const files = [...pictures, ...Object.values(font)].filter(({ file }) => FIRST_FILES.includes(file));
      const list = JSON.stringify(files, (_key, value) =>
        value?.hash ? { ...value, file: publishedAt(value, building), hash: undefined } : value,
      );
      return `export const firstFiles = ${list};`;
    },
  };
}

/**
 * Gives the page the manifest of its assets, and publishes them under names that change with their content.
 * In the page itself `data-src="image/logo"` becomes the address of that picture.
 */
export function gameAssets(): Plugin {
  let folder = '';
  let building = false;
  const published = (file: AssetFile) => publishedAt(file, building);
  return {
    name: 'game-assets',
    configResolved(config) {
      folder = path.join(config.root, 'assets');
      building = config.command === 'build';
    },
    resolveId: (id) => (id === MODULE ? RESOLVED : undefined),
    load(id) {
      if (id !== RESOLVED) return;
      const publish = ({ hash, ...asset }: AssetFile) => {
        const file = published({ hash, ...asset });
        this.emitFile({
          type: 'asset',
          fileName: `assets/${file}`,
          source: readFileSync(path.join(folder, asset.file)),
        });
        return { ...asset, file };
      };
      const manifest = readManifest(folder);
      // Whoever asks for a prefab needs only its name.
      const listed = JSON.stringify({ ...manifest, prefab: undefined }, (_key, value) =>
        building && value?.hash ? publish(value) : value,
      );
      const first = FIRST_PREFABS.map(
        (name, i) => `import * as first${i} from ${JSON.stringify(`/assets/${manifest.prefab[name]}`)};`,
      );
      const prefabs = Object.entries(manifest.prefab).map(([name, file]) => {
        const place = FIRST_PREFABS.indexOf(name);
        const module = place < 0 ? `import(${JSON.stringify(`/assets/${file}`)})` : `first${place}`;
        return `${JSON.stringify(name)}: async () => ${module}`;
      });
      const tables = FIRST_TABLES.map((name) => {
        const file = manifest.json[name];
        if (!file) throw new Error(`There is no table "${name}"`);
        return `${JSON.stringify(published(file))}: ${readFileSync(path.join(folder, file.file), 'utf8')}`;
      });
      return [
        ...first,
        `export const tables = {\n${tables.join(',\n')}\n};`,
        `export const prefabs = {\n${prefabs.join(',\n')}\n};`,
        `export const manifest = { ...${listed}, prefab: prefabs };`,
      ].join('\n');
    },
    transformIndexHtml: {
      order: 'post', // Vite would look for the pictures elsewhere
      handler(html) {
        const { picture } = readManifest(folder);
        return html.replace(/data-(src|srcset)="(.+?)"/g, (_, attribute, name) => {
          const file = picture[name];
          if (!file) throw new Error(`The page shows "${name}", which is no picture`);
          return `${attribute}="./assets/${published(file)}"`;
        });
      },
    },
    configureServer({ watcher, moduleGraph, reloadModule }) {
      watcher.on('all', (event, file) => {
        const module = moduleGraph.getModuleById(RESOLVED);
        const isPrefabEdit = event === 'change' && file.endsWith('.tsx'); // Vite updates modules itself
        if (module && file.startsWith(folder + path.sep) && !isPrefabEdit) reloadModule(module);
      });
    },
  };
}
