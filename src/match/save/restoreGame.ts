import { ConstDefine, PLAYER_TYPE } from '@/core/const/ConstDefine';
import { PlayerStates } from '@/core/const/PublicEnum';
import type { OfflineCtrl } from '../ctrl/OfflineCtrl';
import { giveTurn, noteRoll } from '../state/turn';
import { LOADED_MATCH, type SavedGame, type SavedMatch } from './records';

const { PS_PlayDice, PS_MoveChess, PS_DiceCourse, PS_Win } = PlayerStates;

/** Puts the running match where a saved one was left, and goes on with it. */
export function restoreGame(ctrl: OfflineCtrl, saved: SavedGame): void {
  const { gameModel, checkerBoard } = ctrl;
  const { gameInfo, playersInfo } = saved;
  takeMatch(ctrl, gameInfo);
  takePlayers(ctrl, saved);
  checkerBoard.OnRefreshPanel2();
  checkerBoard.initReconnectPlayerChess(playersInfo);
  checkerBoard.OnRefreshPanel1();
  noteRoll(gameModel, gameModel.CurSeat, gameInfo.DiceCount ?? 0);
  showTurn(ctrl, saved);
  ctrl.disposePlayerState(saved, ctrl.getCurSeatId());
}

function takeMatch(ctrl: OfflineCtrl, match: SavedMatch): void {
  const { gameModel, playerModel } = ctrl;
  giveTurn(gameModel, match.CurSeat);
  gameModel.gameStatus = match.gameStatus;
  gameModel.playState = LOADED_MATCH;
  gameModel.WinNum = match.WinNum;
  ctrl.ContinuousTime = match.ContinuousTime ?? 0;
  playerModel.GameRound = match.gameRound ?? 0;
  playerModel.leaveID = [...(match.LeaveID ?? [])];
  playerModel.LocalSaveWinPlayer = [...(match.LocalSaveWinPlayer ?? [])];
}

function takePlayers(ctrl: OfflineCtrl, { playersInfo }: SavedGame): void {
  const { playerModel } = ctrl;
  const winners: number[] = [];
  for (const [index, record] of playersInfo.entries()) {
    const seat = playerModel.GetSeatId(index);
    const player = playerModel.getPlayer(seat);
    if (!player) continue;
    playerModel.notePlayerState(seat, record.PlayerStatus);
    player.rank = record.rank;
    player.KickCount = record.KickCount ?? 0;
    player.BeKickedCount = record.BeKickedCount ?? 0;
    player.arrivedCount = record.arrivedCount ?? 0;
    if (record.PlayerStatus !== PS_Win) continue;
    player.isWin = 1;
    ctrl.finishGameNum++;
    winners[record.rank] = seat;
  }
  playerModel.winID = winners.filter((seat) => seat !== undefined);
}

/** Shows whose turn it is, with the rolls that belong to it. */
function showTurn(ctrl: OfflineCtrl, { playersInfo }: SavedGame): void {
  const { gameModel, playerModel, gamePanel, localPlayerView } = ctrl;
  const { CurSeat } = gameModel;
  const player = playerModel.getPlayer(CurSeat);
  localPlayerView.playerManagerCom?.playDice(CurSeat);
  gamePanel.resetDiceAnim(CurSeat);
  gamePanel.showDice(CurSeat);
  gamePanel.enableDic(player?.playerState === PS_PlayDice && player.playerType === PLAYER_TYPE.PT_NORMAL);
  for (const roll of playersInfo[ctrl.GetPlayerInfoIndex(CurSeat)]?.recordDicecounts ?? []) {
    if (!roll) continue;
    ctrl.ContinuousRecord = true;
    localPlayerView.ShowDiceSprite(CurSeat, roll);
  }
  // A die that was never thrown keeps the picture with which it waits.
  if (gameModel.DiceCount[CurSeat]) gamePanel.diceCom.showRoll();
}

/** Goes on with the turn that was interrupted; `seat` owns the tokens that are played. */
export function resumeTurn(ctrl: OfflineCtrl, { gameInfo }: SavedGame, seat: number): void {
  const { gameModel, playerModel, gamePanel } = ctrl;
  const { CurSeat, LastPrposDiceCount } = gameModel;
  const onTurn = playerModel.getPlayer(CurSeat);
  const steps = gameModel.DiceCount[CurSeat] ?? 0;
  if (!onTurn || onTurn.playerState === PS_PlayDice || steps === 0) {
    playerModel.notePlayerState(CurSeat, PS_PlayDice);
    ctrl.onChangeState({ seatId: CurSeat, state: PS_PlayDice, intervalTime: 0 });
    return;
  }
  const isDoubled = LastPrposDiceCount > 0;
  const roll = isDoubled ? steps / 2 : steps;
  gamePanel.hideHintNode(false);
  gamePanel.diceCom.setAniPoint(roll - 1);
  const isWalking = playerModel.getPlayerState(seat) === PS_MoveChess;
  if (isWalking && endWalk(ctrl, seat, gameInfo.moveingChessIndex, steps)) return;
  if (onTurn.playerState === PS_DiceCourse && ctrl.isThirdSix) ctrl.nextPlayer();
  else ctrl.playDiceResult(roll, roll === ConstDefine.DiceCountByTakeOff && !isDoubled);
}

/** Puts a token at the end of its interrupted walk; false when it is nowhere. */
function endWalk(ctrl: OfflineCtrl, seat: number, index: number, steps: number): boolean {
  const { checkerBoard } = ctrl;
  const chess = checkerBoard.getChess(seat, index);
  const from = chess && checkerBoard.squareOf(chess);
  if (!chess || !from) return false;
  from.DeleteChess(chess);
  chess.GridIndex += steps;
  chess.BeginMoveIndex = chess.GridIndex;
  const to = checkerBoard.squareOf(chess);
  if (to) chess.node.position = to.MapPos;
  ctrl.onMoveChessEnd({ seatId: seat, chess });
  return true;
}
