import { ConstDefine } from '@/core/const/ConstDefine';
import { Status } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import type { Point } from '@/engine';
import { textOf } from '@/text';
import { isSeatHome } from '../board/arrivals';
import type { Checkerboard } from '../board/Checkerboard';
import { awardExperience } from '../board/experience';
import { currentRoll, tokenNamed } from '../board/queries';
import type { FinishEvent } from '../board/records';
import { recordRoll } from './recordRoll';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** A token of a seat has come home, at a place of the board. */
    MsgID_PlayerChessArrive: [seat: number, place: Point];
    /** Something is said over a seat; `system` marks what the game says itself. */
    ShowChatText: [seat: number, text: string, system?: boolean];
  }
}

/** A token has come home. */
export const EventFinish = {
  /** `seat` owns the token. */
  DisposeEvent(board: Checkerboard, seat: number, { PlaneID }: FinishEvent): void {
    const chess = tokenNamed(board, seat, PlaneID.tvalue);
    const square = chess && board.squareOf(chess);
    if (!chess || !square) return;
    chess.SetArrived();
    board.PlayerChessArrive(seat);
    MessageCenter.sendMessage(MessageIDS.MsgID_PlayerChessArrive, [seat, square.MapPos]);
    awardExperience(board, seat, square, 'arrivedChessExp');
    if (isSeatHome(board, seat)) {
      board.gameCtrl?.onPlayerFinishedGame(seat);
      askToHelpPartner(board, seat);
    }
    recordRoll(board, currentRoll(board));
  },
};

/** In two-against-two games the player goes on for his partner. */
function askToHelpPartner(board: Checkerboard, seat: number): void {
  if (seat !== 0 || !board.gameModel.isTeamUp()) return;
  const team = board.playerModel.getPlayer(seat)?.TeamCode ?? 0;
  if ((board.TeamCurStatusCount(Status.Arrived, team) ?? 0) >= ConstDefine.TEAM_CHESS_COUNT) return;
  const text = textOf('Tips.Tips_Game_TeamUp_HelpTeammate');
  MessageCenter.sendMessage(MessageIDS.MsgID_ShowChatText, [0, text, true]);
}
