import { beforeAll, expect, test } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { random, randomInt, world } from '@/engine';
import { PendingEntry } from '@/match/online/PrivateRoomModel';
import { RoomManager } from '@/match/online/RoomManager';
import { LoginType } from '@/mirvo/const/account';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CReqGenerateDate, CRspGenerateDate } from '@/protocol/platform/dateSvr';
import type { GameServers } from '../gameServers';
import { find, seed, touch, until, wait } from '../harness';
import { game, openMatch, roster } from '../match/play';
import { TablePlayer } from '../server/TablePlayer';
import { isShown } from '../windows';
import { coinsOf, isInLobby, startOnline } from './play';

const DUEL = 1452;
const FRIENDS = 22452;
const ROUNDS = 60;
/** Classic, the second colour, and a stake of 500. */
const options = Uint8Array.of(1, 1, 500 & 0xff, 500 >> 8, 0, 0);
/** Frames that nobody looks at may be long. */
const FRAME = 0.05;

let servers: GameServers;

beforeAll(async () => {
  servers = await startOnline();
}, 60_000);

function enterFriends(joinOrCreat: number, entered: () => void): void {
  Object.assign(game, { gameType: GameTypes.GT_FriendToPlay, playerNum: 4 });
  Object.assign(DataModelManager.getModel('PrivateRoomModel'), { joinOrCreat, Reserve: options });
  SceneManager.loadSceneResource(SceneManager.Game_Scene_Name, entered);
}

function logIn(device: string): void {
  const body = JSON.stringify({ kind: 'guest', device });
  const loginInfo = JSON.parse(servers.ask({ url: '/host/login', method: 'POST', body }).text ?? '');
  MirvoFacade.getCore().loginGame(LoginType.ovra, () => {}, { loginInfo });
}

/** What a player begins. */
const wishes = {
  'a match against strangers': () => RoomManager.onEnterOnlineGame(GameTypes.GT_Online, 2, DUEL),
  'a room for friends': () =>
    enterFriends(PendingEntry.create, () => {
      const request = { sceneID: FRIENDS, _reserve: options };
      MessageCenter.sendMessage(MessageIDS.MsgID_CreatePrivateRoom, [request, 'Create']);
    }),
  'the room of a friend': () => {
    const friend = new TablePlayer(servers.servers, 'friend');
    const request = new CReqGenerateDate().fill({ SceneID: FRIENDS, Reserve: options });
    const { DateInfo } = friend.connect('/hall').ask(16101, request, CRspGenerateDate);
    enterFriends(PendingEntry.join, () =>
      MessageCenter.sendMessage(MessageIDS.MsgID_JoinPrivateRoom, [DateInfo.DateStr.tvalue, 'Join']),
    );
  },
  'another account': () => logIn('tablet'),
};

/** Thinks better of it; false when he is too late, and his match has begun. */
async function goBack(): Promise<boolean> {
  await until(() => !world.changing);
  if (isInLobby()) return true;
  if (isShown(windowID.WindowID_ReqInvitationPanel)) {
    await touch('ReqInvitationPanel/_BtnClose');
    await wait(0.5);
  }
  const isInTime = game.gameStartTime === 0;
  if (isInTime && isShown(windowID.WindowID_Alert) && find('Alert/_CancelBtn').activeInTree) {
    await touch('Alert/_CancelBtn'); // it asks whether he joins for a stake
    await until(isInLobby);
    return true;
  }
  if (isInTime) await touch('CheckboardPanel/_BtnClose');
  else roster.ExitGame();
  await wait(0.5);
  // With its owner a room closes: he is asked. Or he reads that his line was lost on the way.
  if (isShown(windowID.WindowID_Alert)) {
    const isAsked = find('Alert/_ConfirmBtn').activeInTree;
    await touch(isAsked ? 'Alert/_ConfirmBtn' : 'Alert/_SingleBtn');
  }
  await until(isInLobby);
  return isInTime;
}

test('whoever gives up what he has begun plays something else undisturbed, however slow his line is', async () => {
  const { uin } = MirvoFacade.getCore().playerInfo;
  const { game: tables } = servers.servers;
  const state = () => ({
    coins: coinsOf(servers),
    uin: MirvoFacade.getCore().playerInfo.uin,
    names: roster.players().map(({ nickName }) => nickName),
    links: servers.sockets.filter((link) => link.isOpen() && !/Varnok/.test(link.address)).length,
    table: tables.tableOf(uin)?.id,
  });
  /** Matches that had begun at the server, and not yet on the screen. */
  let unseen = 0;
  for (let round = 0; round < ROUNDS; round++) {
    seed(round);
    servers.lineDelay = randomInt(0, 5000);
    servers.delayOf = () => 2 * servers.lineDelay;
    const [wish, begin] = Object.entries(wishes)[round % 4] as [string, () => void];
    const coins = coinsOf(servers);
    begin();
    await wait(random() * (4 + 0.01 * servers.lineDelay), FRAME);
    if (round % 3 === 0) {
      tables.drop(uin);
      await wait(random() * (1 + 0.005 * servers.lineDelay), FRAME);
    }
    const isAtTable = tables.tableOf(uin)?.live !== undefined;
    const isInTime = await goBack();
    if (isInTime && isAtTable) unseen++;
    if (wish === 'another account') logIn('phone');
    await openMatch({ playerNum: 2 });
    await wait(45, FRAME);
    const expected = { coins, uin, names: ['Priya', 'Lucas'], links: 1, table: undefined };
    if (isInTime) expect({ round, wish, ...state() }).toEqual({ round, wish, ...expected });
    roster.ExitGame();
    await until(isInLobby);
  }
  expect(unseen).toBeGreaterThan(0);
}, 60_000);
