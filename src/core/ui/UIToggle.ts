import { Component, type GameNode, Label, registerComponent, type Touch } from '@/engine';

type Changed = (touch: Touch, on: boolean) => void;

/** An on and off switch with a caption. Only the player's own taps call back. */
export class UIToggle extends Component {
  private on = false;
  private disabled = false;
  private changed: Changed = () => {};

  get isCheck(): boolean {
    return this.on;
  }
  set isCheck(on: boolean) {
    this.on = on;
    this.show('Switch_1', !on);
    this.show('Switch_2', on);
  }

  override get takesTouches(): boolean {
    return true;
  }

  override onLoad(): void {
    this.isCheck = this.on;
    this.node.on('touchend', this.tap, this);
  }

  /** Sets the switch up; `false` keeps the prefab's caption. */
  InitData(text: string | false, on: boolean, changed: Changed): void {
    const label = this.part('Text')?.getComponent(Label);
    if (label && text !== false) label.text = text;
    this.changed = changed;
    this.isCheck = on;
  }

  /** While disabled, touches do nothing. */
  SetDisable(disabled: boolean): void {
    this.disabled = disabled;
  }

  private tap(touch: Touch): void {
    if (this.disabled) return;
    this.isCheck = !this.on;
    this.changed(touch, this.on);
  }

  private show(name: string, shown: boolean): void {
    const part = this.part(name);
    if (part) part.active = shown;
  }

  private part(name: string): GameNode | null | undefined {
    return this.node?.findDeep(name);
  }
}

registerComponent('UIToggle', UIToggle);
