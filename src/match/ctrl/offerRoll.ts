import { PlayerStates, Status } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import type { Checkerboard } from '../board/Checkerboard';
import type { ChangeState } from '../state/PlayerInfoModel';

/** The rules of a match on this device. */
export interface Offering {
  readonly checkerBoard: Checkerboard;
  nextPlayer(): void;
  onChangeState(change: ChangeState): void;
}

/** Has a seat choose what it does with the roll on the table, or passes the turn when that moves none of its tokens. */
export function offerRoll(rules: Offering, seatId: number, canTakeOff: boolean): void {
  const { checkerBoard } = rules;
  const inBase = canTakeOff ? checkerBoard.CurStatusCount(Status.Inactive, seatId) : 0;
  if (inBase === 0 && checkerBoard.getPlayerCanMoveList(seatId) === 0) {
    rules.nextPlayer();
    return;
  }
  const state = inBase > 0 ? PlayerStates.PS_TakeOff : PlayerStates.PS_SelMove;
  DataModelManager.getModel('PlayerInfoModel').notePlayerState(seatId, state);
  rules.onChangeState({ seatId, state, intervalTime: 0 });
}
