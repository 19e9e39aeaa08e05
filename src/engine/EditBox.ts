import { Component } from './Component';
import { GameNode } from './GameNode';
import { Label } from './Label';
import { page } from './page';
import { LOOKS } from './text/looks';

/**
 * A box for the player to write in. Its node hears 'changed' with the text at every letter, and 'editing-ended'
 * with the text and whether the enter key ended it. What the code sets itself is not told back.
 */
export class EditBox extends Component {
  /** Room between the text and the sides of the box, in units. */
  static readonly MARGIN = 26;

  /** Most letters it takes; 0 for any number. */
  maxLength = 0;
  size = 26;
  /** Takes more than one line. The enter key begins the next one. */
  lines = false;

  private written = '';
  private hint = '';
  private label: Label | null = null;
  private close: (() => void) | null = null;

  get text(): string {
    return this.written;
  }
  set text(value: string) {
    this.written = this.fit(value);
    this.show();
  }

  /** Shown while the box is empty. */
  get placeholder(): string {
    return this.hint;
  }
  set placeholder(value: string) {
    this.hint = value;
    this.show();
  }

  /** True while the player writes. */
  get editing(): boolean {
    return this.close !== null;
  }

  override get takesTouches(): boolean {
    return this.enabled;
  }

  override onLoad(): void {
    const node = new GameNode('Text');
    this.label = node.addComponent(Label);
    this.label.overflow = this.lines ? 'wrap' : 'cut';
    this.label.align = 'left';
    this.label.size = this.size;
    this.node.addChild(node);
    this.node.on('size', this.show, this);
    this.node.on('touchend', this.edit, this);
    this.show();
  }

  override onDisable(): void {
    this.endEditing(false);
  }

  /** Opens the text field, as a touch does. */
  edit(): void {
    if (this.editing) return;
    this.close = page.edit(this);
    this.show();
  }

  /** Takes what the player has written so far. */
  write(text: string): void {
    this.text = text;
    this.node.emit('changed', this.written, this);
  }

  /** Ends the player's writing. */
  endEditing(byEnter: boolean): void {
    const { close } = this;
    if (!close) return;
    this.close = null;
    close();
    this.show();
    this.node.emit('editing-ended', this.written, byEnter, this);
  }

  private fit(text: string): string {
    return this.maxLength > 0 ? [...text].slice(0, this.maxLength).join('') : text;
  }

  private show(): void {
    const { label } = this;
    if (!label) return;
    label.text = this.written || this.hint;
    label.color = (this.written ? LOOKS.body : LOOKS.small).color;
    label.node.setSize(this.node.width - 2 * EditBox.MARGIN, this.node.height);
    // One line stands in the middle, several begin at the top.
    if (this.lines) label.node.y = (this.node.height - label.node.height) / 2;
    label.node.active = !this.editing;
  }
}
