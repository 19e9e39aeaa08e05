import type { AssetFile, Manifest, PictureFile, SheetAsset } from './assets';
import { environment } from './environment';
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
    for (const sheet of (this.manifest.atlas[path] ?? []).map(sheetShown)) {
      const [width, height] = sheet.size;
      atlas.add(this.coming(sheet.picture, width, height, sheet.scale), sheet);
    }
    this.atlases.set(path, atlas);
    return atlas;
  }

  private whole(path: string): SpriteFrame | null {
    const known = this.wholes.get(path);
    const picture = Object.hasOwn(this.manifest.picture, path) && this.manifest.picture[path];
    if (known || !picture) return known ?? null;
    const file = pictureShown(picture);
    const frame = wholeFrame(nameOf(path), this.coming(file, file.width, file.height, file.scale));
    this.wholes.set(path, frame);
    return frame;
  }

  private coming(file: AssetFile, width: number, height: number, scale: number): Picture {
    return { url: this.url(file), bytes: file.bytes, width, height, scale, isComing: true };
  }
}

/** The picture with as many pixels as the screen can show. */
function pictureShown(picture: PictureFile): PictureFile {
  const { small, width, height, scale } = picture;
  if (!small || environment.isSharp) return picture;
  return { ...small, width: width / scale, height: height / scale, scale: 1 };
}

/** The same for a sheet: all places on it are whole pixels in both. */
function sheetShown(sheet: SheetAsset): SheetAsset {
  const { picture, scale, size, frames, slices } = sheet;
  if (!picture.small || environment.isSharp) return sheet;
  const smaller = <Pixels extends number[]>(pixels: Pixels) => pixels.map((n) => n / scale) as Pixels;
  const places = Object.entries(frames).map(([name, place]) => [name, smaller(place)]);
  return {
    picture: picture.small,
    scale: 1,
    size: smaller(size),
    frames: Object.fromEntries(places),
    slices,
  };
}

/** The last part of a path. */
export const nameOf = (path: string): string => path.slice(path.lastIndexOf('/') + 1);
