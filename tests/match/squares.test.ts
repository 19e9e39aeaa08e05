/*
 * Checks what a square does with the tokens on it: whom an arriving one captures, who threatens
 * whom, how they share the space, and how an item is found. Each test fills a MapGrid through
 * square, which adds real tokens one by one, so the last seat in a list is the one that arrives.
 * Tokens and squares reach the same two models through board. setUp fills those models anew before
 * each test, and a test of another kind of match calls it again.
 */
import '../harness';
import { beforeEach, expect, test } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { instantiate, resources, world } from '@/engine';
import type { Checkerboard } from '@/match/board/Checkerboard';
import { MapGrid } from '@/match/board/MapGrid';
import '@/match/state/PlayerInfoModel';
import '@/match/share/ShareGameModel';
import { Chess } from '@/match/token/Chess';
import { Token } from '@/match/token/Token';

const gameModel = DataModelManager.getModel('GameInfoModel');
const playerModel = DataModelManager.getModel('PlayerInfoModel');
const board = { gameModel, playerModel, localPlayerView: { isTrust: false } } as unknown as Checkerboard;
const prefab = Token({ board: 'classic' });

await resources.preloadFrame('match/img_pawn_green');

function setUp(gameType = GameTypes.GT_SixLocal, playerNum = 6): void {
  playerModel.playerInfoItemList = [];
  playerModel.InitModel();
  gameModel.gameInfo = { gameType, playerNum, color: 2, names: [] };
  // Seats are handed out from gameInfo, so it has to be set first.
  playerModel.InitOfflinePlayerInfo();
}
// The arrow keeps the context that vitest hands to its hooks out of gameType, so the defaults
// apply.
beforeEach(() => setUp());

/** A token of a seat, in the running scene. */
function token(seat: number, index = 0): Chess {
  const node = instantiate(prefab);
  world.root.addChild(node);
  const chess = node.getComponent(Chess)!;
  chess.Init(board, seat, index);
  chess.ChessColor = chess.ChessPlayerIndex = seat;
  chess.SetActive();
  return chess;
}

/** A square with a token of each of these seats, in the order of their arrival. */
function square(...seats: number[]): MapGrid {
  const grid = new MapGrid(5, { x: 0, y: 0 }, board);
  // The index follows the place in the list, not the seat: the fifth token gets 0 again.
  for (const [i, seat] of seats.entries()) grid.AddChess(token(seat, i % 4));
  return grid;
}

/**
 * Unwraps the message into one list for each captured seat, the seat first and its token indexes
 * after it: square(1, 2, 0) gives [1, 0] and [2, 1]. It stays undefined when nobody is captured.
 */
const victims = (grid: MapGrid) =>
  grid
    .getKickPlayers()
    ?.KickPlayer.tvalue.map(({ SeatID, PlaneID }) => [SeatID.tvalue, ...Array.from(PlaneID.tvalue)]);

test.each([
  ['one opponent', [1, 0], [[1, 0]]],
  [
    'one of each of two',
    [1, 2, 0],
    [
      [1, 0],
      [2, 1],
    ],
  ],
  ['a pair', [1, 1, 0], undefined],
  ['a pair and a single one', [1, 2, 1, 0], [[2, 1]]],
  ['its own', [0, 0], undefined],
  ['nobody', [0], undefined],
])('a token that lands on %s', (_who, seats, captured) => {
  const grid = square(...seats);
  expect(victims(grid)).toEqual(captured);
  const arriving = grid._chess.at(-1)!;
  // The same question is now asked before the arrival, and must get the same answer as after it.
  grid.DeleteChess(arriving);
  const victim: { SeatID?: number } = {};
  expect(grid.CanKickChess(arriving, victim)).toBe(captured !== undefined);
  // Where tokens stand but none can be captured, the seat is -1.
  if (grid.ChessCount > 0) expect(victim.SeatID).toBe(captured?.[0]?.[0] ?? -1);
  grid.isSpecialPoint = true;
  expect(grid.CanKickChess(arriving)).toBe(false);
  grid.AddChess(arriving);
  expect(victims(grid)).toBeUndefined();
});

test('partners neither capture each other nor lose a pair', () => {
  setUp(GameTypes.GT_TeamUpLocal, 4);
  expect(victims(square(2, 0))).toBeUndefined();
  // Seats 1 and 3 are partners here, so their two tokens protect each other like a pair of one
  // colour.
  expect(victims(square(1, 3, 0))).toBeUndefined();
  expect(victims(square(1, 0))).toEqual([[1, 0]]);
});

test('a shield saves a token, and whoever wears one is not threatened', () => {
  const grid = square(1, 0);
  const [shielded, other] = grid._chess as [Chess, Chess];
  shielded.OpenProtectiveCover();
  expect(victims(grid)).toBeUndefined();
  // The answer is the token that threatens: a shield stops captures of its wearer, not captures by
  // it.
  expect([grid.canBeingkicked(shielded), grid.canBeingkicked(other)]).toEqual([undefined, shielded]);
});

test.each([
  [1, 1, [[0, 0]]],
  [
    2,
    0.6,
    [
      [-10, -5],
      [10, -5],
    ],
  ],
  [
    3,
    0.5,
    [
      [-10, 5],
      [10, 5],
      [0, -15],
    ],
  ],
  [
    5,
    0.4,
    [
      [-12, 5],
      [12, 5],
      [0, -5],
      [-12, -15],
      [12, -15],
    ],
  ],
  [
    7,
    0.4,
    [
      [-14, 5],
      [0, 5],
      [14, 5],
      [-15, -15],
      [-5, -15],
      [5, -15],
      [15, -15],
    ],
  ],
])('%i tokens share a square', (count, scale, places) => {
  // One token too many is added and the first leaves, so places, scale and levels must be worked
  // out again on a departure.
  const grid = square(...Array(count + 1).fill(0));
  const [leaving, ...others] = grid._chess as [Chess, ...Chess[]];
  grid.DeleteChess(leaving);
  expect(others.map(({ spriteNode: { x, y } }) => [x, y])).toEqual(
    places.map((at) => at.map((v) => expect.closeTo(v))),
  );
  expect(others.every((chess) => chess.spriteNode.scale === scale)).toBe(true);
  expect(others.map((chess) => chess.node.zIndex)).toEqual(others.map((_, i) => 500 + 2 * i));
});

test('of thirteen tokens one is hidden, and the others stand by colour', () => {
  const grid = square(0, 1, 2, 0, 1, 2, 0, 1, 2, 0, 1, 2, 3);
  const levels = grid._chess.map((chess) => chess.node.zIndex - 500);
  // Levels rise by 2 in the order of colour, then of arrival: colour 0 takes 0, 2 and 4, colour 1
  // starts at 6. The tenth token, the fourth of colour 0, gets no level of its own and falls back
  // to 0.
  expect(levels).toEqual([0, 6, 14, 2, 8, 16, 4, 10, 18, 0, 12, 20, 22]);
  const hidden = grid._chess[9]!;
  expect([hidden.spriteNode.x, hidden.spriteNode.y]).toEqual([-15, -19]);
});

test('an item is found where it lies; a doubled roll counts once', () => {
  const grid = square(0);
  expect(grid.IsGetProps(0)).toBeUndefined();
  playerModel.specialPropsPoint.set(4, 1);
  // The roll of 8 is a doubled 4, and the item must report the 4.
  Object.assign(gameModel, { CurSeat: 0, DiceCount: [8], LastPrposDiceCount: 4 });
  const item = grid.IsGetProps(0)!.Item.tvalue[0]!;
  expect([item.ID.tvalue, item.RoundItemData.LuckyNumData.LuckyNum.tvalue]).toEqual([1, 4]);
});
