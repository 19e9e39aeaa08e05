/*
 * Plays one roll from start to finish on a fixed timeline: the dice spin, stop on their faces, the
 * outcome appears, and the window closes itself. The result is already known when ShowWindow gets
 * it, so the steps only reveal it in order. The sequence runs on the window's node, and HideWindow
 * stops it. At the end leave sends the message on which the table unlocks.
 */
import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { FormatNum } from '@/core/util/amounts';
import { FlyCionCtrl } from '@/core/widgets/FlyCionCtrl';
import { Animation, call, delay, type GameNode, RichText, registerComponent, sequence } from '@/engine';
import { LuckSevenModel, type LuckSevenRollResult } from '@/rewards/activities/LuckSevenModel';
import { textOf } from '@/text';

interface Rolled {
  obj: LuckSevenRollResult;
  /** Called as soon as the dice roll. */
  callback: () => void;
}

/**
 * Ties this window's ID to the type of its arguments, so that ShowWindow calls can be checked
 * against Rolled.
 */
declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_LuckSevenResultPanel: Rolled;
  }
}

/** Seconds. */
const ROLL = 1;
const READ_DICE = 0.5;
/**
 * Seconds that the outcome stays. With the roll and the pause before it, a win takes 1 + 0.5 + 1.8
 * = 3.3 seconds, a bonus 3.9 and a loss 2.6.
 */
const READ = { win: 1.8, bonus: 2.4, loss: 1.1 };
/** Coins that fly as one. */
const HANDFUL = 200;

/** Faces that bring free rolls when both dice show them. */
const BONUS_FACES = [1, 6];

/** Rolls the dice before the player's eyes, and shows what that brings. */
export class LuckSevenResultPanel extends UIBaseWindow {
  _Dice1!: GameNode;
  _Dice2!: GameNode;
  _Win!: GameNode;
  _WinsReward!: GameNode;
  _Lose!: GameNode;
  _DoubleReward!: GameNode;

  override ShowWindow({ obj, callback }: Rolled, shown?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, shown);
    this._Win.active = this._Lose.active = this._DoubleReward.active = false;
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_dice_roll);
    for (const die of [this._Dice1, this._Dice2]) die.getComponent(Animation)?.play();
    callback();
    const { point_number_one: one, point_number_two: two } = obj;
    // Two sixes with a free_award_count of 2 are a bonus; two threes, or two sixes with a count of
    // 0, are not.
    const isBonus = one === two && BONUS_FACES.includes(one) && obj.free_award_count > 0;
    const stop = () => {
      for (const [die, face] of [
        [this._Dice1, one],
        [this._Dice2, two],
      ] as const) {
        // The animation stops before the rotation and the face are set, or it could go on changing
        // them.
        die.getComponent(Animation)?.stop();
        die.rotation = 0;
        setFrame(die, `dice/img_default_dice_${face}_playing`);
      }
      // Sent only now, so that the table's row of sums does not tell the result while the dice
      // still spin.
      MessageCenter.sendMessage(MessageIDS.MsgID_UpdateLuckSevenSum);
    };
    // Steps left from an earlier roll would otherwise close this one too soon.
    this.node.stopAllActions();
    this.node.runAction(
      sequence(
        delay(ROLL),
        call(stop),
        delay(READ_DICE),
        call(() => this.showOutcome(obj, isBonus)),
        delay(isBonus ? READ.bonus : obj.is_succ_roll ? READ.win : READ.loss),
        call(() => this.leave(obj.is_succ_roll)),
      ),
    );
  }

  private showOutcome({ is_succ_roll, free_award_count }: LuckSevenRollResult, isBonus: boolean): void {
    this._Win.active = is_succ_roll;
    // A win and a bonus can show together, but the loss appears only when there is neither.
    this._Lose.active = !is_succ_roll && !isBonus;
    this._DoubleReward.active = isBonus;
    if (is_succ_roll) setText(this._WinsReward, `+${FormatNum(LuckSevenModel.getWinCoins())}`);
    const bonus = this._DoubleReward.getComponentInChildren(RichText);
    const num2 = `<color=#FFE321>${free_award_count}</color>`;
    if (bonus) bonus.text = textOf('LuckSeven.Show_FreeBet', { num2 });
    for (const node of [this._Win, this._Lose, this._DoubleReward]) {
      if (node.active) node.getComponent(Animation)?.play();
    }
  }

  /** Hands back to the table; what was won flies to the coins there. */
  private leave(hasWon: boolean): void {
    const windows = UIManager.getInstance();
    const table = windows.GetWindow(windowID.WindowID_LuckSevenPanel);
    const counter = hasWon && table?.node.findDeep('CoinIconSpr');
    if (counter) {
      const amount = LuckSevenModel.getWinCoins();
      // 450 coins make Math.ceil(2.25) = 3 parts of 150 each, so the parts add up to the whole
      // win.
      const parts = Math.ceil(amount / HANDFUL);
      FlyCionCtrl.getInstance().playMoveCion(amount / parts, parts, { x: 0, y: 0 }, counter);
    }
    // Closing comes first, because the table ignores the message while it still finds this window.
    this.close();
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePlayerInfo, undefined, false);
  }

  /** Whoever does not wait for his dice leaves the table. */
  override onBackKey(): boolean {
    // The table's HideWindow hides this window as well, so both go at once.
    UIManager.getInstance().HideWindow(windowID.WindowID_LuckSevenPanel);
    return true;
  }

  override HideWindow(callback?: () => void): void {
    super.HideWindow(callback);
    // Without this the waiting steps would go on in a hidden window, up to the coins and the
    // message in leave.
    this.node.stopAllActions();
    UISoundManager.getInstance().stopEffect(AudioEffectName.Effect_dice_roll);
  }
}
registerComponent('LuckSevenResultPanel', LuckSevenResultPanel);
