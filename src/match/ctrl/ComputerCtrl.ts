import { GameTypes } from '@/core/const/PublicEnum';
import { OfflineCtrl } from './OfflineCtrl';
import { withComputers } from './withComputers';

/** A game against the computer. */
export class ComputerCtrl extends withComputers(OfflineCtrl) {
  override computerGameOver(seat: number): void {
    this.computeComputerGameOver(seat);
    this.guideModel.saveWinData(GameTypes.GT_Computer);
  }
}
