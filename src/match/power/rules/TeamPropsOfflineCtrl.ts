import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { isSeatHome } from '../../board/arrivals';
import type { SavedGame } from '../../save/records';
import { TeamManager } from '../../team/TeamManager';
import type { Chess } from '../../token/Chess';
import { PropsOfflineCtrl } from './PropsOfflineCtrl';
import type { SavedPowerGame } from './savedItems';

/** A power game of two against two: whose tokens are home goes on, with all his items, for his partner. */
export class TeamPropsOfflineCtrl extends PropsOfflineCtrl {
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

  override onMoveChessEnd(move: { seatId: number; chess: Chess }): void {
    this.teamManager.releasePartner(move.chess);
    this.teamManager.chessArrivedSigns(this.checkerBoard, move.seatId, move.chess);
    super.onMoveChessEnd(move);
  }

  /** Whoever is home plays on for his partner. */
  protected override isSeatFinished(): boolean {
    return false;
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

  override takeOffFinished(_seat: number, chess: Chess): void {
    this.teamManager.releasePartner(chess);
    super.takeOffFinished(this.gameModel.CurSeat, chess);
  }

  /** A seat whose tokens are home has shielded its partner's, who may have shielded them himself since. */
  protected override dropOldShield(seat: number): void {
    const { playerModel, checkerBoard } = this;
    const player = playerModel.getPlayer(seat);
    if (!player?.AvoidKickSwitch || player.PlayerRound === playerModel.GameRound) return;
    player.AvoidKickSwitch = false;
    const partner = isSeatHome(checkerBoard, seat) ? playerModel.getTeamPlayer(seat) : undefined;
    if (partner?.AvoidKickSwitch) return;
    MessageCenter.sendMessage(MessageIDS.MsgID_ShowAvoidKickProps, [partner?.seatId ?? seat, 0]);
  }

  override onRconnectInfo(restored: { playerInfo: SavedGame }): void {
    super.onRconnectInfo(restored);
    this.teamManager.onRconnectInfo();
  }

  protected override initPropsGamePanel(saved: SavedPowerGame): void {
    super.initPropsGamePanel(saved);
    for (const { seatId, AvoidKickSwitch } of this.playerModel.players()) {
      const partner = this.playerModel.getTeamPlayer(seatId);
      if (AvoidKickSwitch && partner && isSeatHome(this.checkerBoard, seatId))
        this.showShields(partner.seatId);
    }
  }
}
