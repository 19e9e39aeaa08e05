/*
 * Takes the player out of a match and back to the lobby. The exit is reported from the roster and
 * the game first; then an online player gives up seat and room. Timers and cached messages are
 * dropped before the lobby is asked for, so that nothing the match had waiting runs on into it.
 */
import { GameTypes } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { TimerManager } from '@/core/util/TimerManager';
import { OverTypeByPlayerExit } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { withRooms } from '../online/rooms';
import { SNSReport } from '../reports/SNSReport';
import { ChessEmojiPool } from '../token/ChessEmojiPool';
import { MoveTrailManager } from '../token/MoveTrailManager';
import type { GameInfoModel } from './GameInfoModel';
import type { PlayerInfoModel } from './PlayerInfoModel';

/** Leaves a match for the lobby. Until that is there, the match can still be read. */
export function exitMatch(roster: PlayerInfoModel, game: GameInfoModel, callback?: () => void): void {
  ChessEmojiPool.getInstance().init();
  MoveTrailManager.getInstance().init();
  MirvoFacade.getLogger().info(`ExitGame isBackGround = ${roster.isBackGround}`);
  if (game.gameType !== GameTypes.GT_HandGuide) {
    SNSReport.reportPlayerExit(endOf(game), roster.GetSelfInfo());
  }
  if (game.isOnlineGame()) leaveTable();
  TimerManager.removeAllTimeCallBack();
  MessageCenter.clearAllCacheMessage();
  SceneManager.returnSelectScene(callback);
  UIManager.getInstance().hideTips();
}

/** How the match ends for this player, as the report names it. */
function endOf(game: GameInfoModel): number {
  // This test comes first: an online match with gameStartTime 0 counts as left before its start,
  // whatever isFinishGame says. A match without a server skips it, even at 0.
  if (game.isOnlineGame() && game.gameStartTime === 0) return OverTypeByPlayerExit.OT_PreStartFlee;
  return game.isFinishGame ? OverTypeByPlayerExit.OT_Normal : OverTypeByPlayerExit.OT_Flee;
}

/** Nobody waits for the server's answers. */
function leaveTable(): void {
  SNSReport.reportNetworkAverageSpeed(false);
  withRooms((rooms) => {
    // The seat is given up before the room.
    rooms.OnStandUp();
    rooms.LeaveRoom();
  });
}
