import { Component } from './Component';
import type { GameNode } from './GameNode';

/**
 * A switch, or one choice of a group. Its node hears 'toggle' with the new state, but only of the player's own
 * taps: what the code sets itself is not told back.
 */
export class Toggle extends Component {
  /** Shown while checked, and while not. */
  checkMark: GameNode | null = null;
  uncheckedMark: GameNode | null = null;
  /** Toggles of one parent with the same group name: exactly one is checked. */
  group = '';
  interactable = true;

  private checked = false;

  get isChecked(): boolean {
    return this.checked;
  }
  set isChecked(value: boolean) {
    this.show(value);
    if (value) for (const other of this.others()) other.show(false);
  }

  override get takesTouches(): boolean {
    return this.interactable && this.enabled;
  }

  override onLoad(): void {
    this.show(this.checked);
    this.node.on('touchend', this.tap, this);
  }

  private tap(): void {
    if (this.group && this.checked) return;
    this.isChecked = !this.checked;
    this.node.emit('toggle', this.checked, this);
  }

  private others(): Toggle[] {
    if (!this.group || !this.node?.parent) return [];
    return this.node.parent
      .getComponentsInChildren(Toggle)
      .filter((other) => other !== this && other.group === this.group);
  }

  private show(checked: boolean): void {
    this.checked = checked;
    if (this.checkMark) this.checkMark.active = checked;
    if (this.uncheckedMark) this.uncheckedMark.active = !checked;
    this.node?.emit('checked', checked);
  }
}
