import { Component, Label } from '@/engine';

/** Between the picture and the text. */
const GAP = 8;

/** Keeps a button's picture, the child after its label, close to the text, and both together in the middle. */
export class BesideText extends Component {
  /** Name of the label's node. */
  label = 'Label';

  override onLoad(): void {
    this.place();
  }

  /** Texts change with the language, prices with the goods. */
  override update(): void {
    this.place();
  }

  private place(): void {
    const label = this.node.getChildByName(this.label);
    const text = label?.getComponent(Label);
    if (!label || !text) return;
    const picture = this.node.children[this.node.children.indexOf(label) + 1];
    const room = picture?.active ? picture.width + GAP : 0;
    label.x = room / 2;
    if (picture) picture.x = -(text.textWidth + GAP) / 2;
  }
}
