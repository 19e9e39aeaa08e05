import { Component, Label, RichText } from '@/engine';
import { textOf, watchTexts } from './texts';

/** Shows the text of a key on the label of its node, in the player's language. */
export class LocalizedLabel extends Component {
  private key = '';
  private label: Label | null = null;
  private unwatch = () => {};

  /** The text's key, such as "label_text.Button_Common_Start". */
  get dataID(): string {
    return this.key;
  }
  set dataID(key: string) {
    if (key === this.key) return;
    this.key = key;
    this.updateLabel();
  }

  override onLoad(): void {
    // Windows that are hidden when the language changes have to follow it too.
    this.unwatch = watchTexts(() => this.updateLabel());
    this.fetchRender();
  }

  override onDestroy(): void {
    this.unwatch();
  }

  /** Finds the label to fill: the plain one where the node has both kinds. */
  fetchRender(): void {
    const labels = this.node.components.filter((part) => part instanceof Label);
    this.label = labels.find((label) => !(label instanceof RichText)) ?? labels[0] ?? null;
    if (this.label) this.updateLabel();
  }

  /** Shows the text as it is now; an empty one leaves what stands there. */
  updateLabel(): void {
    if (!this.label) {
      this.fetchRender();
      return;
    }
    const text = this.key && textOf(this.key);
    if (text) this.label.text = text;
  }
}
