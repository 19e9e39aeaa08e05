import { beforeAll, expect, test, vi } from 'vitest';
import { DataModelManager } from '@/core/model/DataModelManager';
import { application } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { GameServers } from '../gameServers';
import { find, until, visible, wait } from '../harness';
import { alertText } from '../login/hosts';
import { choices, game } from '../match/play';
import type { TablePlayer } from '../server/TablePlayer';
import {
  beRich,
  leave,
  leaveEarly,
  nearTheEnd,
  playOn,
  result,
  sitDown,
  startOnline,
  touchResult,
} from './play';
import { joinFriend, sitWithFriends } from './rooms';

const POWER_DUEL = 28452;

/** Whether another match is offered on the board. */
const canRestart = () => visible().some((path) => /RestartBtn$/.test(path));

let servers: GameServers;

beforeAll(async () => {
  servers = await startOnline();
  beRich(servers);
}, 60_000);

test.each([
  ['his table still waits for him', 5],
  ['his seat is gone', 100],
])(
  'who was away when he lost sees that first, and can then play again, also when %s',
  async (_what, seconds) => {
    const players = await sitDown(servers, POWER_DUEL, 1);
    const [ahead, behind] = [
      [56, 56, 56, 50],
      [-1, -1, -1, 0],
    ];
    await nearTheEnd(servers, players, (seat) => (seat === game.mySeatId ? behind : ahead) as number[]);
    application.emit('hide');
    const uin = Number(game.userUin);
    while (servers.servers.game.tableOf(uin)?.live) {
      for (const player of players) player.step();
      await wait(0.2, 0.1);
    }
    await wait(seconds, 0.1);
    application.emit('show');
    await until(result, 5);
    expect(canRestart()).toBe(false);
    expect(find('GameOver/UIGameLose').activeInTree).toBe(true);
    game.gameStartTime = 0;
    await touchResult('deplayBtn');
    await until(() => game.gameStartTime > 0, 40);
    await leaveEarly();
  },
  60_000,
);

/** Plays until somebody is about to bring his last token home. */
async function playToTheEnd(hasWon: boolean): Promise<TablePlayer[]> {
  beRich(servers);
  const sixes = () => Array(20).fill(6);
  servers.servers.game.house.switches.dice = { 0: sixes(), 1: sixes() };
  const players = await sitDown(servers, POWER_DUEL, 1);
  const [ahead, behind] = [
    [56, 56, 56, 50],
    [-1, -1, 10, 0],
  ];
  await nearTheEnd(servers, players, (seat) => ((seat === game.mySeatId) === hasWon ? ahead : behind));
  return players;
}

test.each([
  ['has won', true],
  ['has lost', false],
])(
  'who comes back between the last move and the result waits for that, when he %s',
  async (_, hasWon) => {
    const players = await playToTheEnd(hasWon);
    const uin = Number(game.userUin);
    const phase = () => servers.servers.game.tableOf(uin)?.live?.match.phase;
    while (phase() !== 'over') await playOn(players);
    servers.servers.game.drop(uin);
    while (!result()) {
      expect([choices(0), canRestart()]).toEqual([[], false]);
      await wait(0.1);
    }
    await leave();
  },
  60_000,
);

test('who looks away before his result is shown sees it once', async () => {
  const players = await playToTheEnd(true);
  while (!game.isFinishGame) await playOn(players);
  await wait(1);
  application.emit('hide');
  application.emit('show');
  await touchResult('deplayBtn');
  await wait(3);
  expect(result()).toBeFalsy();
  await leaveEarly();
}, 60_000);

test('who asks for another match while his link is being restored has it, and is told of no trouble', async () => {
  const players = await playToTheEnd(true);
  while (!game.isFinishGame) await playOn(players);
  await until(result);
  game.gameStartTime = 0;
  servers.servers.game.drop(Number(game.userUin));
  await touchResult('deplayBtn');
  await until(() => game.gameStartTime > 0, 40);
  expect(visible().filter((path) => /Alert$/.test(path))).toEqual([]);
  await leaveEarly();
}, 60_000);

test.each([
  ['for a moment', () => {}],
  [
    'until he is back in their room',
    () => until(() => DataModelManager.getModel('PartyModel').party.phase === 'rests'),
  ],
])(
  'who looks only %s learns later how the match with his friends has ended',
  async (_, look) => {
    const players = await joinFriend(servers, 1);
    await nearTheEnd(servers, players, () => [56, 56, 56, 50]);
    application.emit('hide');
    while (servers.servers.game.tableOf(Number(game.userUin))?.live) {
      for (const player of players) player.step();
      await wait(0.2, 0.1);
    }
    servers.lineDelay = 300;
    application.emit('show');
    await look();
    application.emit('hide');
    for (const player of players) player.standUp();
    await wait(5, 0.1);
    servers.lineDelay = 10;
    application.emit('show');
    await until(result, 5);
    await leave();
  },
  60_000,
);

test('who asks his friends for another match on a lost link hears that their room is gone', async () => {
  const players = await sitWithFriends(servers, 1, 1);
  await nearTheEnd(servers, players, () => [56, 56, 56, 50]);
  while (!game.isFinishGame) await playOn(players);
  await until(result);
  servers.isReachable = (path) => !path.includes('gamesvr');
  const uin = Number(game.userUin);
  servers.servers.game.drop(uin);
  servers.servers.game.tableOf(uin)?.close();
  await touchResult('deplayBtn');
  servers.isReachable = () => true;
  await until(() => alertText() !== undefined, 20);
  expect(alertText()).toMatch(/dismissed/);
}, 60_000);

test('who asks for another match as its owner closes the room hears that', async () => {
  const players = await joinFriend(servers, 1);
  await nearTheEnd(servers, players, () => [56, 56, 56, 50]);
  while (!game.isFinishGame) await playOn(players);
  await until(result);
  servers.lineDelay = 1000;
  await touchResult('deplayBtn');
  players[0]?.standUp();
  await until(() => alertText() !== undefined, 20);
  servers.lineDelay = 0;
  expect(alertText()).toMatch(/dismissed/);
}, 60_000);

test('who loses his line again as he asks how his match has ended is told nothing but that', async () => {
  const players = await sitDown(servers, POWER_DUEL, 1);
  await nearTheEnd(servers, players, () => [56, 56, 56, 50]);
  application.emit('hide');
  const uin = Number(game.userUin);
  while (servers.servers.game.tableOf(uin)?.live) {
    for (const player of players) player.step();
    await wait(0.2, 0.1);
  }
  await wait(100, 0.1);
  const asked = vi.spyOn(MirvoFacade.getCore(), 'queryGameSvrInfo');
  servers.lineDelay = 300;
  application.emit('show');
  await until(() => asked.mock.calls.length > 0);
  for (const socket of servers.sockets) socket.lose();
  servers.lineDelay = 10;
  await until(result);
  expect(alertText()).toBeUndefined();
  await leaveEarly();
}, 60_000);
