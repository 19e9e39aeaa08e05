import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS, type PayloadOf } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { toast } from '@/core/ui/toast';
import { textOf } from '@/text';
import { tokenNamed } from '../board/queries';
import { TeamManager } from '../team/TeamManager';
import type { Chess } from '../token/Chess';
import type { OnlineCtrl } from './OnlineCtrl';
import type { ServerMove } from './turnNotices';

/** The rules of an online match, played two against two: whose tokens are home goes on with those of his partner. */
export function withTeams(Rules: new () => OnlineCtrl): new () => OnlineCtrl {
  return class TeamOnlineCtrl extends Rules {
    readonly teamManager = new TeamManager(this);

    override gameStart(): void {
      super.gameStart();
      this.localPlayerView.initTeamSign();
      this.teamManager.initChessArrivedSign(this.checkerBoard);
    }

    protected override playedBy(seat: number): number {
      return this.teamManager.isTeammatePlayerSeatId(this.checkerBoard, seat);
    }

    override TakeOffResult([seat, token]: readonly [seat: number, token: number]): void {
      super.TakeOffResult([this.playedBy(seat), token]);
    }

    override takeOffFinished(seat: number, chess: Chess): void {
      this.teamManager.releasePartner(chess);
      super.takeOffFinished(seat, chess);
    }

    protected override checkMoveResult(move: ServerMove): void {
      const chess = tokenNamed(this.checkerBoard, move.seatId, move.planeId);
      if (chess) this.showArrival(chess);
      super.checkMoveResult(move);
    }

    override onMoveChessEnd(move: PayloadOf<'MoveChessEnd'>): void {
      this.showArrival(move.chess);
      super.onMoveChessEnd(move);
    }

    private showArrival(chess: Chess): void {
      this.teamManager.releasePartner(chess);
      this.teamManager.chessArrivedSigns(this.checkerBoard, chess.seatId, chess);
    }

    /** The seat goes on for its partner. */
    override onPlayerFinishedGame(seat: number): void {
      this.teamManager.onPlayerFinishedGame(this.localPlayerView, this.checkerBoard, seat);
    }

    /** Whoever leaves is played for: his tokens stay his partner's. */
    override onOtherPlayerExit(left: PayloadOf<'OnOtherExit'>): void {
      const player = this.playerModel.getPlayer(left.localseatID);
      if (this.gameModel.canReady || !player) {
        super.onOtherPlayerExit(left);
        return;
      }
      player.hasLeft = true;
      MessageCenter.sendMessage(MessageIDS.MsgID_AddPlayerInfo, [left.localseatID], false);
      this.localPlayerView.initTeamSign();
    }

    override onRconnectInfo(restored: PayloadOf<'RconnectInfo'>): void {
      // Who is home is offered his partner's tokens at once: he must be known by then.
      this.localPlayerView.initTeamSign();
      super.onRconnectInfo(restored);
      this.localPlayerView.initTeamSign();
      this.teamManager.onRconnectInfo();
    }

    override onExitGame(): void {
      const { phase } = DataModelManager.getModel('PartyModel').party;
      const isFound = phase === 'plays' && this.gameModel.gameStartTime === 0;
      if (phase === 'gathers' || phase === 'searches') this.teamManager.onExitGame();
      else if (isFound) toast(textOf('TeamUp2V2.Teamup_Matching_leave_content'));
      else super.onExitGame();
    }
  };
}
