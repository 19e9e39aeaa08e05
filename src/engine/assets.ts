import type { AtlasData } from './pictures';

/** A file below `assets/`. */
export interface AssetFile {
  /** Its address below the assets folder; in the built page it carries the hash. */
  file: string;
  bytes: number;
  /** Changes with the content. */
  hash: string;
}

export interface PicturePage extends AssetFile {
  /** The same picture with one pixel to the unit, for screens that show no more. */
  small?: AssetFile;
}

export interface PictureFile extends PicturePage {
  /** In pixels; divided by `scale` in units of the design. */
  width: number;
  height: number;
  /** Pixels to a unit: 2 for a file named "…@2x". */
  scale: number;
}

export interface SoundAsset {
  seconds: number;
  /** The same sound in several formats, the best first. */
  files: AssetFile[];
}

/** One picture of an atlas, and what lies on it. */
export interface SheetAsset extends AtlasData {
  picture: PicturePage;
}

/** Everything the game can load, by kind and path: an atlas "image/common", the JSON "config/ShopCfg". */
export interface Manifest {
  json: Record<string, AssetFile>;
  picture: Record<string, PictureFile>;
  /** Each atlas has one or several sheets, so that what is seen first need not wait for the rest. */
  atlas: Record<string, SheetAsset[]>;
  sound: Record<string, SoundAsset>;
  font: Record<string, AssetFile>;
  /** The source file of each prefab. */
  prefab: Record<string, string>;
}

/** Where the resources come from: the page's server, or the folder itself in Node.js. */
export interface AssetSource {
  manifest: Manifest;
  /** Reads the JSON of one of the manifest's files. */
  loadJson(file: AssetFile): Promise<unknown>;
  /** Loads the module of the prefab with this path. */
  loadModule(path: string): Promise<{ default: unknown }>;
  /** The full address of one of the manifest's files. */
  url(file: AssetFile): string;
}
