import { ConstDefine } from '@/core/const/ConstDefine';
import { GameTypes, PlayerStates } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { LocalManager } from '@/core/storage/LocalManager';
import { AdConfirmKey } from '@/rewards/AdsModel';
import { withComputers } from '../../ctrl/withComputers';
import type { ChangeState } from '../../state/PlayerInfoModel';
import { PropsOfflineCtrl } from './PropsOfflineCtrl';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** A good moment to offer a video for items. */
    AutoShowPropsAdConfirm: undefined;
  }
}

const { MyLocalSeatID, PropsType } = ConstDefine;

/** A power game against the computer. */
export class PropsComputerCtrl extends withComputers(PropsOfflineCtrl) {
  protected override loadPrefabFinished(): void {
    super.loadPrefabFinished();
    const [bar] = this.propsCom?.propsItemInfoList ?? [];
    if (bar) bar.active = true;
  }

  override onChangeState(change: ChangeState): void {
    super.onChangeState(change);
    if (change.seatId !== MyLocalSeatID) this.onAutoAdConfirm();
  }

  /** The computer players' turns leave time for an offer. */
  private onAutoAdConfirm(): void {
    if (LocalManager.getAdConfirmAlertCount(AdConfirmKey.COMPUTER_AUTO) !== null) {
      MessageCenter.sendMessage(MessageIDS.MsgID_AutoShowPropsAdConfirm);
    }
  }

  protected override isShowTips(seat: number, state: number): boolean {
    const isOwnRoll = seat === MyLocalSeatID && state === PlayerStates.PS_PlayDice;
    return isOwnRoll && this.gameModel.LocalPropsTipsSwitch === 1 && this.guideModel.isRobotTips();
  }

  /** The player's own finds fly into his bar; a lucky number belongs nowhere. */
  protected override fliesToCorner(seat: number, itemId: number): boolean {
    return seat !== MyLocalSeatID || itemId === PropsType.LuckyNumData;
  }

  override computerGameOver(seat: number): void {
    this.computeComputerGameOver(seat);
    this.propsCom?.closePropsIcon();
    this.gamePanel.enableDic(false);
    this.gamePanel.hideHintNode(false);
    this.guideModel.saveWinData(GameTypes.GT_PropsComputer);
  }
}
