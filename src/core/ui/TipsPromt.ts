import { boxOf, Component, type GameNode, type Label, Layout, registerComponent } from '@/engine';
import { TimerManager } from '../util/TimerManager';
import { clearance } from './clearPlace';
import { moderator } from './moderator';

export interface TipsPromtOptions {
  /** The node that the bubble hangs from and points at; it is switched on. */
  parentNode?: GameNode;
  text?: string;
  contentWidth?: number;
  /** How far the body stands to the right of the arrow, if it covers nothing there that can be touched. */
  contentPosX?: number;
  /** Seconds that the bubble stays. */
  autoCloseTime?: number;
  /** The bubble hangs below what it points at, if there is room. */
  arrowUp?: boolean;
  zIndex?: number;
  /** What the bubble is about, where that is not the node that it hangs from. */
  about?: GameNode;
  /** What its owner hides as long as there is a bubble. */
  yielding?: GameNode;
  /** The bubble goes as soon as this is no longer so. */
  isDue?: () => boolean;
}

/** Seconds until a bubble shows: windows that open meanwhile have found their place by then. */
const SHOW_DELAY = 0.2;
/** Of the body, in units; and how much wider it may be where a high one finds no place. */
const WIDTH = 218;
const WIDER = 1.6;
/** Room at the sides of the text, in units. */
const TEXT_MARGIN = 36;
/** From the tip of the arrow to the body, and least room between the arrow and the body's end. */
const ARROW = 30;
const CORNER = 44;

/** A speech bubble that points at a node for a few seconds and then removes itself. */
export class TipsPromt extends Component {
  // The parts of the prefab
  text!: Label;
  content!: GameNode;
  arrow!: GameNode;

  private options: TipsPromtOptions = {};
  private showTimer = -1;
  private closeTimer = -1;

  /** False when there is no place for it. */
  init(options: TipsPromtOptions): boolean {
    this.options = options;
    const { parentNode, text = '', contentWidth = WIDTH, zIndex = 10 } = options;
    this.node.active = false;
    this.node.zIndex = zIndex;
    this.text.text = text;
    this.setWidth(contentWidth);
    if (parentNode) {
      parentNode.addChild(this.node);
      if (!this.findPlace(parentNode)) return false;
    }
    TimerManager.removeTimeCallBack(this.showTimer);
    this.showTimer = TimerManager.addTimeCallBack(SHOW_DELAY, () => {
      this.node.active = true;
      TimerManager.removeTimeCallBack(this.closeTimer);
      this.closeTimer = TimerManager.addTimeCallBack(options.autoCloseTime ?? 5, () => this.closeTips());
    });
    return true;
  }

  /** Stands beside its node as it was asked to, or else where it covers nothing that can be touched. */
  private findPlace(parent: GameNode): boolean {
    const { contentWidth = WIDTH, contentPosX = 0, arrowUp = false, yielding } = this.options;
    const isClear = clearance(yielding);
    const edge = parent.height / 2 + ARROW;
    for (const width of [contentWidth, WIDER * contentWidth]) {
      const height = this.setWidth(width);
      const most = width / 2 - CORNER;
      for (const isBelow of [arrowUp, !arrowUp]) {
        for (const x of [contentPosX, 0, most / 2, -most / 2, most, -most]) {
          const bottom = isBelow ? -edge - height : edge;
          if (!isClear(boxOf(parent, x - width / 2, bottom, { width, height }))) continue;
          this.stand(parent, x, isBelow);
          return true;
        }
      }
    }
    // In a column of buttons there is room only at their sides.
    const height = this.setWidth(contentWidth);
    const beside = parent.width / 2 + ARROW + contentWidth / 2;
    for (const x of [-beside, beside]) {
      const place = boxOf(parent, x - contentWidth / 2, -height / 2, { width: contentWidth, height });
      if (!isClear(place)) continue;
      this.standBeside(parent, x);
      return true;
    }
    return false;
  }

  /** Gives the height that the text needs then. */
  private setWidth(width: number): number {
    this.content.width = width;
    // It fits itself only when it is seen.
    this.text.node.width = width - TEXT_MARGIN;
    this.text.node.height = this.text.textHeight;
    this.content.getComponent(Layout)?.updateLayout();
    return this.content.height;
  }

  private stand(parent: GameNode, x: number, isBelow: boolean): void {
    this.node.y = ((isBelow ? -1 : 1) * parent.height) / 2;
    this.node.scaleY = isBelow ? -1 : 1;
    this.text.node.scaleY = this.node.scaleY;
    this.content.x = x;
  }

  private standBeside(parent: GameNode, x: number): void {
    const side = Math.sign(x);
    this.arrow.rotation = 90 * side;
    this.arrow.setPosition(side * (parent.width / 2 + this.arrow.y), 0);
    this.content.setPosition(x, -this.content.height / 2);
  }

  override update(): void {
    const { parentNode, about = parentNode, isDue } = this.options;
    if (!about || !moderator.mayPoint(this.options, about) || isDue?.() === false) this.closeTips();
  }

  closeTips(): void {
    this.node.destroy();
  }

  override onDestroy(): void {
    moderator.letGo(this.options);
    TimerManager.removeTimeCallBack(this.showTimer);
    TimerManager.removeTimeCallBack(this.closeTimer);
  }
}

registerComponent('TipsPromt', TipsPromt);
