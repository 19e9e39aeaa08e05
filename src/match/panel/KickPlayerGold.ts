import { FormatNum } from '@/core/util/amounts';
import { Animation, Component, type Label, registerComponent } from '@/engine';

const colours = { gained: 0xffe14d, lost: 0xa9d8ff };

/** Coins that a capture has brought or cost, rising from where they went. */
export class KickPlayerGold extends Component {
  // A part of the prefab
  gold!: Label;

  show(value: number): void {
    this.node.active = true;
    this.getComponent(Animation)?.play();
    this.setGoldNum(value);
  }

  setGoldNum(value: number): void {
    this.gold.text = `${value > 0 ? '+' : '-'}${FormatNum(Math.abs(value))}`;
    this.gold.color = value > 0 ? colours.gained : colours.lost;
  }
}

registerComponent('KickPlayerGold', KickPlayerGold);
