import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { PlayerStates, Status } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { UITool } from '@/core/util/UITool';
import { call, delay, type GameNode, moveTo, sequence } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { Own } from '../state/own';
import type { Chess } from '../token/Chess';
import type { Checkerboard } from './Checkerboard';
import type { MapGrid } from './MapGrid';
import { tokenNamed } from './queries';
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
  /** It follows a roll by itself, and the next turn its last step: no message waits. */
  isAutomatic?: boolean;
}

/** In front of all other tokens. */
const MOVING_LEVEL = 500;

/** Seconds for each step during which messages wait. A hop takes less, so that the end of the walk comes first. */
const HOLD_SECONDS = 0.25;

/** A hop: a moment on each square, and the way between them. */
const hopSeconds = { pause: 0.02, flight: 0.12 };
const takeOffSeconds = { crouch: 0.13, flight: 0.16 };

/** The move that a board plays. */
type Playing = Own<Checkerboard, 'curChess' | 'moveAnitTime' | 'gameEvents' | 'eventNum' | 'letGo'>;

/** Has messages wait for the token that moves now; gives what ends that. */
function hold(board: Playing): () => void {
  const { letGo } = board;
  const release = MessageCenter.hold();
  board.letGo = release;
  letGo();
  return release;
}

export function noteEvents(board: Playing, events: readonly GameEvent[], eventNum: number): void {
  board.gameEvents = events;
  board.eventNum = eventNum;
}

/** What the move that has ended brings about; it is told once. */
export function takeEvents(board: Playing): readonly GameEvent[] {
  const events = board.gameEvents.slice(0, board.eventNum);
  noteEvents(board, [], 0);
  return events;
}

/** The next walk begins with its first step. */
export function forgetSteps(board: Playing): void {
  board.moveAnitTime = 1;
}

export function startMove(board: Checkerboard, move: Move): void {
  const { gameModel } = board;
  const { seatId, planeId, nextTurn } = move;
  const log = MirvoFacade.getLogger();
  if (!gameModel.isTeamUp() && seatId !== gameModel.CurSeat) {
    log.info(`MoveResult of seat ${seatId} while seat ${gameModel.CurSeat} is on turn`);
    return;
  }
  MessageCenter.sendMessage(MessageIDS.MsgID_InitSelectedBox, [0]);
  const chess = tokenNamed(board, seatId, planeId);
  if (!chess) return;
  noteEvents(board, move.events ?? [], move.eventNum);
  if (move.posIndex !== undefined && chess.GridIndex >= move.posIndex) {
    log.info(`MoveResult from ${chess.GridIndex}, the server says to ${move.posIndex}`);
  }
  // The path may end before the move does.
  const steps = Math.max(1, Math.min(move.step, gameModel.playerMaxGrid - 1 - chess.GridIndex));
  if (!move.isAutomatic) board.scheduleOnce(hold(board), HOLD_SECONDS * steps);
  setOut(board, seatId, chess);
  walk(board, seatId, chess, steps, () => tellEnd(seatId, chess, nextTurn));
}

export function tellEnd(seatId: number, chess: Chess, nextTurn: number): void {
  MessageCenter.sendMessage(MessageIDS.MsgID_MoveChessEnd, { seatId, chess, nextTurn }, false);
}

export function walkAhead(
  board: Checkerboard,
  seat: number,
  chess: Chess,
  steps: number,
  then: () => void,
): void {
  const release = hold(board);
  setOut(board, seat, chess);
  walk(board, seat, chess, steps, () => {
    UITool.SetNodeLevel(chess.node, 0);
    board.squareOf(chess)?.OverlayChess(chess);
    then();
    release();
  });
}

/** Takes a token off its square, and ends the choice that its seat had. */
function setOut(board: Checkerboard, seat: number, chess: Chess): void {
  const { gameModel, playerModel } = board;
  const item = playerModel.UsedPropsItemID;
  if (item > 0) {
    MessageCenter.sendMessage(MessageIDS.MsgID_SetPlayerShowPropsIcon, [1, seat, chess.node, item], false);
  }
  UITool.SetNodeLevel(chess.node, MOVING_LEVEL);
  chess.SetSpriteScale(1);
  board.squareOf(chess)?.DeleteChess(chess);
  for (const other of board.getPlayerChess(seat)) {
    other.CanNotClick();
    if (other.CurrentStatus === Status.Active) board.squareOf(other)?.ChessInSamePos();
  }
  if (chess.GridIndex >= gameModel.playerMaxGrid - 1) chess.CloseProtectiveCover();
  forgetSteps(board);
  playerModel.setPlayerState(seat, PlayerStates.PS_MoveChess, 0, false);
  chess.BeginMoveIndex = chess.GridIndex;
}

export function walk(board: Checkerboard, seat: number, chess: Chess, steps: number, then: () => void): void {
  const playing: Playing = board;
  playing.curChess = chess;
  chess.SetSpritePosition();
  chess.ani.play('UI_Chess_MoveOn');
  changeParent(chess.node, board.mapPoint);
  const onStep = () => {
    if (board.moveAnitTime < steps) {
      playing.moveAnitTime++;
      walk(board, seat, chess, steps, then);
    } else {
      endWalk(board, chess);
      then();
    }
  };
  hop(board, chess.ChessColor, onStep, steps);
}

function endWalk(board: Checkerboard, chess: Chess): void {
  forgetSteps(board);
  chess.BeginMoveIndex = chess.GridIndex;
  if (board.squareOf(chess)?.isSpecialPoint) {
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_move_safe);
  }
  board.safeGridTip(chess);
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
  if (square.isSpecialPoint) chess.shine('FX_safe');
}

export function takeOff(board: Checkerboard, seat: number, index: number): void {
  const { gameModel, playerModel } = board;
  const playing: Playing = board;
  const chess = tokenNamed(board, seat, index);
  const start = board.squareAt(seat, 0);
  if (!chess || !start) return;
  playing.curChess = chess;
  const release = hold(board);
  UITool.SetNodeLevel(chess.node, MOVING_LEVEL);
  changeParent(chess.node, board.mapPoint);
  playerModel.setPlayerState(gameModel.CurSeat, PlayerStates.PS_TakeOff, 0, false);
  chess.ani.play();
  UISoundManager.getInstance().playEffect(AudioEffectName.Effect_chess_fly);
  const land = () => {
    start.OverlayChess(chess);
    rest(board, chess, start);
    MessageCenter.sendMessage(MessageIDS.MsgID_TakeOffFinished, [gameModel.CurSeat, chess], false);
    release();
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
