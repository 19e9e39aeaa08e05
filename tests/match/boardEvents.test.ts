import { beforeEach, expect, test } from 'vitest';
import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { GameTypes, Status } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import type { EventId } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { sound } from '@/engine';
import {
  type GameEvent,
  GameEventType,
  type KickEvent,
  member,
  type SeatTokens,
} from '@/match/board/records';
import { EventKick } from '@/match/events/EventKick';
import { EventKickBean } from '@/match/events/EventKickBean';
import { EventPick } from '@/match/events/EventPick';
import { EventRoundItem } from '@/match/events/EventRoundItem';
import { endMatch, giveTurn, noteRoll } from '@/match/state/turn';
import type { Chess } from '@/match/token/Chess';
import { wait } from '../harness';
import { loadPictures, openTable, put } from './table';

const gameModel = DataModelManager.getModel('GameInfoModel');
const playerModel = DataModelManager.getModel('PlayerInfoModel');

await loadPictures();
beforeEach(() => MessageCenter.setGlobalCacheMessage(false));

/** What a message carries, each time that it is sent. */
function listen(id: EventId): unknown[] {
  const heard: unknown[] = [];
  MessageCenter.delListen(listen);
  MessageCenter.addListen(listen, (data) => heard.push(data), id);
  return heard;
}

const tokens = (seat: number, ...indexes: number[]): SeatTokens => ({
  SeatID: member(seat),
  PlaneNum: member(indexes.length),
  PlaneID: member(indexes),
});

const capture = (...players: SeatTokens[]): KickEvent => ({
  PlayerNum: member(players.length),
  KickPlayer: member(players),
});

const event = (type: number, record: Partial<GameEvent['Event']>) =>
  ({ Type: member(type), Event: record }) as GameEvent;

// Knocked over for 0.4 s, 0.01 s for each square, and a leap of 0.16 s.
test.each([60, 15])('a captured token is at home after 0.86 s at %i frames a second', async (fps) => {
  const { board } = openTable(GameTypes.GT_Local, 4);
  const home = { ...board.getChess(1, 2)!.node.position };
  const [captor, victim] = [put(board, 0, 0, 43), put(board, 1, 2, 30)];
  const { x, y } = victim.node;
  EventKick.DisposeEvent(board, 0, capture(tokens(1, 2)), captor);
  expect(board.squareAt(1, 30)?.isHasChess(victim)).toBe(false);
  await wait(0.4 - 1 / 15, 1 / fps);
  expect(victim.CurrentStatus).toBe(Status.Callback);
  expect(victim.node.x).toBeLessThan(x - 50);
  expect(victim.node.y).toBeLessThan(y);
  await wait(0.4, 1 / fps);
  expect([victim.CurrentStatus, victim.GridIndex]).toEqual([Status.Inactive, 0]);
  await wait(2 / 15, 1 / fps);
  expect(victim.node.position).toEqual({ x: expect.closeTo(home.x), y: expect.closeTo(home.y) });
  expect([victim.node.parent?.name, victim.node.scaleX, victim.node.rotation]).toEqual(['player1', 1, 0]);
});

test('captures are counted, shown and heard once', async () => {
  const { board, rules, views } = openTable(GameTypes.GT_Local, 4);
  const captor = put(board, 0, 0, 20);
  for (const [seat, pathIndex] of [
    [1, 7],
    [2, 46],
  ] as const)
    put(board, seat, 1, pathIndex);
  Object.assign(gameModel, { CurSeat: 0, DiceCount: [5] });
  const gained = listen('ShowGetExpAni');
  const event = capture(tokens(1, 1), tokens(2, 1, 9));
  EventKick.DisposeEvent(board, 0, event, captor);
  const { MapPos } = board.squareOf(captor)!;
  expect(gained).toEqual([[0, MapPos, 4]]);
  expect(playerModel.players().map(({ KickCount, BeKickedCount }) => [KickCount, BeKickedCount])).toEqual([
    [2, 0],
    [0, 1],
    [0, 1],
    [0, 0],
  ]);
  expect([rules.ContinuousRecord, views.rolls]).toEqual([true, [[0, 5]]]);
  const way = () => UISoundManager.getInstance().getSoundParams(AudioEffectName.Effect_chess_return);
  await wait(0.5);
  const { _soundId } = way()!;
  expect(sound.isPlaying(_soundId)).toBe(true);
  await wait(0.8);
  expect([way()?._soundId, sound.isPlaying(_soundId)]).toEqual([_soundId, false]);
  endMatch(gameModel);
  put(board, 1, 1, 7);
  EventKick.DisposeEvent(board, 0, event, captor);
  expect(playerModel.GetSelfInfo()?.KickCount).toBe(2);
});

test.each([
  [9, [-60, -10]],
  [10, [0, 60]],
  [35, [60, -10]],
  [36, [0, -60]],
  [37, [-60, -10]],
])('from square %i a token is knocked to %j', async (square, [dx, dy]) => {
  const { board } = openTable(GameTypes.GT_Local, 4);
  const victim = put(board, 0, 0, square);
  const { x, y } = victim.node;
  board.getUnderAttackAnim(board.getKickAnim(0, victim), victim, victim);
  await wait(0.37);
  expect([victim.node.x - x, victim.node.y - y]).toEqual([expect.closeTo(dx!), expect.closeTo(dy!)]);
});

/** An online match in which the server's seats are those of this device. */
function openOnline() {
  const table = openTable(GameTypes.GT_Online, 4);
  gameModel.mySeatId = 0;
  giveTurn(gameModel, 0);
  return table;
}

function endServerMove(
  board: ReturnType<typeof openOnline>['board'],
  chess: Chess,
  ...events: GameEvent[]
): void {
  board.squareOf(chess)?.DeleteChess(chess);
  board.noteEvents(events, events.length);
  board.DisposeEvent(chess, chess.seatId);
}

test('a shield throws the captor back before it stands on the square', async () => {
  const { board } = openOnline();
  const [captor, saved, victim] = [put(board, 0, 0, 15), put(board, 1, 0, 2), put(board, 2, 0, 41)];
  endServerMove(
    board,
    captor,
    event(GameEventType.avoidKick, {
      AvoidKickEvent: { PlayerNum: member(1), AvoidKickPlayer: member([tokens(1, 0)]) },
    }),
    event(GameEventType.kick, { KickEvent: capture(tokens(2, 0)) }),
  );
  const stands = () => board.squareOf(captor)?.isHasChess(captor);
  expect([saved.CurrentStatus, victim.CurrentStatus, stands()]).toEqual([
    Status.Active,
    Status.Callback,
    false,
  ]);
  await wait(0.5);
  expect([stands(), board.eventNum]).toEqual([true, 0]);
});

test('the last token that the server brings home ends the seat once', () => {
  const { board, rules, views } = openOnline();
  const finish = (index: number) => {
    const chess = put(board, 0, index % 4, 56);
    endServerMove(board, chess, event(GameEventType.finish, { FinishEvent: { PlaneID: member(index) } }));
  };
  noteRoll(gameModel, 0, 4);
  for (const index of [0, 1, 2]) finish(index);
  expect([rules.heard, views.rolls]).toEqual([[], [[0, 4]]]);
  finish(3);
  finish(7);
  expect(rules.heard).toEqual(['finished 0']);
});

const item = (id: number, data = {}) => ({
  ID: member(id),
  Num: member(1),
  RoundItemData: { LuckyNumData: { LuckyNum: member(0), SeatID: member(0) }, ...data },
});

test.each([
  [3, [[0, 3]]],
  [6, []],
])('a lucky number of %i is rolled again in gold', (LuckyNum, recorded) => {
  const { board, views } = openOnline();
  const picked = listen('EventPick');
  const found = item(1, { LuckyNumData: { LuckyNum: member(LuckyNum), SeatID: member(0) } });
  EventPick.DisposeEvent(board, 0, { SeatID: member(0), ItemNum: member(1), Item: member([found]) }, 8);
  EventPick.DisposeEvent(board, 0, { SeatID: member(0), ItemNum: member(0), Item: member([]) }, 8);
  expect(picked).toEqual([[0, 1, 1, 8]]);
  expect([playerModel.CanContinueDice, playerModel.ShowGoldPointAni, gameModel.PropsLuckyPoint]).toEqual([
    true,
    true,
    LuckyNum,
  ]);
  expect(views.rolls).toEqual(recorded);
});

test.each([
  [5, 10],
  [0, 3],
])('an item doubles a roll of %i to %i', (Point, roll) => {
  const { board } = openOnline();
  const self = playerModel.GetSelfInfo()!;
  self.DoubleCast = 2;
  noteRoll(gameModel, 0, 3);
  const counted = listen('InitSelfProps');
  EventRoundItem.DisposeEvent(board, 0, item(2, { DoubleCastData: { Point: member(Point) } }));
  expect([gameModel.DiceCount[0], gameModel.LastPrposDiceCount, self.DoubleCast]).toEqual([roll, Point, 1]);
  expect(counted).toEqual([[2, 1, 0]]);
});

test('the coins of captures fill the pools, until nobody can win the first', () => {
  const { board } = openOnline();
  Object.assign(gameModel, { firstPoolBean: 10, secondPoolBean: 4 });
  const paid = {
    KickPlayer: member(0),
    KickedPlayer: member(1),
    CostResult: member(0),
    AfterBean: member(90),
  };
  const coins = { Num: member(1), KickBean: member([paid, paid]) };
  EventKickBean.DisposeEvent(board, 0, coins);
  expect([gameModel.firstPoolAllBean, gameModel.secondPoolAllBean]).toEqual([10, 4]);
  playerModel.setPlayerState(2, 13);
  EventKickBean.DisposeEvent(board, 0, coins);
  expect([gameModel.firstPoolAllBean, gameModel.secondPoolAllBean]).toEqual([10, 18]);
});
