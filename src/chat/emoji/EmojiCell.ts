import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { BoundComponent, type GameNode, type Touch } from '@/engine';
import type { BackpackItemInfo } from '@/shop/BackpackDataModel';
import { timeLeft } from '@/shop/timeLeft';

const HOLD_SECONDS = 0.5;
/** A finger that has slid further, in units, has chosen nothing. */
const SLIP = 30;

/** What becomes of the touches of a cell. */
export interface CellTouches {
  tapped(index: number): void;
  /** The player keeps his finger on an emoji to see it move, and lets it go. */
  held(index: number, cell: GameNode): void;
  released(): void;
}

/** An emoji to choose. */
export class EmojiCell extends BoundComponent {
  _Spr!: GameNode;
  _Time!: GameNode;
  _TimeLab!: GameNode;

  private index = 0;
  private item?: BackpackItemInfo;
  private touches?: CellTouches;
  private isHeld = false;

  override onLoad(): void {
    this.node.on('touchstart', () => this.scheduleOnce(this.hold, HOLD_SECONDS), this);
    this.node.on('touchmove', this.slip, this);
    this.node.on('touchcancel', () => this.release(), this);
    this.node.on('touchend', this.letGo, this);
  }

  /** Shows an emoji by its place in the set; `item` is what the player has for a time. */
  show(index: number, picture: string, touches: CellTouches, item?: BackpackItemInfo): void {
    this.index = index;
    this.touches = touches;
    this.item = item;
    setFrame(this._Spr, picture);
    this.updateTime();
  }

  updateTime(): void {
    this._Time.active = this.item !== undefined;
    if (this.item) setText(this._TimeLab, timeLeft(this.item.validTime));
  }

  private slip(touch: Touch): void {
    if (hasSlipped(touch)) this.release();
  }

  private letGo(touch: Touch): void {
    if (!this.release() && !hasSlipped(touch)) this.touches?.tapped(this.index);
  }

  private readonly hold = (): void => {
    this.isHeld = true;
    this.touches?.held(this.index, this.node);
  };

  /** Ends a touch; true when it was a long one. */
  private release(): boolean {
    const wasHeld = this.isHeld;
    this.unschedule(this.hold);
    this.isHeld = false;
    if (wasHeld) this.touches?.released();
    return wasHeld;
  }
}

const hasSlipped = ({ x, y, startX, startY }: Touch) => Math.hypot(x - startX, y - startY) > SLIP;
