/*
 * Draws a level's progress and its reward, and animates the bar when the player's progress grows.
 * refresh jumps straight to the model's figures, while advance sets a target and a speed that
 * update works off step by step until arrive. After a filled level has paid, arrive loads the next
 * one and calls advance again, so one call can run through several levels before its done callback
 * fires. The level in shown changes only in takeLevel, so gains are measured against the level on
 * the bar.
 */
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { UIManager } from '@/core/ui/UIManager';
import { Animation, BoundComponent, type GameNode, ProgressBar, registerComponent, Sprite } from '@/engine';
import { type GiftLevel, showRewards } from '@/rewards/activities/EndlessGiftModel';
import { rewardStyle, showReward } from '@/shop/showGoods';
import { textOf } from '@/text';

/** What fills the levels. */
export const COLLECTED = 'activities/img_hammer';

const model = () => DataModelManager.getModel('EndlessGiftModel');

/** The level that the gifts fill, and what its end pays. */
export class GiftBar extends BoundComponent {
  _Collect!: GameNode;
  _Progress!: GameNode;
  _ProgressText!: GameNode;
  _Head!: GameNode;
  _Reward!: GameNode;

  /** The level as the bar shows it. */
  private shown: GiftLevel | null = null;
  /** Parts of the level, 0 to 1. */
  private current = 0;
  private target = 0;
  /** How much it grows in a second; 0 while it rests. */
  private speed = 0;
  private total = 1;
  private reached: () => void = () => {};

  /** Shows the level as it stands. */
  refresh(): void {
    this.speed = 0;
    this.takeLevel();
    const { progress, exp, total, isFinished } = model().getProgress(this.shown);
    this.draw(progress, exp, total);
    this.greyReward(isFinished);
  }

  /**
   * Only the first reward of the level gets an icon; with no level or an empty list the reward
   * node is hidden.
   */
  private takeLevel(): void {
    this.shown = model().getExtraExpInfo();
    const [reward] = this.shown?.curLevelReward ?? [];
    this._Reward.active = reward !== undefined;
    if (reward) showReward(this._Reward, { id: reward.rewardId, count: reward.rewardNum });
  }

  /** Fills up to what the player has now; the end of a level pays first. */
  advance(done: () => void): void {
    const { progress, exp, total, isFinished } = model().getProgress(this.shown);
    this.total = total;
    this.reached = done;
    this.target = progress;
    // The whole distance is the speed, so a fill takes about one second however far it goes: from
    // 0.2 to 0.6 the speed is 0.4.
    this.speed = isFinished ? 0 : progress - this.current;
    if (isFinished) {
      this.draw(1, exp, total);
      this.greyReward(true);
      done();
    } else if (this.speed <= 0) this.arrive();
    else this._Head.active = true;
  }

  override update(dt: number): void {
    if (this.speed <= 0) return;
    const next = Math.min(this.target, this.current + dt * this.speed);
    // The small addition keeps floating point from losing a point: 0.29 * 100 gives
    // 28.999999999999996, which would floor to 28 instead of 29.
    this.draw(next, Math.floor(next * this.total + 1e-6), this.total);
    if (next >= this.target) this.arrive();
  }

  private arrive(): void {
    // Must be read before speed is reset below: a level counts as completed only when the bar was
    // moving towards 1.
    const isCompleted = this.speed > 0 && this.target >= 1;
    this.speed = 0;
    this._Head.active = false;
    if (!isCompleted) {
      this.takeLevel();
      this.draw(this.target, Math.floor(this.target * this.total + 1e-6), this.total);
      this.reached();
      return;
    }
    this._Reward.getComponent(Animation)?.play();
    showRewards(this.shown?.curLevelReward ?? [], () => {
      this.takeLevel();
      // The new level starts empty, so that advance measures its distance from 0 and not from the
      // full bar.
      this.current = 0;
      this.advance(this.reached);
    });
  }

  private draw(progress: number, exp: number, total: number): void {
    this.current = progress;
    const bar = this._Progress.getComponent(ProgressBar);
    if (bar) bar.progress = Math.min(1, progress);
    // The head rides on the end of the fill, measured from the middle: progress 0.25 on a width of
    // 400 gives -100.
    this._Head.x = (Math.min(1, progress) - 0.5) * this._Progress.width;
    setText(this._ProgressText, `${exp}/${total}`);
  }

  private greyReward(isGrey: boolean): void {
    const icon = this._Reward.find('Icon')?.getComponent(Sprite);
    if (icon) icon.grey = isGrey;
  }

  /** What has been collected arrives. */
  collect(): void {
    this._Collect.getComponent(Animation)?.play();
  }

  /** Tells what the level pays, and how to get it. */
  _onRewardTouchEnd(): void {
    const { isFinished } = model().getProgress(this.shown);
    const note = isFinished ? undefined : textOf('EndlessGfit.Collect_Get', { value: COLLECTED });
    const rewards = (this.shown?.curLevelReward ?? [])
      .filter(({ rewardId }) => rewardStyle(rewardId))
      .map((reward) => ({ ...reward, note }));
    if (rewards.length === 0) return;
    UIManager.getInstance().ShowWindow(windowID.WindowID_MinutePanel, { rewards, index: 0 });
  }
}
registerComponent('GiftBar', GiftBar);
