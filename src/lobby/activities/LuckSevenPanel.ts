/*
 * Runs the table where the player sets a stake, picks a range of sums and rolls. The figures come
 * from the dice model, and the messages registered in InitWindowOnLoad make the matching parts
 * redraw. A roll sets isRolling, asks the model for the result and opens the result window after a
 * short delay. That window reports back with MsgID_UpdatePlayerInfo, upon which updatePlayerInfo
 * unlocks the table. While isRolling is set, stake, range and shop do not react, and the coins
 * keep their old figure.
 */
import { clack } from '@/core/audio/clack';
import { LuckSeventState } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { setText } from '@/core/ui/setText';
import { setUsable } from '@/core/ui/setUsable';
import { toast } from '@/core/ui/toast';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2, FormatNum } from '@/core/util/amounts';
import { call, delay, type GameNode, Label, registerComponent, Sprite, sequence } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { LuckSevenModel as dice, type LuckSevenRollResult } from '@/rewards/activities/LuckSevenModel';
import { textOf } from '@/text';
import { LuckyRange } from './LuckyRange';

const RESULT_DELAY = 0.5;
/** Sums that are still shown. */
const SUMS = 7;
const HIT = { color: 0xffffff, opacity: 255 };
const MISS = { color: 0xc9d1ff, opacity: 163 };

const windows = () => UIManager.getInstance();

/** The player bets on the sum of two dice. */
export class LuckSevenPanel extends UIBaseWindow {
  _GoldNum!: GameNode;
  _CoinsChange!: GameNode;
  _MinusCoins!: GameNode;
  _AugmentCoins!: GameNode;
  _BtnGroup0!: GameNode;
  _BtnGroup1!: GameNode;
  _BtnGroup2!: GameNode;
  _RoleDice!: GameNode;
  _BeginRoll!: GameNode;
  _rollFreeSpr!: GameNode;
  _rollFreeCount!: GameNode;
  _ShowSums!: GameNode;
  _Guide!: GameNode;

  /** From the touch until its end has been seen. */
  private isRolling = false;

  /**
   * The position in this list is the index into laid_info and the wins. A node without a
   * LuckyRange is left out and would shift those after it.
   */
  private get ranges(): LuckyRange[] {
    return [this._BtnGroup0, this._BtnGroup1, this._BtnGroup2].flatMap(
      (node) => node.getComponent(LuckyRange) ?? [],
    );
  }

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(this, this.updatePlayerInfo, MessageIDS.MsgID_UpdatePlayerInfo);
    MessageCenter.addListen(this, this.updatePlayerInfo, MessageIDS.MsgID_CloseShopPanel);
    MessageCenter.addListen(this, this.showCoins, MessageIDS.MsgID_UpdatePlayerCoin);
    MessageCenter.addListen(this, this.updateSumArray, MessageIDS.MsgID_UpdateLuckSevenSum);
    MessageCenter.addListen(this, this.updateFigures, MessageIDS.MsgID_updateLaidPool);
    MessageCenter.addListen(this, this.updateFigures, MessageIDS.MsgID_OnHandleReconnectSucc);
  }

  override ShowWindow(_args?: undefined, callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    // Drops a result window that an earlier roll may still have waiting in its delay.
    this.node.stopAllActions();
    this.updateFigures();
    this.updatePlayerInfo();
    this.updateSumArray();
    const isGuided = dice.getDate()?.guide_id === 0;
    this._Guide.active = isGuided;
    // With undefined no range is marked, so a guided player starts without a visible choice.
    this.showChoice(isGuided ? undefined : dice.getSelectIndex());
  }

  /** The end of a roll has been seen: the next one may come. */
  private updatePlayerInfo(): void {
    // While the result window is up the roll has not been seen to its end, so an update that comes
    // in then must not unlock the table.
    if (windows().GetWindow(windowID.WindowID_LuckSevenResultPanel)) return;
    dice.setIsSToCBack(false);
    // Has to come before showCoins, which writes nothing while isRolling is set.
    this.setRolling(false);
    this.showCoins();
    this.showFreeTips();
  }

  /** What a roll wins is only seen at its end. */
  private showCoins(): void {
    if (!this.isRolling) setText(this._GoldNum, FormatCoins2(dice.getPlayerGoldNum()));
  }

  private setRolling(isRolling: boolean): void {
    this.isRolling = isRolling;
    this._BeginRoll.active = isRolling;
    setUsable(this._RoleDice, !isRolling);
  }

  private showFreeTips(): void {
    this._rollFreeSpr.active = dice.getIsFreePoolValue();
    setText(this._rollFreeCount, `x${dice.getCurFreeCount()}`);
  }

  /** Shows the stake, and what each range would pay. */
  private updateFigures(): void {
    setText(this._CoinsChange, FormatNum(dice.getCurGoldNum()));
    const wins = dice.getStartGoldNum();
    for (const [index, range] of this.ranges.entries()) {
      // A range without an entry in laid_info is hidden; one without a win shows 0.
      const sums = dice.getDate()?.laid_info[index];
      range.node.active = sums !== undefined;
      if (sums) range.show(sums, wins[index] ?? 0);
    }
    setGrey(this._MinusCoins, dice.isLowest);
    setGrey(this._AugmentCoins, dice.isHighest);
    this.showFreeTips();
  }

  /** The last sums, the oldest first. */
  private updateSumArray(): void {
    // Of ten sums the fourth to the tenth remain. With fewer than seven the first slots fill up,
    // and the rest turn blank in the MISS look.
    const sums = dice.getSumShow().slice(-SUMS);
    for (const [index, slot] of this._ShowSums.children.entries()) {
      const { sum = '', isWin = false } = sums[index] ?? {};
      const look = isWin ? HIT : MISS;
      const label = slot.getComponentInChildren(Label);
      if (!label) continue;
      label.text = sum;
      label.color = look.color;
      label.node.opacity = look.opacity;
    }
  }

  // The stake

  _onMinusCoinsTouchEnd(): void {
    this.changeStake('down');
  }

  _onAugmentCoinsTouchEnd(): void {
    this.changeStake('up');
  }

  private changeStake(direction: 'up' | 'down'): void {
    if (this.isRolling) return;
    // The model is asked first, so that the figures and isHighest below are read after its answer.
    const state = dice.getClickPoolState(direction);
    this.updateFigures();
    const rolls = dice.getResidueNum();
    // Missing gold goes before the unlock hint, which needs the highest stake, a touch on "up" and
    // rolls left: with 12 left it names 12. Otherwise the text is empty, and the old tip just
    // disappears.
    const hintText =
      state === LuckSeventState.GoldNotEnough
        ? textOf('LuckSeven.Not_Enough_Gold')
        : dice.isHighest && rolls > 0 && direction === 'up'
          ? textOf('LuckSeven.Un_Lock_tips', { num1: rolls })
          : '';
    windows().hideTips();
    if (hintText) toast(hintText);
  }

  // The range

  _onBtnGroup0TouchEnd = () => this.chooseRange(0);
  _onBtnGroup1TouchEnd = () => this.chooseRange(1);
  _onBtnGroup2TouchEnd = () => this.chooseRange(2);

  /**
   * Changes nothing and returns false during a roll; otherwise it returns what clack gives.
   */
  private chooseRange(index: number): boolean {
    if (this.isRolling) return false;
    dice.setSelectIndex(index);
    this.showChoice(index);
    this.ranges[index]?.flash();
    this._Guide.active = false;
    // The guide step is reported only while guide_id is 0 and getYindao is not set; getYindao also
    // holds back a roll.
    if (dice.getDate()?.guide_id === 0 && !dice.getYindao()) dice.getLuckSevenActiviyGuide(0);
    return clack();
  }

  private showChoice(chosen?: number): void {
    for (const [index, range] of this.ranges.entries()) range.choose(index === chosen);
  }

  // The roll

  _onRoleDiceTouchEnd(): void {
    const isBusy = this.isRolling || dice.getIsSToCBack() || dice.getYindao();
    // The network check runs only when nothing else blocks the roll.
    if (isBusy || !NetworkManager.otherNetworkCheck()) return;
    if (!dice.getPlayerGoldEnough()) {
      toast(textOf('LuckSeven.Not_Enough_Gold'));
      return;
    }
    // Rolling with the guide still open accepts the model's own selection, since no range is
    // marked yet. It must happen before setRolling(true), because chooseRange refuses while
    // rolling.
    if (this._Guide.active) this.chooseRange(dice.getSelectIndex());
    // Set before the request, so that a coin update arriving with the answer does not give the
    // result away.
    this.setRolling(true);
    dice.getLuckSevenActiviy((roll) => this.showTouZi(roll));
  }

  private showTouZi(obj: LuckSevenRollResult): void {
    windows().hideTips();
    const show = () =>
      windows().ShowWindow(
        windowID.WindowID_LuckSevenResultPanel,
        { obj, callback: () => this.showFreeTips() },
        null,
        undefined,
        false,
      );
    // The delay runs as an action of this node, which lets the next ShowWindow cancel it.
    this.node.runAction(sequence(delay(RESULT_DELAY), call(show)));
  }

  // Around it

  _onBuyGoldTouchEnd(): void {
    if (this.isRolling) return;
    windows().openShop();
  }

  _onExclamationTouchEnd(): void {
    windows().ShowWindow(windowID.WindowID_LuckSevenRulePanel);
  }

  override HideWindow(callback?: () => void): void {
    // The result window belongs to this table and may not outlive it; hiding it also stops its
    // remaining steps.
    windows().HideWindow(windowID.WindowID_LuckSevenResultPanel);
    super.HideWindow(callback);
    dice.setPlayerGoldNum();
  }
}

/** Looks like a button that does nothing, and still tells why. */
function setGrey(node: GameNode, isGrey: boolean): void {
  for (const sprite of node.getComponentsInChildren(Sprite)) sprite.grey = isGrey;
}

registerComponent('LuckSevenPanel', LuckSevenPanel);
