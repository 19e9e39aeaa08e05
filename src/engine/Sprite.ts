import { reportError } from '@/base/attempt';
import { Look, watchFields } from './Look';
import type { SpriteFrame } from './pictures';
import { resources } from './resources';

/** How a sprite that is filled only in part grows. */
export type Fill = 'ring' | 'bar';

/**
 * Shows a picture in the node's box. A picture with borders is stretched between them. The node takes the
 * picture's size as long as nobody has given it another.
 */
export class Sprite extends Look {
  /** Multiplies the picture's colours: 0xrrggbb. */
  declare tint: number;
  declare grey: boolean;
  /** Set, the sprite shows only the part `fillRange` of itself: clockwise from the top, or from the left. */
  declare fill: Fill | null;
  /** 0 to 1; what lies outside is drawn as the nearer end. */
  declare fillRange: number;

  private shown: SpriteFrame | null = null;
  private autoWidth = 0;
  private autoHeight = 0;

  /** The picture by name: atlas and frame, or a path. One that has not been loaded is shown when it comes. */
  get frame(): string {
    return this.shown?.name ?? '';
  }
  set frame(name: string) {
    const found = name ? resources.findFrame(name) : null;
    if (name && !found) reportError(new Error(`Sprite "${this.node?.name}": there is no picture "${name}"`));
    this.spriteFrame = found;
  }

  get spriteFrame(): SpriteFrame | null {
    return this.shown;
  }
  set spriteFrame(frame: SpriteFrame | null) {
    if (frame === this.shown) return;
    this.shown = frame;
    if (frame) this.takeSize(frame);
    if (frame?.picture.isComing) {
      resources.loadPicture(frame.picture).then(() => this.changed(), reportError);
    }
    this.changed();
  }

  private takeSize(frame: SpriteFrame): void {
    const node = this.node;
    const free = node.width === this.autoWidth && node.height === this.autoHeight;
    this.autoWidth = frame.width;
    this.autoHeight = frame.height;
    if (free) node.setSize(frame.width, frame.height);
  }
}

watchFields(Sprite, { tint: 0xffffff, grey: false, fill: null, fillRange: 1 });
