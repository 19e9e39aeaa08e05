import { Component, type GameNode } from '@/engine';

/** Keeps its node as high as a node below it, with room around, whatever that one shows. */
export class FitHeight extends Component {
  content: GameNode | null = null;
  /** Room above and below the content together, in units. */
  margin = 0;
  /** Least and greatest height of the node. */
  least = 0;
  most = Number.POSITIVE_INFINITY;

  override onLoad(): void {
    this.content?.on('size', this.fit, this);
    this.fit();
  }

  private fit(): void {
    if (!this.content) return;
    this.node.height = Math.min(this.most, Math.max(this.least, this.content.height + this.margin));
  }
}
