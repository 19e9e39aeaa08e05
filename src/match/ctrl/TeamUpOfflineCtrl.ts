import { ConstDefine } from '@/core/const/ConstDefine';
import { Status } from '@/core/const/PublicEnum';
import { withPartners } from '../team/withPartners';
import type { Chess } from '../token/Chess';
import { OfflineCtrl } from './OfflineCtrl';

const { CHESS_COUNT, TEAM_CHESS_COUNT } = ConstDefine;

/** Seconds before a computer player rolls again; a capture is watched to its end. */
const nextRollDelay = { capture: 3, other: 0.5 };

/** Two against two on one device. */
export class TeamUpOfflineCtrl extends withPartners(OfflineCtrl) {
  protected override settleMove({ seatId, chess }: { seatId: number; chess: Chess }): void {
    this.onChessArrived(seatId, chess, () => this.dealChessArrived(seatId, chess));
  }

  /** Settles a move; `then` goes on with the turn, unless the team has won with it. */
  onChessArrived(seat: number, chess: Chess, then: () => void): void {
    const { checkerBoard, gameModel, playerModel } = this;
    if (chess.GridIndex === gameModel.playerMaxGrid - 1) {
      chess.SetArrived();
      playerModel.CanContinueDice = true;
      checkerBoard.PlayerChessArrive(seat);
      if (checkerBoard.CurStatusCount(Status.Arrived, seat) === CHESS_COUNT) {
        this.onAllChessArrived({ playerIndex: seat, chess });
      }
    }
    checkerBoard.squareOf(chess)?.OverlayChess(chess);
    const team = playerModel.getPlayer(seat)?.TeamCode ?? 0;
    if (checkerBoard.TeamCurStatusCount(Status.Arrived, team) === TEAM_CHESS_COUNT) return;
    if (!this.ContinuousRecord) {
      this.ContinuousRecord = true;
      this.localPlayerView.ShowDiceSprite(gameModel.CurSeat, this.currentRoll);
    }
    then();
  }

  override dealChessArrived(seat: number, chess: Chess): void {
    const hasCaptured = this.canKickChess(seat, chess);
    this.endMove(this.currentRoll, hasCaptured ? nextRollDelay.capture : nextRollDelay.other);
  }
}
