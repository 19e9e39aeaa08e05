import { ConstDefine } from '@/core/const/ConstDefine';
import type { LocalRules } from './OfflineCtrl';

/** Rules of a match on this device, played by one person against one or three computer players. */
export function withComputers<Rules extends LocalRules>(Rules: Rules) {
  return class extends Rules {
    override WinNum = this.gameModel.playerNum > ConstDefine.PLAYER_TWO ? 2 : 1;

    override gameStart(): void {
      super.gameStart();
      this.CManager.initRobotTipSwitch();
    }

    override getDiceCountByStatus(seat: number): number {
      return this.CManager.getDiceCountByStatus(seat);
    }

    override onExitGame(): void {
      this.CManager.onExitGame();
    }

    override notifyReport(overType: number): void {
      this.CManager.notifyReport(overType);
    }
  };
}
