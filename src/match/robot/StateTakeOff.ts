import { Status } from '@/core/const/PublicEnum';
import { StateBase } from './StateBase';

/** Takes the first token out of the base. */
export class StateTakeOff extends StateBase<readonly [seat: number]> {
  override enter([seat]: readonly [seat: number]): void {
    const { checkerBoard } = this.gameCtrl;
    const chess = checkerBoard.getPlayerChess(seat).find((one) => one.CurrentStatus === Status.Inactive);
    if (chess) this.gameCtrl.TakeOffResult([seat, chess.SelfIndex]);
  }
}
