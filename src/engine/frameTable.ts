import type { AssetFile, Manifest } from './assets';
import { Atlas, type Picture, type SpriteFrame, wholeFrame } from './pictures';

/** Every frame that the manifest names, whether or not its picture has been loaded. */
export class FrameTable {
  private readonly atlases = new Map<string, Atlas>();
  private readonly wholes = new Map<string, SpriteFrame>();

  constructor(
    private readonly manifest: Manifest,
    /** Gives the full address of a file. */
    private readonly url: (file: AssetFile) => string,
  ) {}

  /** The frame of a name such as "common/button_green" (atlas, frame) or "checkboard/small" (a path). */
  find(name: string): SpriteFrame | null {
    const slash = name.lastIndexOf('/');
    const atlas = this.atlas(`image/${name.slice(0, slash)}`);
    return atlas ? atlas.getSpriteFrame(name.slice(slash + 1)) : this.whole(name);
  }

  atlas(path: string): Atlas | null {
    const known = this.atlases.get(path);
    if (known || !Object.hasOwn(this.manifest.atlas, path)) return known ?? null;
    const atlas = new Atlas(nameOf(path));
    for (const sheet of this.manifest.atlas[path] ?? []) {
      const [width, height] = sheet.size;
      atlas.add(this.coming(sheet.picture, width, height, sheet.scale), sheet);
    }
    this.atlases.set(path, atlas);
    return atlas;
  }

  private whole(path: string): SpriteFrame | null {
    const known = this.wholes.get(path);
    const file = Object.hasOwn(this.manifest.picture, path) && this.manifest.picture[path];
    if (known || !file) return known ?? null;
    const frame = wholeFrame(nameOf(path), this.coming(file, file.width, file.height, file.scale));
    this.wholes.set(path, frame);
    return frame;
  }

  private coming(file: AssetFile, width: number, height: number, scale: number): Picture {
    return { url: this.url(file), bytes: file.bytes, width, height, scale, isComing: true };
  }
}

/** The last part of a path. */
export const nameOf = (path: string): string => path.slice(path.lastIndexOf('/') + 1);
