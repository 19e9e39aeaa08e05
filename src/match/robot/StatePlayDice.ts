import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';
import { StateBase } from './StateBase';
import { useItem } from './useItem';

/** Thinks for a moment, and rolls, perhaps with the help of an item. */
export class StatePlayDice extends StateBase<number> {
  /** Seconds since the state was entered, and those after which the die is rolled. */
  private deltaTime = 0;
  private intervalTime = 0.5;
  private bClicked = false;

  override enter(seconds: number): void {
    this.intervalTime = seconds;
  }

  override exit(): void {
    this.deltaTime = 0;
    this.bClicked = false;
  }

  override excute(dt: number): void {
    this.deltaTime += dt;
    if (this.bClicked || this.deltaTime <= this.intervalTime) return;
    this.bClicked = true;
    const player = DataModelManager.getModel('PlayerInfoModel').getPlayer(this.gameModel.CurSeat);
    const used = player ? useItem(this.gameCtrl, player) : 0;
    // The other items roll the die themselves.
    if (used === 0 || used === ConstDefine.PropsType.AvoidKickData) this.gameCtrl.onDiceClicked();
  }
}
