import { AdModeKey, GameTypes, SaveAdCount } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { GameResultReport } from '@/login/reports/GameResultReport';
import { LocalGameOverType } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { AdManager } from '@/rewards/AdManager';
import { textOf } from '@/text';
import { rollAmongRobots } from '../dice/localDice';
import { isBeginner } from '../guide/computerRecord';
import { savedComputerGame } from '../save/savedGames';
import { leave, tellThatNothingWasSaved } from './leaveLocalGame';
import type { OfflineCtrl } from './OfflineCtrl';

/** What is different when the computer plays: its dice, and how the player leaves it. */
export class ComputerManager {
  constructor(private readonly GameCtrl: OfflineCtrl) {}

  getDiceCountByStatus(seat: number): number {
    return rollAmongRobots(this.GameCtrl, seat);
  }

  /** Leaves a finished match; else asks whether to save it. The match goes on meanwhile. */
  onExitGame(): void {
    if (this.GameCtrl.gameModel.isFinishGame) {
      this.leave();
      return;
    }
    UIManager.getInstance().ShowWindow(windowID.WindowID_Alert, {
      mainText: textOf('AlertText.Common_Game_Computer_SaveGame'),
      confirmText: textOf('AlertText.Button_Common_Yes'),
      cancelText: textOf('AlertText.Button_Common_No'),
      confirmCallback: () => this.saveAndLeave(),
      cancelCallback: () => this.giveUp(),
    });
    AdManager.getInstance().loadBannerAds250(SaveAdCount.BannerExitComputer, AdModeKey.Computer);
  }

  private saveAndLeave(): void {
    const { GameCtrl } = this;
    AdManager.getInstance().closeBannerAds();
    // It may have ended while the question was open.
    const isOver = GameCtrl.gameModel.isFinishGame || !GameCtrl.playerModel.GetSelfInfo();
    if (!isOver && !savedComputerGame.write(GameCtrl.getSaveData())) {
      tellThatNothingWasSaved();
      return;
    }
    GameCtrl.quitReport('custom_game_quit');
    this.leave();
  }

  private giveUp(): void {
    const { gameModel, guideModel } = this.GameCtrl;
    AdManager.getInstance().closeBannerAds();
    const wasOver = gameModel.isFinishGame;
    gameModel.isFinishGame = true;
    if (!wasOver) guideModel.saveWinData(gameModel.gameType);
    this.GameCtrl.quitReport('custom_game_quit');
    if (!wasOver) this.GameCtrl.notifyReport(LocalGameOverType.LGOT_Leave);
    this.leave();
    if (!wasOver) GameResultReport.reportResult(false);
  }

  private leave(): void {
    leave(this.GameCtrl, GameTypes.GT_Computer);
  }

  /** Tells the statistics how a match against the computer has ended. */
  notifyReport(_overType: number): void {}

  /** Shows the tips to a player who has not yet won against the computer. */
  initRobotTipSwitch(): void {
    const { guideModel } = this.GameCtrl;
    const power = isBeginner(LocalManager.getRobotProps());
    const classic = isBeginner(LocalManager.getRobotClassic());
    guideModel.setRobotPropsStatus(power);
    guideModel.setRobotClassicStatus(classic);
    MirvoFacade.getLogger().info(`initRobotTipSwitch power = ${power} classic = ${classic}`);
  }
}
