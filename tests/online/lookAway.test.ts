import { afterEach, beforeAll, expect, test } from 'vitest';
import { FriendModelType, GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { application } from '@/engine';
import { changePlay } from '@/match/leave/changePlay';
import { RoomCfgModel, type RoomRow } from '@/match/online/RoomCfgModel';
import { RoomManager } from '@/match/online/RoomManager';
import { PLAYER_STATUS } from '@/protocol/gamesvr';
import { textOf } from '@/text';
import type { GameServers } from '../gameServers';
import { touch, until, wait } from '../harness';
import { alertText } from '../login/hosts';
import { game, roster } from '../match/play';
import { TablePlayer } from '../server/TablePlayer';
import { beRich, leaveEarly, sitDown, startOnline } from './play';

const [DUEL, POWER_DUEL, FRIENDS] = [1452, 28452, 22452];

let servers: GameServers;

beforeAll(async () => {
  servers = await startOnline();
  beRich(servers);
}, 60_000);

afterEach(async () => {
  servers.lineDelay = 10;
  await leaveEarly();
});

async function openRoom(): Promise<void> {
  const windows = UIManager.getInstance();
  windows.ShowWindow(windowID.WindowID_FriendPanel, FriendModelType.FMT_Create);
  await until(() => windows.GetWindow(windowID.WindowID_FriendPanel));
  await touch('FriendPanel/_BtnStart');
}

function visitFriend(): void {
  const friend = new TablePlayer(servers.servers, 'friend');
  const options = Uint8Array.of(1, 0, 0, 0, 0, 0);
  const room = servers.servers.game.openFriendsRoom(friend.uin, 'Bea', FRIENDS, options);
  DataModelManager.getModel('InviteLinkModel').follow(new Map([['shareRoomNum', String(room?.number)]]));
}

test.each<[string, () => unknown]>([
  ['a match', () => RoomManager.onEnterOnlineGame(GameTypes.GT_Online, 2, DUEL)],
  ['a room of his own', openRoom],
  ['the room of a friend', visitFriend],
])(
  'who looks at something else on his way into %s is there afterwards',
  async (_where, go) => {
    servers.lineDelay = 300;
    await go();
    await wait(0.3);
    application.emit('hide');
    await wait(0.5);
    application.emit('show');
    await until(() => game.isMatching || alertText());
    expect(alertText()).toBeUndefined();
  },
  60_000,
);

test.each([0, 0.6])(
  'so is who changes to another mode, after %s s',
  async (seconds) => {
    await sitDown(servers, DUEL, 1);
    servers.lineDelay = 300;
    changePlay(RoomCfgModel.getRoomData(POWER_DUEL) as RoomRow);
    if (seconds > 0) await wait(seconds);
    application.emit('hide');
    await wait(0.5);
    application.emit('show');
    await until(() => (game.sceneId === POWER_DUEL && game.isMatching) || alertText());
    expect(alertText()).toBeUndefined();
  },
  60_000,
);

test('who loses his links as he comes into the room of a friend is there when they stand again', async () => {
  servers.lineDelay = 300;
  visitFriend();
  await wait(1.8);
  for (const socket of servers.sockets) socket.lose();
  await until(() => game.isMatching || alertText());
  expect(alertText()).toBeUndefined();
}, 60_000);

test('a match that begins before a player who is back has said that he still waits is his', async () => {
  servers.lineDelay = 300;
  const links = servers.servers.game;
  const link = () => links.sessionOf(Number(game.userUin));
  RoomManager.onEnterOnlineGame(GameTypes.GT_Online, 2, DUEL);
  await until(() => game.isMatching);
  await wait(0.5);
  const former = link();
  for (const socket of servers.sockets) socket.lose();
  await until(() => link() && link() !== former);
  new TablePlayer(servers.servers, 'opponent').enter(DUEL).sitDown();
  await until(() => game.stage === 'plays');
  await wait(2);
  expect([alertText(), game.stage]).toEqual([undefined, 'plays']);
}, 60_000);

test('who touches a match in the lobby while his links open anew comes into it', async () => {
  servers.lineDelay = 300;
  for (const socket of servers.sockets) socket.lose();
  RoomManager.onEnterOnlineGame(GameTypes.GT_Online, 2, DUEL);
  await until(() => game.isMatching || alertText());
  expect(alertText()).toBeUndefined();
}, 60_000);

test('who has given up the match that held him, and then looks at something else, starts the next one with one touch', async () => {
  await sitDown(servers, DUEL, 1);
  MessageCenter.sendMessage('MatchWaits');
  SceneManager.returnSelectScene();
  await until(() => alertText() === textOf('AlertText.Common_Lobby_ReturnGame'));
  await wait(0.6);
  await touch('Alert/_CancelBtn');
  await wait(0.6);
  await touch('Alert/_ConfirmBtn');
  await wait(3);
  servers.lineDelay = 300;
  application.emit('hide');
  await wait(2);
  application.emit('show');
  await wait(0.1);
  RoomManager.onEnterOnlineGame(GameTypes.GT_Online, 2, DUEL);
  await until(() => game.isMatching);
}, 60_000);

/** His match with somebody has begun while his line was cut; he is back there, and does not see it yet. */
async function comeBackUnseeing(opponent: string): Promise<void> {
  RoomManager.onEnterOnlineGame(GameTypes.GT_Online, 2, DUEL);
  await until(() => game.isMatching);
  await wait(1);
  servers.lineDelay = 300;
  servers.servers.game.drop(Number(game.userUin));
  new TablePlayer(servers.servers, opponent).enter(DUEL).sitDown();
  await until(() => roster.GetSelfInfo()?.playerServerState === PLAYER_STATUS.E_PS_INGAME);
}

test('who comes back to a match that he does not see yet is asked before he leaves it', async () => {
  await comeBackUnseeing('stranger');
  expect(game.stage).toBe('waits');
  await touch('_Top/Left/_BtnClose');
  expect(alertText()).toContain('You will lose');
  await until(() => game.stage === 'plays');
});

test('nor does he leave it by himself when his time to wait for others is over before he sees it', async () => {
  await comeBackUnseeing('another');
  await wait(0.35); // the servers have heard that he is back
  servers.isReachable = () => false;
  for (const socket of servers.sockets) socket.lose();
  await wait(27);
  servers.isReachable = () => true;
  await until(() => game.stage === 'plays');
}, 60_000);

test('who comes back just as the servers give his seat away reads so, and does not sit at a dead board', async () => {
  await sitDown(servers, DUEL, 1);
  servers.lineDelay = 300;
  const self = Number(game.userUin);
  const seated = () => servers.servers.game.tableOf(self)?.people.find(({ profile }) => profile.uin === self);
  servers.servers.game.drop(self);
  await until(() => seated()?.session);
  const guest = seated();
  if (guest) servers.servers.game.tableOf(self)?.leave(guest);
  await until(() => alertText() === textOf('AlertText.Common_Lobby_ReturnFailed'), 10);
}, 60_000);

test('who looks for long at something else, and loses his links by that, still comes into the match', async () => {
  servers.lineDelay = 800;
  RoomManager.onEnterOnlineGame(GameTypes.GT_Online, 2, DUEL);
  await wait(0.3);
  application.emit('hide');
  servers.isReachable = () => false;
  for (const socket of servers.sockets) socket.lose();
  await wait(16);
  servers.isReachable = () => true;
  application.emit('show');
  await until(() => game.isMatching || alertText());
  expect(alertText()).toBeUndefined();
}, 60_000);
