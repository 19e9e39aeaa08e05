import { ConstDefine, PLAYER_TYPE } from '@/core/const/ConstDefine';
import { AdModeKey, GameTypes, SaveAdCount, Status } from '@/core/const/PublicEnum';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { ComputerSubTypes, LocalGameOverType, LocalGameSubTypes, ReportType } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { AdManager } from '@/rewards/AdManager';
import { textOf } from '@/text';
import { rollAmongRobots } from '../dice/localDice';
import { isBeginner } from '../guide/computerRecord';
import { GameResultReport } from '../reports/GameResultReport';
import { SNSReport } from '../reports/SNSReport';
import { savedComputerGame } from '../save/savedGames';
import { endMatch } from '../state/turn';
import { isUnderWay, leave, tellThatNothingWasSaved } from './leaveLocalGame';
import type { OfflineCtrl } from './OfflineCtrl';

/** What is different when the computer plays: its dice, and how the player leaves it. */
export class ComputerManager {
  constructor(private readonly GameCtrl: OfflineCtrl) {}

  getDiceCountByStatus(seat: number): number {
    return rollAmongRobots(this.GameCtrl, seat);
  }

  /** Asks whether to save a match that is under way. It goes on meanwhile. */
  onExitGame(): void {
    if (!isUnderWay(this.GameCtrl)) {
      this.leave();
      return;
    }
    const ads = AdManager.getInstance();
    UIManager.getInstance().ask({
      mainText: textOf('AlertText.Common_Game_Computer_SaveGame'),
      confirmText: textOf('AlertText.Button_Common_Yes'),
      cancelText: textOf('AlertText.Button_Common_No'),
      confirmCallback: () => this.saveAndLeave(),
      cancelCallback: () => this.giveUp(),
      dismissCallback: () => {},
      closed: () => ads.closeBannerAds(),
    });
    ads.loadBannerAds250(SaveAdCount.BannerExitComputer, AdModeKey.Computer);
  }

  private saveAndLeave(): void {
    const { GameCtrl } = this;
    // It may have ended while the question was open.
    if (isUnderWay(GameCtrl)) {
      if (!savedComputerGame.write(GameCtrl.getSaveData())) {
        tellThatNothingWasSaved();
        return;
      }
      GameCtrl.notifySaveReport();
    }
    GameCtrl.quitReport('custom_game_quit');
    this.leave();
  }

  private giveUp(): void {
    const { gameModel, guideModel } = this.GameCtrl;
    const wasOver = gameModel.isFinishGame;
    endMatch(gameModel);
    if (!wasOver) guideModel.saveWinData(gameModel.gameType);
    this.GameCtrl.quitReport('custom_game_quit');
    if (!wasOver) this.GameCtrl.notifyReport(LocalGameOverType.LGOT_Leave);
    this.leave();
    if (!wasOver) GameResultReport.reportResult(false);
  }

  private leave(): void {
    leave(this.GameCtrl, GameTypes.GT_Computer);
  }

  /** Tells the statistics how a match against the computer has ended, and for each of its seats. */
  notifyReport(overType: number): void {
    const { gameModel, playerModel, checkerBoard } = this.GameCtrl;
    const { CST_Two, CST_Four } = ComputerSubTypes;
    const isDuel = gameModel.playerNum === ConstDefine.PLAYER_TWO;
    SNSReport.notifyReport(ReportType.ComputerSnsType, isDuel ? CST_Two : CST_Four);
    const { CST_Local, CST_LocalPowerup } = LocalGameSubTypes;
    const kind = gameModel.mode.items ? CST_LocalPowerup : CST_Local;
    const round = SNSReport.uuid(20, 10);
    for (const player of playerModel.players()) {
      const { seatId } = player;
      const playerType = seatId === 0 ? PLAYER_TYPE.PT_NORMAL : PLAYER_TYPE.PT_ROBOT;
      const out = checkerBoard.CurStatusCount(Status.Active, seatId);
      const home = checkerBoard.CurStatusCount(Status.Arrived, seatId);
      SNSReport.localGameReport(round, kind, player, overType, playerType, out, home);
    }
  }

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
