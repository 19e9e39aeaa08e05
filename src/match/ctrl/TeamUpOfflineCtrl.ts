import { ConstDefine } from '@/core/const/ConstDefine';
import { PlayerStates, Status } from '@/core/const/PublicEnum';
import type { SavedGame } from '../save/records';
import { TeamManager } from '../team/TeamManager';
import type { Chess } from '../token/Chess';
import { OfflineCtrl } from './OfflineCtrl';

const { CHESS_COUNT, TEAM_CHESS_COUNT, DiceCountByTakeOff } = ConstDefine;

/** Seconds before a computer player rolls again; a capture is watched to its end. */
const nextRollDelay = { capture: 3, other: 0.5 };

/** Two against two on one device: whose tokens are home goes on with those of his partner. */
export class TeamUpOfflineCtrl extends OfflineCtrl {
  readonly teamManager = new TeamManager(this);

  override gameStart(): void {
    super.gameStart();
    this.localPlayerView.initTeamSign();
    this.teamManager.initChessArrivedSign(this.checkerBoard);
  }

  override getCurSeatId(): number {
    return this.teamManager.isTeammatePlayerSeatId(this.checkerBoard, this.gameModel.CurSeat);
  }

  override playDiceResult(roll: number, isSix?: boolean): void {
    this.teamManager.playDiceResult(roll, isSix);
  }

  override onMoveChessEnd({ seatId, chess }: { seatId: number; chess: Chess }): void {
    this.teamManager.releasePartner(chess);
    this.teamManager.chessArrivedSigns(this.checkerBoard, seatId, chess);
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
    const { playerModel, gameModel } = this;
    const hasCaptured = this.canKickChess(seat, chess);
    if (this.currentRoll !== DiceCountByTakeOff && !playerModel.CanContinueDice) {
      this.nextPlayer();
      return;
    }
    playerModel.CanContinueDice = false;
    const delay = hasCaptured ? nextRollDelay.capture : nextRollDelay.other;
    playerModel.setPlayerState(gameModel.CurSeat, PlayerStates.PS_PlayDice, delay);
  }

  override onAllChessArrived({ playerIndex }: { playerIndex: number; chess: Chess }): void {
    this.teamManager.onAllChessArrived(playerIndex, this.checkerBoard, this.localPlayerView);
  }

  override nextPlayer(): void {
    this.ContinuousTime = 0;
    const turn = this.teamManager.nextTurn();
    if (turn) this.onPlayDice(turn);
  }

  override takeOffFinished(_seat: number, chess: Chess): void {
    this.teamManager.releasePartner(chess);
    super.takeOffFinished(this.gameModel.CurSeat, chess);
  }

  override onRconnectInfo(restored: { playerInfo: SavedGame }): void {
    super.onRconnectInfo(restored);
    this.teamManager.onRconnectInfo();
  }
}
