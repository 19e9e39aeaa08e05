import { ConstDefine } from '@/core/const/ConstDefine';
import { PlayerStates, RobotStates, Status } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { chooseToken } from './chooseToken';
import { StateBase } from './StateBase';

type Roll = readonly [steps: number, seat: number, isDoubled: boolean];

/** Uses the roll: takes a token off, moves one, or passes the turn. */
export class StateSelMove extends StateBase<Roll> {
  override enter([steps, seat, isDoubled]: Roll): void {
    const { checkerBoard } = this.gameCtrl;
    const isSix = steps === ConstDefine.DiceCountByTakeOff;
    const takesOff =
      isSix && !this.isForMoving(isDoubled) && checkerBoard.CurStatusCount(Status.Inactive, seat) > 0;
    const canMove = checkerBoard.AutoMoveCount(seat, steps) > 0;
    if (!takesOff && !canMove) {
      this.pass();
      return;
    }
    const state = takesOff ? PlayerStates.PS_TakeOff : PlayerStates.PS_SelMove;
    DataModelManager.getModel('PlayerInfoModel').setPlayerState(seat, state);
    if (takesOff) this._owner.changeState(RobotStates.RS_TakeOff, [seat]);
    else this.move(seat, steps);
  }

  /** With items a six may be meant for a move. */
  private isForMoving(isDoubled: boolean): boolean {
    if (!this.gameModel.isLocalPropsGame() || isDoubled) return isDoubled;
    const { gameCtrl } = this;
    const isChosen = gameCtrl.CtrlState !== 0;
    gameCtrl.CtrlState = 0;
    return isChosen;
  }

  private move(seat: number, steps: number): void {
    const { checkerBoard } = this.gameCtrl;
    const chess = chooseToken(checkerBoard, seat, steps);
    if (!chess) {
      this.pass();
      return;
    }
    checkerBoard.MoveResult({
      seatId: seat,
      planeId: chess.SelfIndex,
      events: null,
      eventNum: 0,
      nextTurn: 0,
      step: steps,
      isAutomatic: true,
    });
  }

  private pass(): void {
    this._owner.changeState(RobotStates.RS_Wait);
    this.gameCtrl.nextPlayer();
  }
}
