import { setText } from '@/core/ui/setText';
import { FormatNum } from '@/core/util/amounts';
import { BoundComponent, type GameNode, registerComponent } from '@/engine';

/** Seconds that it is seen, and in which the coins are counted. */
const totalTime = 5;
const ainTime = 1;

/** Tells what a game has won, and goes by itself. */
export class EliminatActivityClearing extends BoundComponent {
  _Award!: GameNode;

  private nowTime = 0;
  private awardNum = 0;
  private back: (() => void) | undefined;

  Init(awardNum: number, back: () => void): void {
    this.awardNum = awardNum;
    this.back = back;
  }

  override update(dt: number): void {
    this.nowTime += dt;
    if (this.nowTime >= totalTime) {
      this.node.destroy();
      this.back?.();
      return;
    }
    const part = Math.min(1, this.nowTime / ainTime);
    setText(this._Award, FormatNum(Math.round(this.awardNum * part)));
  }
}
registerComponent('EliminatActivityClearing', EliminatActivityClearing);
