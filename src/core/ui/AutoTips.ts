import { assign } from '@/base/assign';
import {
  Component,
  type GameNode,
  type Label,
  Layout,
  type Point,
  registerComponent,
  Sprite,
  type SpriteFrame,
} from '@/engine';
import { UIManager } from './UIManager';

export interface AutoTipsOptions {
  /** 0 shows the text, 1 the picture, 2 both. */
  type?: 0 | 1 | 2;
  parent?: GameNode;
  text?: string;
  /** Degrees; 180 turns the text for a player across the table. */
  textRoa?: number;
  pic?: SpriteFrame | null;
  picX?: number;
  /** Where the arrow points, in the parent. */
  pos?: Point;
  /** The body's width for a text that wraps. */
  width?: number;
  contentX?: number;
  /** Whether body and arrow are drawn behind text and picture. */
  isShowBG?: boolean;
  /** 0 makes the body as wide as the text needs, anything else wraps the text. */
  overflow?: number;
  /** 1: the bubble stands above the point; 0: below it. */
  arrowDire?: 0 | 1;
}

/** Room around text and picture, both sides together, in units. */
const WIDTH_MARGIN = 70;
const HEIGHT_MARGIN = 32;

/** A bubble that points at something of the match until its owner hides it. */
export class AutoTips extends Component {
  // The parts of the prefab
  content!: GameNode;
  text!: Label;
  picture!: Sprite;
  arrow!: GameNode;

  init(options: AutoTipsOptions): void {
    const { type = 0, parent, pos = { x: 0, y: 0 }, isShowBG = true, arrowDire = 1, contentX = 0 } = options;
    if (parent) this.node.parent = parent;
    this.node.position = pos;
    this.node.active = true;
    for (const node of [this.content, this.arrow]) {
      const sprite = node.getComponent(Sprite);
      if (sprite) sprite.enabled = isShowBG;
    }
    this.picture.spriteFrame = options.pic ?? null;
    this.picture.node.x = options.picX ?? 0;
    this.picture.node.active = type !== 0;
    this.text.node.active = type !== 1;
    this.text.node.rotation = options.textRoa ?? 0;
    this.setText(options);
    this.content.x = contentX;
    this.point(arrowDire === 1);
  }

  /** What opens over the match is not talked over. */
  override update(): void {
    this.node.opacity = UIManager.getInstance().isCovered(this.node) ? 0 : 255;
  }

  private setText({ type = 0, text = '', width = 0, overflow = 0 }: AutoTipsOptions): void {
    const label = this.text;
    const picture = this.picture.node;
    label.overflow = overflow === 0 ? 'grow' : 'wrap';
    if (overflow !== 0) label.node.width = width - WIDTH_MARGIN;
    label.text = text;
    const needed = { width: 0, height: 0 };
    if (type !== 1) assign(needed, { width: label.textWidth, height: label.textHeight });
    if (type !== 0) {
      needed.width = Math.max(needed.width, picture.width);
      needed.height = Math.max(needed.height, picture.height);
    }
    this.content.setSize(overflow === 0 ? needed.width + WIDTH_MARGIN : width, needed.height + HEIGHT_MARGIN);
  }

  /** Puts the arrow below the body, or above it. */
  private point(down: boolean): void {
    this.arrow.rotation = down ? 0 : 180;
    this.node.anchorY = down ? 0 : 1;
    const layout = this.getComponent(Layout);
    if (!layout) return;
    layout.reversed = !down;
    layout.updateLayout();
  }
}

registerComponent('AutoTips', AutoTips);
