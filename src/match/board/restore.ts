/*
 * Rebuilds a running match from seat snapshots, which come from the game server or from a saved
 * game. Seats go first: each record is matched to a local seat, then its rolls and tokens are put
 * back, or only its place if it has lost online. Tokens end either on a square of their path or in
 * their base, both without motion. The turn is restored separately from the seconds and status in
 * the game model, so that the die, the hints and the countdown ring agree with them.
 */
import { PlayerReconnecStatus, PlayerStates, Status } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { UITool } from '@/core/util/UITool';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { exists } from '../state/exists';
import { noteRoll } from '../state/turn';
import type { Chess } from '../token/Chess';
import { isSeatHome } from './arrivals';
import type { Checkerboard } from './Checkerboard';
import { GameStatus, hasTurn, type SeatSnapshot } from './records';

/** Takes the board from the server's snapshot. */
export function reconnect(board: Checkerboard, records: readonly SeatSnapshot[]): void {
  board.gameModel.reconnectState = true;
  board.onReplayGame();
  board.OnRefreshPanel();
  board.playerManagerCom?.onReconnect(records);
  board.initReconnectPlayerChess(records);
  board.updateGameStatus();
}

/** Puts the tokens where a snapshot says. */
export function restoreSeats(board: Checkerboard, records: readonly SeatSnapshot[]): void {
  const { gameModel, playerModel } = board;
  if (!board.playerChess) return;
  for (const [index, record] of records.entries()) {
    // Without a local seat, the record's position in the list counts as the server seat and is
    // converted.
    const seat = record.localSeatID ?? playerModel.GetLocalSeatFrom(index, gameModel.playerNum);
    if (!exists('seat', seat, gameModel.playerMaxCount)) continue;
    // The status is compared only online, because saved games use another enum for it. Such a seat
    // gets its place and neither rolls nor tokens; Rank counts from 0, so 2 is shown as 3.
    if (gameModel.isOnlineGame() && record.PlayerStatus === PlayerReconnecStatus.PS_Watching_Lose) {
      board.onShowPlayerRank([seat, (record.Rank ?? 0) + 1]);
      continue;
    }
    if (seat === gameModel.CurSeat) restoreRolls(board, seat, record);
    restoreTokens(board, seat, record);
  }
}

function restoreRolls(
  board: Checkerboard,
  seat: number,
  { CastPoint = [], CastPointNum }: SeatSnapshot,
): void {
  const { gameModel, gameCtrl, gamePanel, localPlayerView } = board;
  // Only a plain number limits the list; an array or a missing count leaves no rolls. With
  // CastPoint [6, 6, 3] and CastPointNum 2, the rolls are [6, 6] and the last is 6.
  const rolls = Array.from(CastPoint).slice(0, typeof CastPointNum === 'number' ? CastPointNum : 0);
  const last = rolls.at(-1);
  board.playerManagerCom?.hideDice(seat);
  if (last === undefined) {
    if (hasTurn(gameModel.gameStatus)) gamePanel.resetDiceAnim(seat);
    return;
  }
  // Only the newest roll is noted as steps, doubled while LastPrposDiceCount is positive: 6
  // becomes 12. The sprites below still show the plain rolls.
  noteRoll(gameModel, seat, gameModel.LastPrposDiceCount > 0 ? 2 * last : last);
  if (gameCtrl) gameCtrl.ContinuousRecord = true;
  for (const roll of rolls) localPlayerView.ShowDiceSprite(seat, roll);
}

function restoreTokens(board: Checkerboard, seat: number, record: SeatSnapshot): void {
  const { gameModel, playerModel } = board;
  const root = board.playerChess?.getChessRoot(seat);
  if (!root) return;
  const { PlayerStatus, PlaneNum } = record;
  const hasLeft =
    PlayerStatus === PlayerStates.PS_Leave ||
    (gameModel.isOnlineGame() && PlayerStatus === PlayerReconnecStatus.PS_Leave);
  root.active = !hasLeft && PlaneNum > 0;
  if (!root.active) return;
  // The lists are read by SelfIndex, not by loop position. A token without a status entry counts
  // as inactive, and one without a path index gets 0.
  for (const chess of board.getPlayerChess(seat).slice(0, PlaneNum)) {
    chess.SetDisplay();
    const status = record.PlaneStatus[chess.SelfIndex] ?? Status.Inactive;
    board.updateChessStatus(seat, chess, status, record.PlanePosIndex[chess.SelfIndex] ?? 0);
  }
  // Has to follow the loop, because the count depends on the statuses that the loop restores.
  const player = playerModel.getPlayer(seat);
  if (player) player.arrivedCount = board.CurStatusCount(Status.Arrived, seat);
  if (isSeatHome(board, seat)) board.gameCtrl?.onPlayerFinishedGame(seat);
}

/** Puts a token on the board or into its base, without any motion. */
export function placeToken(
  board: Checkerboard,
  seat: number,
  chess: Chess,
  status: Status,
  pathIndex: number,
): void {
  const square = board.squareAt(seat, pathIndex);
  const isOnBoard = status === Status.Active || status === Status.Arrived;
  if (isOnBoard && !square) {
    MirvoFacade.getLogger().info(`snapshot with a token of seat ${seat} at path index ${pathIndex}`);
  }
  // An active or arrived token whose path index has no square is logged and goes to the base, so
  // none is left without a place.
  if (!isOnBoard || !square) {
    putIntoBase(board, chess);
    return;
  }
  if (status === Status.Arrived) chess.SetArrived();
  else chess.SetActive();
  // A position is relative to the parent, so the token has to hang under mapPoint before it takes
  // the square's position.
  board.changeParent(chess.node, board.mapPoint);
  chess.GridIndex = pathIndex;
  chess.BeginMoveIndex = pathIndex;
  chess.node.position = square.MapPos;
  square.OverlayChess(chess);
}

/** Wherever a token is or flies, it stands in its base again. */
export function putIntoBase(board: Checkerboard, chess: Chess): void {
  // No square is told here. A caller whose token stands on one has to take it off first, as
  // removeTokens does, while GridIndex is still the old one.
  const { seatId, SelfIndex, node } = chess;
  chess.CurrentStatus = Status.Inactive;
  chess.GridIndex = 0;
  chess.SetSpriteNode();
  chess.aniSprite.setPosition(0, 0);
  board.changeParent(node, board.playerChess?.getChessRoot(seatId) ?? null);
  node.scale = 1;
  const place = board.beginPos[seatId]?.[SelfIndex];
  if (place) node.position = place;
  UITool.SetNodeLevel(node, 0);
}

/** Shows whose turn it is, and what he may do. */
export function restoreTurn(board: Checkerboard): void {
  const { gameModel, playerModel, gamePanel, gameCtrl } = board;
  const { CurSeat: seat, LeftRecallSecond, CastSecond, MoveSecond } = gameModel;
  if (seat === 0) {
    // The undo button takes the seconds over.
    MessageCenter.sendMessage(MessageIDS.MsgID_RefreshUndoTime, '', false);
    // Seconds left for an undo come before the game status: the roll stays visible, the die is
    // locked, isSelDice marks the player as waiting, and neither branch below runs.
    if (LeftRecallSecond !== 0) {
      playerModel.setPlayerState(seat, PlayerStates.PS_PlayDice);
      showTimeLeft(board, seat, CastSecond);
      gamePanel.enableDic(false);
      gamePanel.hideHintNode(false);
      gamePanel.diceCom.showRoll();
      if (gameCtrl) gameCtrl.isSelDice = true;
      return;
    }
  }
  if (gameModel.gameStatus === GameStatus.cast) {
    playerModel.setPlayerState(seat, PlayerStates.PS_PlayDice);
    showTimeLeft(board, seat, CastSecond);
    gamePanel.enableDic(true);
  } else if (gameModel.gameStatus === GameStatus.move) {
    board.playerManagerCom?.playDice(seat);
    gamePanel.hideDice();
    gamePanel.showDice(seat);
    gamePanel.hideHintNode(false);
    gamePanel.enableDic(false);
    // Only seat 0 gets this call; for other seats the roll is merely shown.
    if (seat === 0) board.OnCastResultMove(0, 0, 0);
    showTimeLeft(board, seat, seat === 0 ? MoveSecond : CastSecond);
    gamePanel.diceCom.showRoll();
  }
}

/** `total` is what the seat's ring counts down from. */
function showTimeLeft({ gameModel, playerManagerCom }: Checkerboard, seat: number, total: number): void {
  // With 5 of 20 seconds left the ring gets 0.25. A total of 0 gives 0, which avoids dividing by
  // it, and 25 of 20 is cut to 1.
  const part = total > 0 ? gameModel.LeftSecond / total : 0;
  playerManagerCom?.setFillRange(seat, Math.min(1, Math.max(0, part)));
}
