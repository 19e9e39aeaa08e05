import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { type GameNode, type Point, registerComponent } from '@/engine';
import { kindOfItem } from '../../state/PlayerInfoItem';
import { isReadAcross } from './faceTheSeat';

const SHOW_SECONDS = 3;

/** Where the pointer of the balloon is. */
const Pointer = { left: 0, bottom: 1, right: 2, top: 3 } as const;

/** Items so far to the side have their balloon beside them. */
const EDGE = 200;
/** From an item's middle to that of its balloon. */
const OUT = { x: 186, y: 150 };

/** Explains an item on the board for a few seconds. */
export class ShowDetailProps extends UIBaseWindow {
  /** By the side of their pointer. */
  balloons!: GameNode[];
  /** By kind. */
  texts!: GameNode[];
  closeBtn!: GameNode;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.closeBtn.on('touchend', this.closeWindow, this);
  }

  override onDisable(): void {
    this.unschedule(this.closeWindow);
  }

  override ShowWindow([middle, itemId]: readonly [middle: Point, itemId: number]): void {
    super.ShowWindow();
    this.scheduleOnce(this.closeWindow, SHOW_SECONDS);
    const { x, y, pointer } = placeBeside(this.node.parent?.toLocal(middle.x, middle.y) ?? middle);
    const isAcross = isReadAcross();
    this.node.rotation = isAcross ? 180 : 0;
    this.node.setPosition(x, y);
    const side = isAcross ? (pointer + 2) % this.balloons.length : pointer;
    for (const [index, balloon] of this.balloons.entries()) balloon.active = index === side;
    for (const [index, text] of this.texts.entries()) text.active = index === kindOfItem(itemId) - 1;
  }

  readonly closeWindow = (): void => {
    this.close();
  };
}

/** Where the balloon stands, and the side of its pointer: towards the middle of the window. */
function placeBeside({ x, y }: Point): Point & { pointer: number } {
  if (x < -EDGE) return { x: x + OUT.x, y, pointer: Pointer.left };
  if (x > EDGE) return { x: x - OUT.x, y, pointer: Pointer.right };
  if (y > 0) return { x, y: y - OUT.y, pointer: Pointer.top };
  return { x, y: y + OUT.y, pointer: Pointer.bottom };
}

registerComponent('ShowDetailProps', ShowDetailProps);
