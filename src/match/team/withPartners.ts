import type { LocalRules } from '../ctrl/OfflineCtrl';
import type { SavedGame } from '../save/records';
import type { Chess } from '../token/Chess';
import { TeamManager } from './TeamManager';

/** Rules of a match on this device, played two against two: whose tokens are home goes on with those of his partner. */
export function withPartners<Rules extends LocalRules>(Rules: Rules) {
  return class extends Rules {
    readonly teamManager = new TeamManager(this);

    override gameStart(): void {
      super.gameStart();
      this.localPlayerView.initTeamSign();
      this.teamManager.initChessArrivedSign(this.checkerBoard);
    }

    override getCurSeatId(): number {
      return this.teamManager.isTeammatePlayerSeatId(this.checkerBoard, this.gameModel.CurSeat);
    }

    override playDiceResult(roll: number, canTakeOff?: boolean): void {
      this.teamManager.playDiceResult(roll, canTakeOff);
    }

    override takeOffFinished(_seat: number, chess: Chess): void {
      this.teamManager.releasePartner(chess);
      super.takeOffFinished(this.gameModel.CurSeat, chess);
    }

    override onMoveChessEnd(move: { seatId: number; chess: Chess }): void {
      this.teamManager.releasePartner(move.chess);
      this.teamManager.chessArrivedSigns(this.checkerBoard, move.seatId, move.chess);
      this.settleMove(move);
    }

    protected settleMove(move: { seatId: number; chess: Chess }): void {
      super.onMoveChessEnd(move);
    }

    override onAllChessArrived({ playerIndex }: { playerIndex: number; chess: Chess }): void {
      this.teamManager.onAllChessArrived(playerIndex, this.checkerBoard, this.localPlayerView);
    }

    override nextPlayer(): void {
      this.ContinuousTime = 0;
      this.ContinuousRecord = false;
      const turn = this.teamManager.nextTurn();
      if (turn) this.onPlayDice(turn);
    }

    override onRconnectInfo(restored: { playerInfo: SavedGame }): void {
      super.onRconnectInfo(restored);
      this.teamManager.onRconnectInfo();
    }
  };
}
