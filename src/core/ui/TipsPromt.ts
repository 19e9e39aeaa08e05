import { Component, type GameNode, type Label, registerComponent } from '@/engine';
import { TimerManager } from '../util/TimerManager';

export interface TipsPromtOptions {
  /** The node that the bubble hangs from and points at; it is switched on. */
  parentNode?: GameNode;
  text?: string;
  contentWidth?: number;
  /** How far the body stands to the right of the arrow. */
  contentPosX?: number;
  /** Seconds that the bubble stays. */
  autoCloseTime?: number;
  /** The bubble hangs below what it points at. */
  arrowUp?: boolean;
  zIndex?: number;
}

/** Seconds until a bubble shows: windows that open meanwhile have found their place by then. */
const SHOW_DELAY = 0.2;
/** Room at the sides of the text, in units. */
const TEXT_MARGIN = 36;

/** A speech bubble that points at a node for a few seconds and then removes itself. */
export class TipsPromt extends Component {
  // The parts of the prefab
  text!: Label;
  content!: GameNode;

  private showTimer = -1;
  private closeTimer = -1;

  init(options: TipsPromtOptions): void {
    const {
      parentNode,
      text = '',
      contentWidth = 218,
      contentPosX = 0,
      arrowUp = false,
      zIndex = 10,
    } = options;
    this.node.active = false;
    this.node.zIndex = zIndex;
    this.node.scaleY = arrowUp ? -1 : 1;
    this.text.node.scaleY = this.node.scaleY;
    if (parentNode) {
      parentNode.active = true;
      parentNode.addChild(this.node);
    }
    this.content.width = contentWidth;
    this.content.x = contentPosX;
    this.text.node.width = contentWidth - TEXT_MARGIN;
    this.text.text = text;
    TimerManager.removeTimeCallBack(this.showTimer);
    this.showTimer = TimerManager.addTimeCallBack(SHOW_DELAY, () => {
      this.node.active = true;
      TimerManager.removeTimeCallBack(this.closeTimer);
      this.closeTimer = TimerManager.addTimeCallBack(options.autoCloseTime ?? 5, () => this.closeTips());
    });
  }

  closeTips(): void {
    this.node.destroy();
  }

  override onDestroy(): void {
    TimerManager.removeTimeCallBack(this.showTimer);
    TimerManager.removeTimeCallBack(this.closeTimer);
  }
}

registerComponent('TipsPromt', TipsPromt);
