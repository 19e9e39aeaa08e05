import { afterEach, beforeAll, expect, test } from 'vitest';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import type { GameNode } from '@/engine';
import type { UndoDice } from '@/match/dice/UndoDice';
import type { Chess } from '@/match/token/Chess';
import type { GameServers } from '../gameServers';
import { touch, until, wait } from '../harness';
import { board, canRoll, choices, dice, game, places, rules } from '../match/play';
import type { TablePlayer } from '../server/TablePlayer';
import { leaveEarly, playOn, sitDown, startOnline } from './play';

const DUEL = 1452;
const [LAUNCHED, BASE] = [0, -1];
/** Seconds until a die that is touched shows its face, and a little more. */
const THROW = 0.4;

let servers: GameServers;
let others: TablePlayer[];

beforeAll(async () => {
  servers = await startOnline();
}, 60_000);

afterEach(leaveEarly);

/** Every answer comes 300 ms late from this player's next turn on, in which he rolls these. */
async function turnWith(...faces: number[]): Promise<void> {
  const { switches } = servers.servers.game.house;
  Object.assign(switches, { dice: { 0: [...faces], 1: [...faces] }, delay: 0 });
  others = await sitDown(servers, DUEL, 1);
  while (canRoll() !== 0) await playOn(others);
  switches.delay = 300;
}

const isTumbling = () => dice().aniPoint.active && !dice().showPoint.active;

test('die and token go at the touch with answers 300 ms late, and so does the die that a launch has earned', async () => {
  await turnWith(6, 4);
  for (const [face, then] of [
    [6, () => touch((board().getChess(0, 0) as Chess).node)],
    [4, () => undefined],
  ] as const) {
    // Only what he can use now is on his device.
    expect(game.preDiceCounts.length).toBeLessThan(2);
    await touch(dice().throwBtn.node);
    expect(isTumbling()).toBe(true);
    await wait(THROW);
    expect([isTumbling(), game.DiceCount[0]]).toEqual([false, face]);
    expect(game.preDiceCounts).toEqual([]);
    if (face === 6) await until(() => choices(0).length === 4);
    await then();
    await wait(0.3);
    if (face === 6) expect(places(0)).toEqual([LAUNCHED, BASE, BASE, BASE]);
    await until(() => canRoll() !== -1 || face === 4);
  }
  await until(() => places(0)[0] === 4);
}, 60_000);

test('who chooses a token too late sees the one that the server has played for him, and not both', async () => {
  await turnWith(6, 4);
  const live = () => servers.servers.game.tableOf(Number(game.userUin))?.live;
  await touch(dice().throwBtn.node);
  await until(() => choices(0).length === 4);
  await until(() => live()?.secondsLeft() === 0);
  const { switches } = servers.servers.game.house;
  switches.delay = 3000;
  await touch((board().getChess(0, 2) as Chess).node);
  switches.delay = 0;
  await until(() => live()?.match.turn !== game.mySeatId);
  await until(() => String(places(0)) === String(live()?.match.seats[game.mySeatId]?.tokens));
}, 60_000);

/** Rolls, and gives the button that undoes it while that is possible. */
async function rollWithUndo(face: number, next: number, left = 2): Promise<GameNode> {
  LocalManager.setUndoSwitch(true);
  DataModelManager.getModel('BackpackDataModel').gemObj.num = 20;
  await turnWith(face, next);
  const table = servers.servers.game.tableOf(Number(game.userUin));
  table?.house.bank.change(Number(game.userUin), { gems: 20 });
  Object.assign(table?.live?.hands[game.mySeatId] ?? {}, { undosLeft: left });
  await touch(dice().throwBtn.node);
  await until(() => game.UndoDiceNum === face);
  await wait(THROW);
  expect([isTumbling(), game.preDiceCounts]).toEqual([false, []]);
  return (rules().gamePanel.undoCom as UndoDice)._UndoBtn;
}

test('what an undo brings is known only when it is paid; until then the die spins', async () => {
  await touch(await rollWithUndo(3, 6));
  expect(isTumbling()).toBe(true);
  await wait(0.25);
  expect([isTumbling(), game.DiceCount[0]]).toEqual([true, 3]);
  await wait(THROW);
  expect([isTumbling(), game.DiceCount[0]]).toEqual([false, 6]);
  await until(() => choices(0).length === 4);
}, 60_000);

test('a roll that was asked for in a former turn takes no move of the others off the board', async () => {
  await rollWithUndo(1, 1);
  const { game: tables } = servers.servers;
  tables.house.switches.delay = 0;
  const live = () => tables.tableOf(Number(game.userUin))?.live;
  const [other] = others as [TablePlayer];
  const hand = live()?.match.seats[other.seat];
  if (hand) hand.tokens = [5, BASE, BASE, BASE];
  tables.drop(Number(game.userUin));
  other.restore();
  await until(() => places(2)[0] === 5);
  while (live()?.match.seats[other.seat]?.tokens[0] === 5) {
    other.step();
    await wait(0.1);
  }
  live()?.roll(game.mySeatId, { wantsUndo: true, isUndo: false });
  await until(() => places(2)[0] === 6, 3);
}, 60_000);

test('who has paid for an undo as his line broke reads what he has left', async () => {
  const button = await rollWithUndo(3, 6);
  const bank = servers.servers.game.house.bank;
  const gems = () => bank.of(Number(game.userUin)).gems;
  const had = gems();
  DataModelManager.getModel('BackpackDataModel').gemObj.num = had;
  servers.lineDelay = 300;
  await touch(button);
  await until(() => gems() < had);
  for (const socket of servers.sockets) socket.lose();
  await wait(5);
  servers.lineDelay = 10;
  expect(DataModelManager.getModel('BackpackDataModel').gemObj.num).toBe(gems());
}, 60_000);

test('an undo that comes too late leaves the roll as it was, and the last undo, too', async () => {
  const button = await rollWithUndo(6, 1, 1);
  servers.servers.game.house.switches.delay = 5000;
  await touch(button);
  await until(() => choices(0).length === 4);
  expect([isTumbling(), game.DiceCount[0], game.remainRecallNum]).toEqual([false, 6, 1]);
}, 60_000);
