import { ConstDefine } from '@/core/const/ConstDefine';
import { GameTypes } from '@/core/const/PublicEnum';
import { OfflineCtrl } from './OfflineCtrl';

/** One person against one or three computer players. */
export class ComputerCtrl extends OfflineCtrl {
  override WinNum = this.gameModel.playerNum > ConstDefine.PLAYER_TWO ? 2 : 1;

  override gameStart(): void {
    super.gameStart();
    this.CManager.initRobotTipSwitch();
  }

  override getDiceCountByStatus(seat: number): number {
    return this.CManager.getDiceCountByStatus(seat);
  }

  override computerGameOver(seat: number): void {
    this.computeComputerGameOver(seat);
    this.guideModel.saveWinData(GameTypes.GT_Computer);
  }

  override onExitGame(): void {
    this.CManager.onExitGame();
  }

  override notifyReport(overType: number): void {
    this.CManager.notifyReport(overType);
  }
}
