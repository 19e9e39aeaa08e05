import { beforeEach, expect, test } from 'vitest';
import { GameTypes, Status } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { DataModelManager } from '@/core/model/DataModelManager';
import type { Checkerboard } from '@/match/board/Checkerboard';
import { GameCtrl } from '@/match/ctrl/GameCtrl';
import { endMatch } from '@/match/state/turn';
import type { Chess } from '@/match/token/Chess';
import { wait } from '../harness';
import { loadPictures, openTable, put, type Table } from './table';

const gameModel = DataModelManager.getModel('GameInfoModel');
const playerModel = DataModelManager.getModel('PlayerInfoModel');

await loadPictures();
beforeEach(() => MessageCenter.setGlobalCacheMessage(false));

/** What the messages of these ids carry, in their order. */
function listen(...ids: ('MoveChessEnd' | 'TakeOffFinished' | 'ChessTakeOff' | 'PlayerLeave')[]) {
  const heard: string[] = [];
  MessageCenter.delListen(listen);
  for (const id of ids) MessageCenter.addListen(listen, () => heard.push(id), id);
  return heard;
}

const move = (board: Checkerboard, chess: Chess, step: number) =>
  board.MoveResult({ seatId: chess.seatId, planeId: chess.SelfIndex, step, nextTurn: 0, eventNum: 0 });

test.each([
  [GameTypes.GT_Local, 76, 57, [57, 63, 69, 75]],
  [GameTypes.GT_MinimapOnline, 40, 30, [30, 33, 36, 39]],
  [GameTypes.GT_FiveLocal, 95, 70, [70, 77, 83, 89, 95]],
  [GameTypes.GT_SixLocal, 114, 83, [83, 90, 96, 102, 108, 114]],
])('the board of game type %i has all squares and paths', (gameType, squares, length, arrivals) => {
  const { board } = openTable(gameType, 4);
  board.initMapGrid();
  board.initPlayerChess();
  expect(board.grids.filter(Boolean)).toHaveLength(squares);
  expect(board.playerGrids.map((path) => path.length)).toEqual(arrivals.map(() => length));
  expect(board.playerGrids.map((path) => path.at(-1))).toEqual(arrivals);
  for (const path of board.playerGrids) expect(new Set(path).size).toBe(length);
});

// A screen may draw few frames; a walk keeps its time, and messages wait until it is over.
test.each([60, 15])('a walk of three squares takes 0.48 s at %i frames a second', async (fps) => {
  const { board } = openTable(GameTypes.GT_Local, 4);
  const chess = put(board, 0, 0, 10);
  const heard = listen('MoveChessEnd', 'PlayerLeave');
  move(board, chess, 3);
  MessageCenter.sendMessage('PlayerLeave');
  await wait(0.4, 1 / fps);
  expect([chess.GridIndex, heard]).toEqual([13, []]);
  await wait(2 / 15, 1 / fps);
  expect(heard).toEqual(['MoveChessEnd']);
  expect(chess.node.position).toEqual(board.squareAt(0, 13)?.MapPos);
  await wait(2 / 15, 1 / fps);
  expect(heard).toEqual(['MoveChessEnd']);
  await wait(2 / 15, 1 / fps);
  expect(heard).toEqual(['MoveChessEnd', 'PlayerLeave']);
});

test.each([60, 15])('a token leaves its base in 0.29 s at %i frames a second', async (fps) => {
  const { board } = openTable(GameTypes.GT_Local, 4);
  const heard = listen('TakeOffFinished');
  board.takeOff(0, 2);
  await wait(4 / 15, 1 / fps);
  expect(heard).toEqual([]);
  await wait(1 / 15, 1 / fps);
  expect(heard).toEqual(['TakeOffFinished']);
  const chess = board.getChess(0, 2)!;
  expect(board.squareAt(0, 0)?.isHasChess(chess)).toBe(true);
  // Only the rules make it a token on the board.
  expect(chess.CurrentStatus).toBe(Status.Inactive);
});

test('the late end of one hold does not end the next', async () => {
  const { board } = openTable(GameTypes.GT_Local, 4);
  const heard = listen('PlayerLeave');
  move(board, put(board, 0, 0, 10), 1);
  await wait(0.2);
  const release = MessageCenter.hold(); // the next roll
  MessageCenter.sendMessage('PlayerLeave');
  await wait(0.5);
  expect(heard).toEqual([]);
  release();
  expect(heard).toEqual(['PlayerLeave']);
});

test('a move of nobody, or of a seat that is not on turn, changes nothing', async () => {
  const { board } = openTable(GameTypes.GT_Local, 4);
  const chess = put(board, 1, 0, 10);
  const heard = listen('MoveChessEnd', 'PlayerLeave');
  move(board, chess, 3);
  board.MoveResult({ seatId: 0, planeId: 7, step: 3, nextTurn: 0, eventNum: 0 });
  const ctrl = new GameCtrl();
  ctrl.checkerBoard = board;
  ctrl.TakeOffResult([0, 7]);
  MessageCenter.sendMessage('PlayerLeave');
  await wait(1);
  expect([chess.GridIndex, heard]).toEqual([10, ['PlayerLeave']]);
});

test('the own token walks before the server has confirmed, and tells only who sent it', async () => {
  const { board } = openTable(GameTypes.GT_Local, 4);
  const chess = put(board, 0, 0, 10);
  const heard: string[] = listen('MoveChessEnd');
  board.walkAhead(0, chess, 2, () => heard.push('there'));
  expect(board.squareAt(0, 10)?.ChessCount).toBe(0);
  await wait(0.5);
  expect([heard, board.squareAt(0, 12)?.isHasChess(chess)]).toEqual([['there'], true]);
});

test('a walk ends on the arrival square, however long it is', async () => {
  const { board } = openTable(GameTypes.GT_Local, 4);
  const chess = put(board, 0, 0, 54);
  const heard = listen('MoveChessEnd');
  move(board, chess, 6);
  await wait(1);
  expect([chess.GridIndex, heard]).toEqual([56, ['MoveChessEnd']]);
});

// Path indices of the seat's tokens; the others are in the base.
test.each([
  { on: [10], roll: 3, choices: 1, move: true, takeOff: false, offersBase: false },
  { on: [10], roll: 6, choices: 1, move: false, takeOff: false, offersBase: true },
  { on: [10], roll: 6, doubled: 3, choices: 1, move: true, takeOff: false, offersBase: true },
  { on: [10, 10, 20], roll: 3, choices: 2, move: false, takeOff: false, offersBase: false },
  { on: [50, 50, 50], roll: 6, choices: 1, move: false, takeOff: false, offersBase: true },
  { on: [51, 52, 53], roll: 6, choices: 0, move: false, takeOff: true, offersBase: false },
  { on: [51, 52], roll: 6, choices: 0, move: false, takeOff: false, offersBase: true },
  { on: [51, 52, 53, 50], roll: 6, choices: 1, move: true, takeOff: false, offersBase: true },
])('tokens at $on with a roll of $roll', ({ on, roll, doubled = 0, ...expected }) => {
  const { board, rules } = openTable(GameTypes.GT_Local, 4);
  for (const [index, pathIndex] of on.entries()) put(board, 0, index, pathIndex);
  Object.assign(gameModel, { CurSeat: 0, DiceCount: [roll], LastPrposDiceCount: doubled });
  const heard = listen('ChessTakeOff');
  board.ChessSelMove(0, roll === 6);
  const { canAutoMove, canAutoTakeOff, canMoveList } = rules.choice!;
  expect({
    choices: canMoveList.size,
    move: canAutoMove,
    takeOff: canAutoTakeOff,
    offersBase: heard.length > 0,
  }).toEqual(expected);
});

test('the others on its square make room for the token that is offered', () => {
  const { board } = openTable(GameTypes.GT_Local, 4);
  const [offered, ...others] = [1, 0, 2].map((index) => put(board, 0, index, 13)) as [Chess, ...Chess[]];
  others.push(put(board, 1, 0, 0), put(board, 1, 1, 0));
  offered.CanClick(0, true);
  board.showOverlayChess(0, offered);
  const places = others.map(({ spriteNode }) => `${spriteNode.x} ${spriteNode.y}`);
  expect(new Set(places).size).toBe(4);
  for (const { spriteNode, node } of others) {
    expect(spriteNode.x).not.toBe(offered.spriteNode.x);
    expect(spriteNode.scale).toBeLessThan(offered.spriteNode.scale);
    expect(node.zIndex).toBeGreaterThan(offered.node.zIndex);
  }
});

/** Ends a local move of seat 0 on the arrival square. */
function arrive({ board }: Table, index: number): string[] {
  const chess = board.getChess(0, index)!;
  const order: string[] = [];
  chess.SetActive();
  chess.GridIndex = 56;
  board.onChessArrived(0, chess, () => order.push(`stands ${board.squareOf(chess)?.isHasChess(chess)}`));
  return order;
}

test('a token that comes home earns a roll, and the last one ends the seat', async () => {
  const table = openTable(GameTypes.GT_Local, 4);
  const ribbons = () =>
    [table.board.chessArrivedAnimNode, table.board.allChessArrivedAnim].map((one) => one?.active);
  await wait(1.1); // the ribbons come after the start
  expect(arrive(table, 0)).toEqual(['stands true']);
  expect([playerModel.CanContinueDice, gameModel.playerChessArrived, table.rules.heard]).toEqual([
    true,
    true,
    [],
  ]);
  expect(ribbons()).toEqual([true, false]);
  await wait(3);
  expect(ribbons()).toEqual([false, false]);
  for (const index of [1, 2, 3]) arrive(table, index);
  expect([table.rules.heard, gameModel.playerChessArrived]).toEqual([['home 0'], false]);
  expect(ribbons()).toEqual([true, true]);
  expect(playerModel.GetSelfInfo()?.arrivedCount).toBe(4);
  endMatch(gameModel);
  expect(arrive(table, 0)).toEqual([]);
});
