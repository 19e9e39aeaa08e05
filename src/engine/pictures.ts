/** The borders that keep their size when a picture is stretched, in units: left, top, right, bottom. */
export type Slice = readonly [number, number, number, number];

/** One picture file. `image` is what the renderer has made of it; absent when nothing is drawn. */
export interface Picture {
  url: string;
  width: number;
  height: number;
  /** Pixels to a unit. */
  scale: number;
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

/** The JSON beside the picture of an atlas. */
export interface AtlasData {
  scale: number;
  size: [number, number];
  frames: Record<string, [number, number, number, number]>;
  slices?: Record<string, Slice>;
}

/** Many frames in one picture. */
export class Atlas {
  private readonly frames = new Map<string, SpriteFrame>();

  constructor(
    readonly name: string,
    readonly picture: Picture,
    data: AtlasData,
  ) {
    for (const [frame, rect] of Object.entries(data.frames)) {
      this.frames.set(frame, {
        name: frame,
        picture,
        rect,
        width: rect[2] / data.scale,
        height: rect[3] / data.scale,
        slice: data.slices?.[frame],
      });
    }
  }

  getSpriteFrame(name: string): SpriteFrame | null {
    return this.frames.get(name) ?? null;
  }

  get frameNames(): string[] {
    return [...this.frames.keys()];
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
