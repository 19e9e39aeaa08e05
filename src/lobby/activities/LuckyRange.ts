/*
 * Shows one range of sums with its name, its win and its rate, for both the betting table and the
 * rules. It keeps no state: the owner passes the figures to show and the mark to choose.
 */
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { FormatNum } from '@/core/util/amounts';
import { Animation, BoundComponent, type GameNode, registerComponent } from '@/engine';
import type { LuckSevenLaidRange } from '@/rewards/activities/LuckSevenModel';
import { textOf } from '@/text';

/** A range of sums that can be bet on. */
export class LuckyRange extends BoundComponent {
  _Card!: GameNode;
  _Name!: GameNode;
  _Sums!: GameNode;
  _Coins!: GameNode;
  _Muilt!: GameNode;
  _Chosen!: GameNode;

  show(
    { laid_start_number: start, laid_end_number: end, price_rate }: LuckSevenLaidRange,
    win: number,
  ): void {
    setText(this._Name, nameOf(start, end));
    // A range of one sum shows just that number, such as 7, and not "from 7 to 7".
    setText(this._Sums, start === end ? `${start}` : textOf('LuckSeven.laid_start_To_end', { start, end }));
    setText(this._Coins, FormatNum(win));
    setText(this._Muilt, `${price_rate}X`);
  }

  choose(isChosen: boolean): void {
    setFrame(this._Card, isChosen ? 'common/option_on' : 'common/option');
    this._Chosen.active = isChosen;
  }

  flash(): void {
    this.node.getComponent(Animation)?.play();
  }
}

/**
 * Six of the 36 throws of two dice make seven, more than any other sum.
 */
const MIDDLE = 7;

/** Whether the sums lie below or above the one that two dice show most often. */
function nameOf(start: number, end: number): string {
  // 2 to 6 counts as low and 8 to 12 as high; a range that contains 7 gets an empty name.
  if (end < MIDDLE) return textOf('LuckSeven.Low_Laid');
  return start > MIDDLE ? textOf('LuckSeven.High_Laid') : '';
}

registerComponent('LuckyRange', LuckyRange);
