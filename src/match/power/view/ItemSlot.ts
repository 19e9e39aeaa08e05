import {
  type Animation,
  type Button,
  Component,
  type GameNode,
  type Label,
  registerComponent,
} from '@/engine';

const MOST_SHOWN = 9;

/** One kind of item in a player's bar. */
export class ItemSlot extends Component {
  button!: Button;
  /** Pulses while the item can be used. */
  pulse!: Animation;
  /** Flashes when one is picked up. */
  light!: Animation;
  badge!: GameNode;
  number!: Label;
  /** Leads to the store. */
  plus!: GameNode;
  /** Light around a slot that can be used. */
  halos!: GameNode[];

  private count = 0;

  /** Items that can be used. */
  get usable(): number {
    return this.badge.active ? this.count : 0;
  }

  /** Hides everything that comes and goes. */
  clear(): void {
    for (const node of [this.badge, this.light.node, this.plus, ...this.halos]) node.active = false;
  }

  showCount(count: number, isShown: boolean): void {
    this.badge.active = isShown;
    this.number.text = count > MOST_SHOWN ? `${MOST_SHOWN}+` : String(count);
    this.count = count;
  }

  showPulse(on: boolean): void {
    if (on && !this.pulse.isPlaying) this.pulse.play();
    if (!on) this.stopPulse();
    for (const halo of this.halos) halo.active = on;
  }

  /** Rests as it stands at the beginning of its pulse. */
  stopPulse(): void {
    this.pulse.play();
    this.pulse.stop();
  }

  flash(): void {
    const { light } = this;
    light.node.active = true;
    light.once('finished', this.hideLight, this);
    light.play();
  }

  /** The bar may be hidden before the light has ended. */
  override onDisable(): void {
    this.hideLight();
  }

  private hideLight(): void {
    this.light.node.active = false;
  }
}

registerComponent('ItemSlot', ItemSlot);
