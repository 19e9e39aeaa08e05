import { Button, Component, Label } from '@/engine';

/** A button's text goes with its picture: lower while it is pressed, with a grey outline while it is disabled. */
export class ButtonLabel extends Component {
  /** Name of the child that is the text. */
  label = 'Label';

  private static readonly DEPTH = 6;
  private ground: Label['ground'];

  override onLoad(): void {
    this.node.on('pressed', (pressed: boolean) => {
      const label = this.node.getChildByName(this.label);
      if (label) label.y += pressed ? -ButtonLabel.DEPTH : ButtonLabel.DEPTH;
    });
    this.ground = this.text?.ground;
    this.node.on('interactable', this.outline, this);
    this.outline(this.getComponent(Button)?.interactable ?? true);
  }

  private get text(): Label | null | undefined {
    return this.node.getChildByName(this.label)?.getComponent(Label);
  }

  private outline(usable: boolean): void {
    if (this.text) this.text.ground = usable ? this.ground : 'grey';
  }
}
