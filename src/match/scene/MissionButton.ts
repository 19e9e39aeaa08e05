/*
 * Keeps the mission entry of a match in step with TaskModel. One message serves both the red dot
 * and the toast: each one refreshes the dot, and one that carries an amount of coins also opens
 * the toast. The toast goes away after three seconds or at a tap, both through the same method.
 */
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { FormatNum } from '@/core/util/amounts';
import { BoundComponent, type GameNode, registerComponent } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import '@/match/online/services';
import { textOf } from '@/text';

const TELL_SECONDS = 3;
/** When the match is over, another button takes the room beside this one. */
const ABOVE = 80;

/** Leads to the missions from a match, and tells when one of them is fulfilled. */
export class MissionButton extends BoundComponent {
  _TaskInGame!: GameNode;
  _TaskRedDot!: GameNode;
  /** Tells what a fulfilled mission brings. */
  _TaskProps!: GameNode;
  _taskTips!: GameNode;

  override onLoad(): void {
    this._TaskInGame.active = !DataModelManager.getModel('GameInfoModel').isGuideGame();
    this._TaskProps.active = false;
    this.showDot();
    MessageCenter.addListen(this, this.onMissions, MessageIDS.MsgID_UpdateTaskRedDot);
  }

  private showDot(): void {
    this._TaskRedDot.active = DataModelManager.getModel('TaskModel').isShowTaskDot;
  }

  private onMissions([coins]: readonly [coins: number]): void {
    this.showDot();
    // With -1 the message was about the dot alone, which is refreshed by now. Any other number
    // goes on to the toast, 0 included.
    if (coins === -1) return;
    const [collect, unit] = ['Task_collect', 'Task_Coins'].map((key) => textOf(`TaskPanel.${key}`));
    setText(this._taskTips, `${collect} ${FormatNum(coins)} ${unit}`);
    this._TaskProps.active = true;
    this._TaskProps.y = DataModelManager.getModel('GameInfoModel').isFinishGame ? ABOVE : 0;
    this.scheduleOnce(this.hideTips, TELL_SECONDS);
  }

  /**
   * An arrow function in a field keeps `this` when the scheduler calls it, and hands over the same
   * function each time.
   */
  private readonly hideTips = (): void => {
    this._TaskProps.active = false;
  };

  _onTaskInGameTouchEnd(): void {
    MirvoFacade.getHallManager().reqFetchMissionMsgPara(false, false);
  }

  _onTaskPropsTouchEnd(): void {
    this.hideTips();
  }
}

registerComponent('MissionButton', MissionButton);
