import { Component, type GameNode } from '@/engine';

/** Keeps its node as high as a node below it, with room around, whatever that one shows. */
export class FitHeight extends Component {
  content: GameNode | null = null;
  /** Room above and below the content together, in units. */
  margin = 0;
  /** Least height of the node. */
  least = 0;

  override onLoad(): void {
    this.content?.on('size', this.fit, this);
    this.fit();
  }

  private fit(): void {
    if (this.content) this.node.height = Math.max(this.least, this.content.height + this.margin);
  }
}
