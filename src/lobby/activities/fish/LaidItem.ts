/*
 * Lets the player step through the stakes for one kind of fish. `updateUI` sets the kind and the
 * choices, `initLaidIndex` then picks one, and the two buttons move the index by one. Each change
 * of index redraws the amount and sends a message, after which a listener can read the stake
 * through `getMoney` or `getLaidGridData`.
 */
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { setUsable } from '@/core/ui/setUsable';
import { toast } from '@/core/ui/toast';
import { FormatCoins2 } from '@/core/util/amounts';
import { BoundComponent, type GameNode, registerComponent } from '@/engine';
import { ownLevel } from '@/player/ownLevel';
import type { LaidGridData, LaidInfo } from '@/rewards/activities/ActivityInfo';
import { textOf } from '@/text';
import { fishPicture } from './fishPicture';

/**
 * Stands at index 0 of the list, so subtracting down to the start means no stake.
 */
const NOTHING: LaidInfo = { laid_id: 0, laid_money: 0, laid_level: 0 };

/** The coins on one kind of fish. */
export class LaidItem extends BoundComponent {
  _Icon!: GameNode;
  _Money!: GameNode;
  _BtnAdd!: GameNode;
  _BtnSubtract!: GameNode;

  private id = -1;
  /** From nothing up. */
  private laidList: LaidInfo[] = [NOTHING];
  private laidIndex = 0;

  private get laid(): LaidInfo {
    return this.laidList[this.laidIndex] ?? NOTHING;
  }

  /**
   * The index and the amount on display stay as they were; `initLaidIndex` has to follow.
   */
  updateUI(kind: number, options: readonly LaidInfo[]): void {
    this.id = kind;
    this.laidList = [NOTHING, ...options];
    setFrame(this._Icon, fishPicture(kind));
  }

  initLaidIndex(index: number): void {
    this.laidIndex = index;
    this.updateMoney();
  }

  _onBtnAddTouchEnd = () => this.onAdd();
  _onBtnSubtractTouchEnd = () => this.onSubtract();

  /** The next stake that the player's level allows. */
  onAdd(isTold = true): void {
    // Past the last choice this is undefined, which ends in the same message as a level that is
    // too low. `isTold` false keeps a refused step silent.
    const next = this.laidList[this.laidIndex + 1];
    if (next && next.laid_level <= ownLevel()) this.initLaidIndex(this.laidIndex + 1);
    else if (isTold) toast(textOf('EliminatGame.Max_Coins'));
  }

  onSubtract(isTold = true): void {
    if (this.laidIndex > 0) this.initLaidIndex(this.laidIndex - 1);
    else if (isTold) toast(textOf('EliminatGame.Min_Coins'));
  }

  /**
   * The message also goes out when the index is set from outside, not just after a tap.
   */
  private updateMoney(): void {
    setText(this._Money, FormatCoins2(this.getMoney()));
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdateLaidMoney);
  }

  getMoney = (): number => this.laid.laid_money;
  isLaid = (): boolean => this.getMoney() > 0;
  getLaidGridData(): LaidGridData {
    const { laid_id, laid_money } = this.laid;
    return { grid_id: this.id, laid_id, laid_money };
  }

  setClickInteractable(isOn: boolean): void {
    for (const button of [this._BtnAdd, this._BtnSubtract]) setUsable(button, isOn);
  }
}

registerComponent('LaidItem', LaidItem);
