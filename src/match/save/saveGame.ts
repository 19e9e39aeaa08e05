import { ConstDefine } from '@/core/const/ConstDefine';
import { Status } from '@/core/const/PublicEnum';
import { GameStatus } from '../board/records';
import type { OfflineCtrl } from '../ctrl/OfflineCtrl';
import type { Chess } from '../token/Chess';
import type { SavedGame, SavedMatch, SavedPlayer } from './records';

/** Writes down where the match stands. */
export function saveGame(ctrl: OfflineCtrl): SavedGame {
  const { gameModel } = ctrl;
  const gameInfo = savedMatch(ctrl);
  const playersInfo = Array.from({ length: gameModel.playerNum }, (_, index) =>
    savedPlayer(ctrl, index, gameInfo),
  );
  return { savedName: gameModel.gameSavedName, gameInfo, playersInfo };
}

function savedMatch({ gameModel, playerModel, ContinuousTime }: OfflineCtrl): SavedMatch {
  return {
    gameType: gameModel.gameType,
    playerNum: gameModel.playerNum,
    color: gameModel.playerColor,
    names: [...gameModel.names],
    playerTypes: [...gameModel.playerTypes],
    teamCodes: [...gameModel.teamCodes],
    CurSeat: gameModel.CurSeat,
    gameStatus: GameStatus.cast,
    DiceCount: gameModel.DiceCount[gameModel.CurSeat],
    WinNum: gameModel.WinNum,
    LeaveID: [...playerModel.leaveID],
    winID: [...playerModel.winID],
    LocalSaveWinPlayer: [...playerModel.LocalSaveWinPlayer],
    moveingChessIndex: 0,
    ContinuousTime,
    gameRound: playerModel.GameRound,
    startTime: gameModel.gameStartTime,
    robotLevel: [...gameModel.robotLevel],
  };
}

/** One that was captured and is still on its way home is there already. */
const isOut = ({ CurrentStatus }: Chess) =>
  CurrentStatus === Status.Active || CurrentStatus === Status.Arrived;

/** A token that is on its way stands where it began; the match notes which one it is. */
function savedPlayer(ctrl: OfflineCtrl, index: number, match: SavedMatch): SavedPlayer {
  const { playerModel, checkerBoard, localPlayerView } = ctrl;
  const seat = playerModel.GetSeatId(index);
  const player = playerModel.getPlayer(seat);
  const tokens = checkerBoard.getPlayerChess(seat);
  const walking = tokens.find(
    (chess) => chess.CurrentStatus === Status.Active && chess.BeginMoveIndex !== chess.GridIndex,
  );
  if (walking) match.moveingChessIndex = walking.SelfIndex;
  return {
    PlaneNum: ConstDefine.PlayerChessMaxNum,
    CastPoint: [],
    CastPointNum: [],
    PlaneStatus: tokens.map((chess) => (isOut(chess) ? chess.CurrentStatus : Status.Inactive)),
    PlanePosIndex: tokens.map((chess) => (isOut(chess) ? chess.BeginMoveIndex : 0)),
    PlayerStatus: player?.playerState ?? 0,
    rank: player?.rank ?? -1,
    recordDicecounts: localPlayerView.playerManagerCom?.getRecordDice(seat) ?? [],
    KickCount: player?.KickCount ?? 0,
    BeKickedCount: player?.BeKickedCount ?? 0,
    arrivedCount: player?.arrivedCount ?? 0,
    useDoubleCast: player?.useDoubleCast ?? 0,
    useControlCast: player?.useControlCast ?? 0,
    useAvoidKick: player?.useAvoidKick ?? 0,
  };
}
