import { Component, type GameNode } from '@/engine';

/** Less than this below the edge, in units, is no text. */
const SLIGHT = 24;

/** Shows a sign while what scrolls in its node goes on below the lower edge. */
export class MoreBelow extends Component {
  content!: GameNode;
  sign!: GameNode;

  override update(): void {
    const { node, content } = this;
    const below = -node.height * node.anchorY - (content.y - content.height * content.anchorY);
    this.sign.active = below > SLIGHT;
  }
}
