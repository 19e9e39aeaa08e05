import { type Box, boxOf, Component, Label, registerComponent } from '@/engine';

/** Marks what has to be seen, such as a name, a die or a token: no bubble stands over it. */
export class ToSee extends Component {
  /** What is seen of it; a text fills only a part of its node. */
  get box(): Box {
    const { node } = this;
    const label = this.getComponent(Label);
    if (!label) return boxOf(node);
    const { textWidth, alignPart } = label;
    const left = (node.width - textWidth) * alignPart - node.width * node.anchorX;
    return boxOf(node, left, undefined, { width: textWidth, height: node.height });
  }
}
registerComponent('ToSee', ToSee);
