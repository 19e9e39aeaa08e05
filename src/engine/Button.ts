import { Component } from './Component';
import type { Touch } from './input';
import type { SpriteFrame } from './pictures';
import { Sprite } from './Sprite';

const PRESS_SECONDS = 0.06;
const RELEASE_SECONDS = 0.12;
const PRESSED_SIZE = 0.94;

/**
 * Something to tap: it looks pressed under the finger and emits 'click', with the touch, on its node.
 * Disabled, it lets touches through to what lies beneath. The node also hears 'pressed' and 'interactable' with the new state.
 */
export class Button extends Component {
  /** Pictures for the states, as in `Sprite.frame`. Without one for the pressed state the node looks smaller. */
  pressedFrame = '';
  disabledFrame = '';

  private usable = true;
  private pressed = false;
  private normal: SpriteFrame | null = null;

  get interactable(): boolean {
    return this.usable;
  }
  set interactable(value: boolean) {
    if (value === this.usable) return;
    this.usable = value;
    this.pressed = false;
    this.showState();
    this.node?.emit('interactable', value);
  }

  override get takesTouches(): boolean {
    return this.usable && this.enabled;
  }

  override onLoad(): void {
    this.node.on('touchstart', () => this.press(true), this);
    this.node.on('touchcancel', () => this.press(false), this);
    this.node.on('touchend', this.click, this);
    this.showState();
  }

  override onDisable(): void {
    this.press(false);
    this.node.shownScale = 1;
  }

  private click(touch: Touch): void {
    this.press(false);
    // Another finger may have made it useless meanwhile.
    if (this.usable) this.node.emit('click', this, touch);
  }

  private press(pressed: boolean): void {
    if (pressed === this.pressed) return;
    this.pressed = pressed;
    this.showState();
    if (!this.pressedFrame) this.schedule(this.resize);
    this.node.emit('pressed', pressed);
  }

  private showState(): void {
    const sprite = this.node?.getComponent(Sprite);
    if (!sprite) return;
    const frame = this.usable ? (this.pressed ? this.pressedFrame : '') : this.disabledFrame;
    if (frame) {
      this.normal ??= sprite.spriteFrame;
      sprite.frame = frame;
    } else if (this.normal) {
      sprite.spriteFrame = this.normal;
      this.normal = null;
    }
  }

  private readonly resize = (dt: number): void => {
    const goal = this.pressed ? PRESSED_SIZE : 1;
    const step = ((1 - PRESSED_SIZE) * dt) / (this.pressed ? PRESS_SECONDS : RELEASE_SECONDS);
    const left = goal - this.node.shownScale;
    if (Math.abs(left) > step) {
      this.node.shownScale += Math.sign(left) * step;
    } else {
      this.node.shownScale = goal;
      this.unschedule(this.resize);
    }
  };
}
