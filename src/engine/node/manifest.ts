import { createHash } from 'node:crypto';
import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { imageSize } from 'image-size';
import type { AssetFile, Manifest } from '../assets';
import type { AtlasData } from '../pictures';
import { oggSeconds } from './oggSeconds.ts';

/** Lists everything the game can load from `folder`. Throws on a file that it never could, naming it. */
export function readManifest(folder: string): Manifest {
  const manifest: Manifest = { json: {}, picture: {}, atlas: {}, sound: {}, font: {}, prefab: {} };
  const mp3s: Record<string, AssetFile> = {};
  const small: Record<string, AssetFile> = {};
  for (const file of listFiles(folder)) {
    try {
      const data = readFileSync(path.join(folder, file));
      const asset = {
        file,
        bytes: data.length,
        hash: createHash('sha256').update(data).digest('hex').slice(0, 8),
      };
      const extension = path.extname(file);
      const name = file.slice(0, -extension.length);
      switch (extension) {
        case '.json':
          JSON.parse(data.toString());
          add(manifest.json, name, asset);
          break;
        case '.webp':
        case '.png':
        case '.jpg': {
          const [, picture = name, scale] = /^(.+)@([\d.]+)x$/.exec(name) ?? [];
          const { width, height } = imageSize(data);
          if (scale === '1') add(small, picture, asset);
          else add(manifest.picture, picture, { ...asset, width, height, scale: Number(scale ?? 1) });
          break;
        }
        case '.ogg':
          add(manifest.sound, name, { seconds: oggSeconds(data), files: [asset] });
          break;
        case '.mp3':
          add(mp3s, name, asset);
          break;
        case '.woff2':
          add(manifest.font, name, asset);
          break;
        case '.tsx':
          add(manifest.prefab, name, file);
          break;
        default:
          throw new Error('the game loads no files of this kind');
      }
    } catch (error) {
      throw new Error(`assets/${file}: ${(error as Error).message}`);
    }
  }
  joinSmall(manifest, small);
  joinAtlases(manifest, folder);
  joinFallbacks(manifest, mp3s);
  return manifest;
}

/** All files below `folder`, with slashes and in a stable order. */
function listFiles(folder: string): string[] {
  return readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile() && !entry.name.startsWith('.'))
    .map((entry) => path.relative(folder, path.join(entry.parentPath, entry.name)).replaceAll('\\', '/'))
    .sort();
}

function add<T>(assets: Record<string, T>, name: string, asset: T): void {
  if (Object.hasOwn(assets, name)) throw new Error(`another file already has the path "${name}"`);
  assets[name] = asset;
}

/** "board@1x" is "board@2x" for screens that show no more than one pixel to the unit. */
function joinSmall({ picture: pictures }: Manifest, small: Record<string, AssetFile>): void {
  for (const [name, file] of Object.entries(small)) {
    const picture = pictures[name];
    if (!picture) throw new Error(`assets/${file.file}: there is no picture with more pixels`);
    picture.small = file;
  }
}

/** A picture and a JSON file of one name are a sheet: "image/common.windows" is one of the atlas "image/common". */
function joinAtlases({ json, picture: pictures, atlas }: Manifest, folder: string): void {
  for (const [name, { file }] of Object.entries(json)) {
    const page = pictures[name];
    if (!page) continue;
    const data = JSON.parse(readFileSync(path.join(folder, file), 'utf8')) as AtlasData;
    const { scale, size, frames, slices } = data;
    const picture = { file: page.file, bytes: page.bytes, hash: page.hash, small: page.small };
    const owner = name.replace(/\.\w+$/, '');
    atlas[owner] = [...(atlas[owner] ?? []), { picture, scale, size, frames, slices }];
    delete json[name];
    delete pictures[name];
  }
}

/** Browsers that cannot play a sound's .ogg take the .mp3 of the same name. */
function joinFallbacks({ sound }: Manifest, mp3s: Record<string, AssetFile>): void {
  for (const [name, mp3] of Object.entries(mp3s)) {
    const asset = sound[name];
    if (!asset) throw new Error(`assets/${mp3.file}: this sound has no .ogg`);
    asset.files.push(mp3);
  }
}
