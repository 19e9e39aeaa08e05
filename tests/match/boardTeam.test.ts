import { beforeEach, expect, test } from 'vitest';
import { GameTypes, PlayerStates, Status } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { DataModelManager } from '@/core/model/DataModelManager';
import { resources, Sprite } from '@/engine';
import type { Checkerboard } from '@/match/board/Checkerboard';
import { giveTurn, noteRoll } from '@/match/state/turn';
import { TeamManager } from '@/match/team/TeamManager';
import { selectTable } from '@/text';
import '../harness';
import { loadPictures, openTable } from './table';

const gameModel = DataModelManager.getModel('GameInfoModel');
const playerModel = DataModelManager.getModel('PlayerInfoModel');

await loadPictures();
selectTable('English');
await resources.settled();

beforeEach(() => MessageCenter.setGlobalCacheMessage(false));

function open(gameType = GameTypes.GT_TeamUpLocal) {
  const { board } = openTable(gameType, 4);
  giveTurn(gameModel, 0);
  const heard: string[] = [];
  const team = new TeamManager({
    checkerBoard: board,
    nextPlayer: () => heard.push('next'),
    gameOver: () => heard.push('over'),
    onChangeState: ({ seatId, state }) => heard.push(`${PlayerStates[state]} ${seatId}`),
  });
  return { board, team, heard };
}

function bringHome(board: Checkerboard, seat: number, tokens = [0, 1, 2, 3]): void {
  for (const index of tokens) board.updateChessStatus(seat, board.getChess(seat, index)!, Status.Arrived, 56);
}

test.each([
  { on: [], roll: 6, next: 'PS_TakeOff 0' },
  { on: [], roll: 4, next: 'next' },
  { on: [10], roll: 4, next: 'PS_SelMove 0' },
  { on: [54], roll: 4, next: 'next' },
  { on: [54, 54, 54, 54], roll: 6, next: 'next' },
  { on: [10, 10, 10, 10], roll: 6, next: 'PS_SelMove 0' },
])('tokens at $on with a roll of $roll: $next', ({ on, roll, next }) => {
  const { board, team, heard } = open();
  for (const [index, at] of on.entries())
    board.updateChessStatus(0, board.getChess(0, index)!, Status.Active, at);
  noteRoll(gameModel, 0, roll);
  team.playDiceResult(roll);
  expect(heard).toEqual([next]);
});

test('who is home plays for the partner, until the team has won', () => {
  const { board, team, heard } = open();
  const said: unknown[] = [];
  MessageCenter.addListen(said, ([seat, text]) => said.push(seat, text), 'ShowChatText');
  expect(team.isTeammatePlayerSeatId(board, 0)).toBe(0);
  bringHome(board, 0);
  team.onAllChessArrived(0, board);
  expect(said).toEqual([0, 'Please go on to play for your teammate!']);
  expect([playerModel.CanContinueDice, playerModel.winID, team.isTeammatePlayerSeatId(board, 0)]).toEqual([
    true,
    [0],
    2,
  ]);
  noteRoll(gameModel, 0, 6);
  team.playDiceResult(6);
  expect(heard).toEqual(['PS_TakeOff 2']);
  bringHome(board, 2);
  team.onAllChessArrived(2, board);
  MessageCenter.delListen(said);
  expect([heard.at(-1), playerModel.winID, playerModel.getPlayerState(0)]).toEqual([
    'over',
    [0, 2],
    PlayerStates.PS_Win,
  ]);
});

test('a restored match shows the tokens and seats that are home', () => {
  const { board, team } = open();
  bringHome(board, 1, [0, 2]);
  bringHome(board, 3);
  team.onRconnectInfo();
  const signs = (seat: number) =>
    board.playerChess?.arrivedSigns[seat]?.map((sign) => sign?.active && sign.getComponent(Sprite)?.frame);
  // Seat 0 is blue, and red comes next.
  expect(signs(1)).toEqual(['img_arrive_red_small_playing', false, 'img_arrive_red_small_playing', false]);
  expect(signs(3)).toEqual([false, false, false, false]);
  const state = board.playerChess?.getChessRoot(3)?.find('playerState/Sprite');
  expect(state?.getComponent(Sprite)?.frame).toBe('img_arrive_yellow_playing');
});
