import { beforeAll, expect, test } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { UIManager } from '@/core/ui/UIManager';
import { changePlay } from '@/match/leave/changePlay';
import { RoomCfgModel, type RoomRow } from '@/match/online/RoomCfgModel';
import { RoomManager } from '@/match/online/RoomManager';
import { TLV_TYPE } from '@/protocol/gamesvr';
import type { GameServers } from '../gameServers';
import { touch, until, wait } from '../harness';
import { game } from '../match/play';
import { TablePlayer } from '../server/TablePlayer';
import { leaveEarly, nearTheEnd, playOn, sitDown, startOnline } from './play';
import { enterTeamRoom, leaveOutWindows } from './rooms';

// What a player is asked is over with what it was about.

let servers: GameServers;
beforeAll(async () => {
  servers = await startOnline();
  leaveOutWindows();
}, 60_000);

const { WindowID_Alert, WindowID_AutoAlert } = windowID;
const isAsked = (id: typeof WindowID_Alert | typeof WindowID_AutoAlert) =>
  UIManager.getInstance().GetWindow(id) !== null;

test('whether he leaves his team: until their match begins', async () => {
  await enterTeamRoom(() => RoomManager.onEnterOnlineGame(GameTypes.GT_TeamUpOnline, 4));
  const { Owner, Token, RoomID, ServerID, Jeton } = game.Join2v2Info;
  const newcomer = (name: string) => new TablePlayer(servers.servers, name);
  const partner = newcomer('partner');
  partner.enter(game.sceneId, [TLV_TYPE.EM_UP_TLV_TEAMUP_JOIN_REQ, { Owner, Token, RoomID, ServerID }]);
  await until(() => game.isMatching && game.Join2v2Info.isComeInFriend);
  await wait(0.5);
  await touch('CheckboardPanel/_BtnClose');
  await until(() => isAsked(WindowID_AutoAlert));
  for (const name of ['ada', 'ben'])
    newcomer(name).enter(game.sceneId, [TLV_TYPE.EM_UP_TLV_TEAMUP_CREATE_REQ, { Jeton }]).sitDown();
  await until(() => game.gameStartTime > 0);
  expect(isAsked(WindowID_AutoAlert)).toBe(false);
  await leaveEarly();
}, 60_000);

test('whether he gives his match up: until it has ended', async () => {
  const others = await sitDown(servers, 1452, 1);
  const { dice } = servers.servers.game.house.switches;
  for (const seat of [0, 1]) dice[seat] = Array(40).fill(1);
  await nearTheEnd(servers, others, (seat) => (seat === game.mySeatId ? [9, -1, -1, -1] : [56, 56, 56, 54]));
  await touch('CheckboardPanel/_BtnClose');
  await until(() => isAsked(WindowID_Alert));
  while (!game.isFinishGame) await playOn(others);
  expect(isAsked(WindowID_Alert)).toBe(false);
  servers.servers.game.house.switches.dice = {};
  await leaveEarly();
}, 60_000);

test('whether he gives his match up: until he has left it for another mode', async () => {
  const power = 28452;
  await sitDown(servers, 1452, 1);
  servers.lineDelay = 500;
  changePlay(RoomCfgModel.getRoomData(power) as RoomRow);
  await touch('CheckboardPanel/_BtnClose');
  await until(() => isAsked(WindowID_Alert));
  await until(() => game.sceneId === power);
  expect(isAsked(WindowID_Alert)).toBe(false);
  servers.lineDelay = 10;
  await leaveEarly();
}, 60_000);
