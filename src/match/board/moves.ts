import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { PlayerStates, Status } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { UITool } from '@/core/util/UITool';
import { call, delay, type GameNode, moveTo, sequence } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { Chess } from '../token/Chess';
import type { Checkerboard } from './Checkerboard';
import type { MapGrid } from './MapGrid';
import type { GameEvent } from './records';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** Closes the frame around a token with [0]; draws it with [1, node, square index]. */
    InitSelectedBox: [flag: number, node?: GameNode, squareIndex?: number];
    /** Hides the item in use with [0, seat]; shows it at a token with [1, seat, node, kind]. */
    SetPlayerShowPropsIcon: [flag: number, seat: number, node?: GameNode, itemId?: number];
    /** A walk has ended. */
    MoveChessEnd: { seatId: number; chess: Chess; nextTurn: number };
    /** A token stands on its start square. */
    TakeOffFinished: [seat: number, chess: Chess];
  }
}

/** A move, as the rules or the server order it. */
export interface Move {
  seatId: number;
  /** Number of the token within its seat. */
  planeId: number;
  step: number;
  /** Seat that is on turn afterwards: online; -1 none. */
  nextTurn: number;
  /** What the server says that the move brings about. */
  events?: readonly GameEvent[] | null;
  eventNum: number;
  /** Path index after the move, as the server knows it. */
  posIndex?: number;
}

/** In front of all other tokens. */
const MOVING_LEVEL = 500;

/** Seconds for each step during which messages wait. A hop takes less, so that the end of the walk comes first. */
const HOLD_SECONDS = 0.25;

/** A hop: a moment on each square, and the way between them. */
const hopSeconds = { pause: 0.02, flight: 0.12 };
const takeOffSeconds = { crouch: 0.13, flight: 0.16 };

export function startMove(board: Checkerboard, move: Move): void {
  const { gameModel, playerModel } = board;
  const { seatId, planeId, nextTurn } = move;
  const log = MirvoFacade.getLogger();
  if (!gameModel.isTeamUp() && seatId !== gameModel.CurSeat) {
    log.info(`MoveResult of seat ${seatId} while seat ${gameModel.CurSeat} is on turn`);
    return;
  }
  MessageCenter.sendMessage(MessageIDS.MsgID_InitSelectedBox, [0]);
  const chess = board.getChess(seatId, planeId);
  const square = chess && board.squareAt(seatId, chess.GridIndex);
  if (!chess || !square) {
    log.info(`MoveResult without a token or square: seat ${seatId} token ${planeId}`);
    return;
  }
  board.eventNum = move.eventNum;
  board.gameEvents = move.events ?? [];
  if (move.posIndex !== undefined && chess.GridIndex >= move.posIndex) {
    log.info(`MoveResult from ${chess.GridIndex}, the server says to ${move.posIndex}`);
  }
  if (playerModel.UsedPropsItemID > 0) {
    const item = playerModel.UsedPropsItemID;
    MessageCenter.sendMessage(MessageIDS.MsgID_SetPlayerShowPropsIcon, [1, seatId, chess.node, item], false);
  }
  MessageCenter.setGlobalCacheMessage(true);
  UITool.SetNodeLevel(chess.node, MOVING_LEVEL);
  chess.SetSpriteScale(1);
  square.DeleteChess(chess);
  for (const other of board.getPlayerChess(seatId)) {
    other.CanNotClick();
    if (other.CurrentStatus === Status.Active) board.squareOf(other)?.ChessInSamePos();
  }
  if (chess.GridIndex >= gameModel.playerMaxGrid - 1) chess.CloseProtectiveCover();
  // The path may end before the move does.
  const steps = Math.max(1, Math.min(move.step, gameModel.playerMaxGrid - 1 - chess.GridIndex));
  board.scheduleOnce(MessageCenter.getRelease(), HOLD_SECONDS * steps);
  board.moveAnitTime = 1;
  playerModel.setPlayerState(seatId, PlayerStates.PS_MoveChess, 0, false);
  chess.BeginMoveIndex = chess.GridIndex;
  walk(board, seatId, chess, steps, nextTurn);
}

export function walk(board: Checkerboard, seat: number, chess: Chess, steps: number, nextTurn: number): void {
  board.curChess = chess;
  chess.SetSpritePosition();
  chess.ani.play('UI_Chess_MoveOn');
  changeParent(chess.node, board.mapPoint);
  const onStep = () => {
    if (board.moveAnitTime < steps) {
      board.moveAnitTime++;
      walk(board, seat, chess, steps, nextTurn);
    } else {
      endWalk(board, seat, chess, nextTurn);
    }
  };
  hop(board, chess.ChessColor, onStep, steps);
}

function endWalk(board: Checkerboard, seatId: number, chess: Chess, nextTurn: number): void {
  board.moveAnitTime = 1;
  chess.BeginMoveIndex = chess.GridIndex;
  if (board.squareOf(chess)?.isSpecialPoint) {
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_move_safe);
  }
  board.safeGridTip(chess);
  MessageCenter.sendMessage(MessageIDS.MsgID_MoveChessEnd, { seatId, chess, nextTurn }, false);
}

export function hop(board: Checkerboard, seat: number, onStep: () => void, steps: number): void {
  const chess = board.curChess;
  if (!chess) return;
  const next = chess.GridIndex + 1;
  if (next >= (board.playerGrids[seat]?.length ?? 0)) {
    MirvoFacade.getLogger().info(`moveEvent beyond the path: seat ${seat} index ${next} steps ${steps}`);
    onStep();
    return;
  }
  chess.GridIndex = next;
  const square = board.squareAt(seat, next);
  if (!square) {
    MirvoFacade.getLogger().info(`moveEvent without a square: seat ${seat} index ${next}`);
    onStep();
    return;
  }
  UISoundManager.getInstance().playEffect(AudioEffectName.Effect_chess_jump);
  const isLast = board.moveAnitTime >= steps;
  const arrive = () => {
    if (isLast) rest(board, chess, square);
    onStep();
  };
  const { pause, flight } = hopSeconds;
  const { x, y } = square.MapPos;
  chess.node.stopAllActions();
  chess.node.runAction(sequence(delay(pause), moveTo(flight, x, y), delay(pause), call(arrive)));
}

/** Shows that a token has reached its square, what it weighs, and whether it is safe there. */
function rest({ gameModel }: Checkerboard, chess: Chess, square: MapGrid): void {
  const isHome = chess.GridIndex === gameModel.playerMaxGrid - 1;
  chess.ani.play(isHome ? 'UI_Chess_ziji' : 'UI_Chess_Land');
  if (square.isSpecialPoint) chess.attackAnim.play('FX_safe');
}

export function takeOff(board: Checkerboard, seat: number, index: number): void {
  const { gameModel, playerModel } = board;
  const chess = board.getChess(seat, index);
  const start = board.squareAt(seat, 0);
  if (!chess || !start) {
    MirvoFacade.getLogger().info(`takeOff without a token: seat ${seat} token ${index}`);
    return;
  }
  board.curChess = chess;
  UITool.SetNodeLevel(chess.node, MOVING_LEVEL);
  changeParent(chess.node, board.mapPoint);
  playerModel.setPlayerState(gameModel.CurSeat, PlayerStates.PS_TakeOff, 0);
  chess.ani.play();
  UISoundManager.getInstance().playEffect(AudioEffectName.Effect_chess_fly);
  const land = () => {
    start.OverlayChess(chess);
    rest(board, chess, start);
    MessageCenter.sendMessage(MessageIDS.MsgID_TakeOffFinished, [gameModel.CurSeat, chess], false);
  };
  const { crouch, flight } = takeOffSeconds;
  chess.node.stopAllActions();
  chess.node.runAction(sequence(delay(crouch), moveTo(flight, start.MapPos.x, start.MapPos.y), call(land)));
}

export function changeParent(node: GameNode, newParent: GameNode | null): void {
  if (!newParent || node.parent === newParent) return;
  const { x, y } = node.toWorld();
  const rotation = turnOf(node) - turnOf(newParent);
  newParent.addChild(node);
  node.position = newParent.toLocal(x, y);
  node.rotation = rotation;
}

/** Degrees by which a node is turned on the screen. */
function turnOf(node: GameNode): number {
  let sum = 0;
  for (let at: GameNode | null = node; at; at = at.parent) sum += at.rotation;
  return sum % 360;
}
