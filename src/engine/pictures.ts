/** The borders that keep their size when a picture is stretched, in units: left, top, right, bottom. */
export type Slice = readonly [number, number, number, number];

/** One picture file. */
export interface Picture {
  url: string;
  /** Length of the file, where it is known. */
  bytes?: number;
  width: number;
  height: number;
  /** Pixels to a unit. */
  scale: number;
  /** True until the file has been loaded. */
  isComing?: boolean;
  /** One of very many from other sites, which are seen for a short time. */
  isPhoto?: boolean;
  /** The decoded file; absent when nothing is drawn. */
  image?: unknown;
}

/** What a sprite shows: a picture or a part of one. */
export interface SpriteFrame {
  name: string;
  picture: Picture;
  /** Left, top, width and height in pixels of the picture. */
  rect: readonly [number, number, number, number];
  /** In units. */
  width: number;
  height: number;
  slice?: Slice;
  /** What the renderer has made of this part. */
  texture?: unknown;
}

/** The JSON beside a picture of an atlas. */
export interface AtlasData {
  scale: number;
  size: [number, number];
  frames: Record<string, [number, number, number, number]>;
  slices?: Record<string, Slice>;
}

/** Many frames in few pictures. */
export class Atlas {
  readonly pictures: Picture[] = [];
  private readonly frames = new Map<string, SpriteFrame>();

  constructor(readonly name: string) {}

  /** Adds the frames of one picture. */
  add(picture: Picture, { frames, scale, slices }: AtlasData): void {
    this.pictures.push(picture);
    for (const [name, rect] of Object.entries(frames)) {
      const slice = slices?.[name];
      this.frames.set(name, { name, picture, rect, width: rect[2] / scale, height: rect[3] / scale, slice });
    }
  }

  getSpriteFrame(name: string): SpriteFrame | null {
    return this.frames.get(name) ?? null;
  }
}

/** The frame that shows a whole picture. */
export function wholeFrame(name: string, picture: Picture): SpriteFrame {
  return {
    name,
    picture,
    rect: [0, 0, picture.width, picture.height],
    width: picture.width / picture.scale,
    height: picture.height / picture.scale,
  };
}
