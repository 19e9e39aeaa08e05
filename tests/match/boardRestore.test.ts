import { beforeEach, expect, test } from 'vitest';
import { GameTypes, PlayerStates, Status } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { DataModelManager } from '@/core/model/DataModelManager';
import { Sprite } from '@/engine';
import type { SeatSnapshot } from '@/match/board/records';
import { giveTurn } from '@/match/state/turn';
import { wait } from '../harness';
import { loadPictures, openTable, put } from './table';

const gameModel = DataModelManager.getModel('GameInfoModel');
const playerModel = DataModelManager.getModel('PlayerInfoModel');

await loadPictures();
beforeEach(() => MessageCenter.setGlobalCacheMessage(false));

/** The server's status of a match. */
const [CAST, MOVE] = [2, 3];
/** What it says of a player: playing, gone, out. */
const [PLAYS, GONE, OUT] = [4, 8, 9];

const seat = (localSeatID: number, more: Partial<SeatSnapshot> = {}): SeatSnapshot => ({
  localSeatID,
  PlayerStatus: PLAYS,
  PlaneNum: 4,
  PlaneStatus: [0, 0, 0, 0],
  PlanePosIndex: [0, 0, 0, 0],
  CastPoint: [],
  CastPointNum: 0,
  ...more,
});

function openOnline() {
  const table = openTable(GameTypes.GT_Online, 4);
  Object.assign(gameModel, {
    mySeatId: 0,
    CurSeat: 0,
    gameStatus: MOVE,
    LeftRecallSecond: 0,
    CastSecond: 10,
  });
  return table;
}

/** The picture over a seat. */
function sign(board: ReturnType<typeof openOnline>['board'], seatId: number): string | undefined {
  const state = board.playerChess?.getChessRoot(seatId)?.getChildByName('playerState');
  return state?.activeInTree ? state.getComponentInChildren(Sprite)?.frame : undefined;
}

test('the server puts every token where it says, even one in flight', async () => {
  const { board, rules, views } = openOnline();
  board.takeOff(0, 3);
  await wait(0.2);
  board.onReconnect([
    seat(2, { PlaneStatus: [2, 2, 2, 2], PlanePosIndex: [56, 56, 56, 56] }),
    seat(0, {
      PlaneStatus: [1, 1, 3, 0],
      PlanePosIndex: [8, 8, 30, 0],
      CastPoint: [6, 6, 3],
      CastPointNum: 3,
    }),
    seat(1, { PlayerStatus: GONE }),
    seat(3, { PlayerStatus: OUT, Rank: 3 }),
  ]);
  const own = board.getPlayerChess(0);
  expect(own.map((chess) => chess.CurrentStatus)).toEqual([
    Status.Active,
    Status.Active,
    Status.Inactive,
    Status.Inactive,
  ]);
  expect(own.map((chess) => chess.node.parent?.name)).toEqual([
    'map_point',
    'map_point',
    'player0',
    'player0',
  ]);
  expect(own[3]?.node.position).toEqual(gameModel.beginPos[0]?.[3]);
  expect(board.squareAt(0, 8)?._chess).toEqual([own[0], own[1]]);
  expect([gameModel.DiceCount[0], views.rolls]).toEqual([
    3,
    [
      [0, 6],
      [0, 6],
      [0, 3],
    ],
  ]);
  expect([rules.heard, playerModel.getPlayer(2)?.arrivedCount]).toEqual([['finished 2'], 4]);
  expect([board.getChess(1, 0), board.getChess(3, 0)].map((chess) => chess?.node.activeInTree)).toEqual([
    false,
    false,
  ]);
  expect(sign(board, 3)).toBe('img_ranking_4_playing');
  expect(rules.choice?.canMoveList.size).toBe(1);
});

test('nothing is offered while the last roll can still be undone', () => {
  const { board, dice, rules } = openOnline();
  gameModel.LeftRecallSecond = 2;
  // The undo button takes the seconds as soon as it hears of them.
  MessageCenter.addListen(rules, () => (gameModel.LeftRecallSecond = 0), 'RefreshUndoTime');
  board.onReconnect([seat(0, { PlaneStatus: [1, 0, 0, 0], CastPoint: [5], CastPointNum: 1 })]);
  MessageCenter.delListen(rules);
  expect([rules.choice, dice.throwBtn.interactable, rules.isSelDice]).toEqual([undefined, false, true]);
});

test('a saved game keeps the tokens of a computer player that was choosing', () => {
  const { board } = openTable(GameTypes.GT_Computer, 2);
  giveTurn(gameModel, 0);
  const choosing = seat(0, {
    PlayerStatus: PlayerStates.PS_PlayDiceEnd,
    PlaneStatus: [1, 0, 0, 0],
    PlanePosIndex: [5, 0, 0, 0],
  });
  board.initReconnectPlayerChess(
    [seat(0), choosing].map((record) => ({ ...record, localSeatID: undefined, CastPointNum: [] })),
  );
  expect(board.getChess(2, 0)?.GridIndex).toBe(5);
});

test('a snapshot that names squares or seats that there are not is left out', () => {
  const { board } = openOnline();
  gameModel.gameStatus = CAST;
  board.onReconnect([
    seat(9),
    seat(1, { PlaneNum: 9, PlaneStatus: [1, 1, 7, 1], PlanePosIndex: [900, -1, 3, 4] }),
  ]);
  expect(board.getPlayerChess(1).map((chess) => chess.CurrentStatus)).toEqual([0, 0, 0, 1]);
});

test('seats that lose without a place get the last ones that are free', () => {
  const { board } = openOnline();
  for (const index of [0, 1, 2, 3]) board.updateChessStatus(2, board.getChess(2, index)!, Status.Arrived, 56);
  board.OnPlayerFinishedGame(2);
  // One was out already when the match came anew.
  board.onShowPlayerRank([1, 4]);
  for (const loser of [2, 3]) board.onShowPlayerRank([loser]);
  expect([1, 2, 3].map((one) => sign(board, one))).toEqual([
    'img_ranking_4_playing',
    'img_ranking_1_playing',
    'img_ranking_3_playing',
  ]);
});

test('the base of a player who has left goes, but not under his successor', async () => {
  const { board } = openOnline();
  put(board, 1, 0, 5);
  const root = () => board.playerChess?.getChessRoot(1)?.active;
  board.otherPlayerExit(1);
  expect([sign(board, 1), board.squareAt(1, 5)?.ChessCount]).toEqual(['img_player_leave_playing', 0]);
  await wait(3.1);
  expect(root()).toBe(false);
  board.showChess();
  board.otherPlayerExit(1);
  board.onReplayGame();
  board.showChess();
  await wait(3.1);
  expect(root()).toBe(true);
});
