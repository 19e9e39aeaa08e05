import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { FriendModelType, FriendRoom, GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { application, Button, resources } from '@/engine';
import { QueryFrom } from '@/match/online/EnterRoomBehavior';
import { MIRVORoomService } from '@/match/online/MIRVORoomService';
import { RoomManager } from '@/match/online/RoomManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CRequestReadyBZQPara, TLV_TYPE } from '@/protocol/gamesvr';
import {
  CReqGenerateDate,
  CReqQueryDateByDateStr,
  CRspGenerateDate,
  CRspQueryDateByDateStr,
} from '@/protocol/platform/dateSvr';
import type { GameServers } from '../gameServers';
import { find, textAt, touch, until, visible, wait } from '../harness';
import { game, roster } from '../match/play';
import { TablePlayer } from '../server/TablePlayer';
import { isShown } from '../windows';
import { isInLobby, lastToken, nearTheEnd, playOn, result, startOnline, touchResult } from './play';

const FRIENDS = 22452;
const READY = 15810;

const windows = UIManager.getInstance();
const room = DataModelManager.getModel('PrivateRoomModel');
const canTouch = (path: string) => find(path).getComponent(Button)?.interactable;
const isAwayShown = () => visible().some((path) => path.startsWith('MainGamePlay') && path.endsWith('Away'));
const hasBegun = () => game.gameStartTime > 0 && game.CastSecond > 0;

let servers: GameServers;

beforeAll(async () => {
  servers = await startOnline();
}, 60_000);

afterEach(async () => {
  if (!isInLobby()) roster.ExitGame();
  await until(isInLobby);
  await wait(1);
  windows.HideWindow(windowID.WindowID_FriendPanel);
  game.gameStartTime = 0;
});

function own(coins: number): void {
  servers.servers.accounts.change([Number(game.userUin)], (account) => {
    account.coins = coins;
  });
  DataModelManager.getModel('PersonalInfoModel').Bean = coins;
}

async function openFriendPanel(type: FriendRoom): Promise<void> {
  LocalManager.setFriendRoomType(type);
  windows.ShowWindow(windowID.WindowID_FriendPanel, FriendModelType.FMT_Create);
  await until(() => isShown(windowID.WindowID_FriendPanel));
}

/** Has a room of his own, and waits there. */
async function openOwnRoom(type: FriendRoom): Promise<void> {
  await openFriendPanel(type);
  await touch('FriendPanel/_BtnStart');
  await until(() => roster.GetSelfInfo()?.isReady);
}

/** He is in the lobby without having left his room, as who has closed the game. */
async function closeGame(): Promise<void> {
  SceneManager.returnSelectScene();
  await until(isInLobby);
  windows.HideWindow(windowID.WindowID_FriendPanel);
}

/** An owner is shown whom he can invite as soon as he has his room; from there he goes back to it. */
async function closeFriends(): Promise<void> {
  await until(() => isShown(windowID.WindowID_ReqInvitationPanel));
  await wait(0.3);
  await touch('ReqInvitationPanel/_BtnClose');
  await until(() => isShown(windowID.WindowID_FriendInvitePanel));
}

/** Nobody sits in the room of an earlier test. */
const newPlayer = () => new TablePlayer(servers.servers, `other ${++others}`);
let others = 0;

/** Friends who know the number of the room come in and are ready. */
async function joinBy(number: string, count: number): Promise<TablePlayer[]> {
  return Array.from({ length: count }, () => {
    const friend = newPlayer();
    const search = new CReqQueryDateByDateStr().fill({ DateStr: number });
    const { DateIdInfo } = friend.connect('/hall').ask(16109, search, CRspQueryDateByDateStr);
    const DateInfo = { DateID: DateIdInfo.DateID.tvalue, DateStr: number };
    return friend.enter(FRIENDS).sitDown([TLV_TYPE.EM_UP_TLV_APPOINTMENT_KEY, { DateInfo }]);
  });
}

/** Types a room's number in, and joins it. */
async function join(number: string): Promise<void> {
  await openFriendPanel(FriendRoom.Classic);
  await touch('FriendPanel/_Join');
  for (const digit of number) await touch(`FriendPanel/key${digit === '0' ? 11 : digit}`);
  await touch('FriendPanel/_BtnJoin');
}

/** Somebody else opens a room; gives its number. */
function openRoom(owner: TablePlayer, type: FriendRoom, stake: number): string {
  const Reserve = [type, 0, stake & 0xff, stake >> 8, 0, 0];
  const wish = new CReqGenerateDate().fill({ SceneID: FRIENDS, DateMode: 3, NickName: 'Bea', Reserve });
  const { DateInfo } = owner.connect('/hall').ask(16101, wish, CRspGenerateDate);
  owner.enter(FRIENDS).sitDown([TLV_TYPE.EM_UP_TLV_APPOINTMENT_KEY, { DateInfo }]);
  return DateInfo.DateStr.tvalue;
}

test('an owner opens a room, waits for a friend, and starts; after the match they meet there again', async () => {
  await openOwnRoom(FriendRoom.Power);
  await closeFriends();
  expect([textAt('_Hint'), canTouch('_FbStartBtn')]).toEqual(['Waiting for players...', false]);

  await touch('_Top/Left/_BtnClose');
  await until(() => isShown(windowID.WindowID_Alert));
  expect(textAt('Alert/_MessageLab')).toMatch(/closed if you leave/);
  await touch('Alert/_CancelBtn');

  const number = textAt('FriendInvitePanel/_RoomCode')?.replaceAll(' ', '') ?? '';
  const [friend] = (await joinBy(number, 1)) as [TablePlayer];
  await wait(0.2);
  expect(canTouch('_FbStartBtn')).toBe(false);
  friend.send(READY, new CRequestReadyBZQPara());
  await until(() => canTouch('_FbStartBtn'));
  expect(textAt('_Hint')).toBe('Waiting for more or start right now');
  await touch('_FbStartBtn');
  await until(hasBegun);
  expect(isShown(windowID.WindowID_FriendInvitePanel)).toBe(false);
  expect(game.gameType).toBe(GameTypes.GT_PropsOnline);
  expect(resources.get('prefabs/GameOver', 'prefab')).not.toBeNull(); // at the end the network may be gone

  while (!game.isFinishGame || !game.canReady) await playOn([friend]);
  await until(result);
  await touchResult('deplayBtn');
  await until(() => isShown(windowID.WindowID_FriendInvitePanel));
  expect(canTouch('_FbStartBtn')).toBe(false);
  friend.send(READY, new CRequestReadyBZQPara());
  await until(() => canTouch('_FbStartBtn'));
  game.gameStartTime = 0;
  await touch('_FbStartBtn');
  await until(hasBegun);

  // Who has lost his line during the match is missed in the room.
  for (let steps = 0; steps < 100; steps++) await playOn([friend]);
  const farBehind = [-1, -1, -1, -1];
  await nearTheEnd(servers, [friend], (seat) => (seat === game.mySeatId ? lastToken() : farBehind));
  friend.disconnect();
  while (!game.isFinishGame || !game.canReady) await playOn([]);
  await touchResult('deplayBtn');
  await until(isAwayShown);
}, 60_000);

test('a room stays on a phone that shows five pictures a second', async () => {
  await openFriendPanel(FriendRoom.Classic);
  await touch('FriendPanel/_BtnStart');
  await wait(4, 0.2);
  expect([isShown(windowID.WindowID_ReqInvitationPanel), windows.isShowLoaing()]).toEqual([true, false]);
});

test('who looks for opponents sees himself at the table, also when the server is faster than his phone', async () => {
  RoomManager.onEnterOnlineGame(GameTypes.GT_Online, 4);
  while (!SceneManager.isInMatch()) await wait(0.2, 0.2);
  await wait(1, 0.2);
  expect(game.gameStartTime).toBe(0);
  expect(visible().some((path) => path.endsWith('PlayerManager/BottomPlayer'))).toBe(true);
});

test('who may write in the chat can look for partners there', async () => {
  const profile = DataModelManager.getModel('PersonalInfoModel');
  const offers: (boolean | undefined)[] = [];
  for (const score of [0, 5000]) {
    profile.Score = score;
    windows.ShowWindow(windowID.WindowID_ReqInvitationPanel, [[], [], windowID.WindowID_FriendInvitePanel]);
    await until(() => isShown(windowID.WindowID_ReqInvitationPanel));
    offers.push(find('ReqInvitationPanel/_BtnNoticeInvite').active);
    windows.HideWindow(windowID.WindowID_ReqInvitationPanel);
  }
  expect(offers).toEqual([false, true]);
});

test('two teams of friends start by themselves when all four are ready', async () => {
  await openOwnRoom(FriendRoom.Classic2V2);
  await until(() => isShown(windowID.WindowID_ReqInvitationPanel));
  const friends = await joinBy(room.roomNum, 3);
  for (const friend of friends.slice(0, 2)) friend.send(READY, new CRequestReadyBZQPara());
  await until(() => roster.getReadyCount() === 3);
  // Whoever comes leads the owner back from his list of friends.
  await until(() => isShown(windowID.WindowID_FriendInvitePanel));
  await wait(0.1);
  expect(textAt('_Hint')).toBe('Waiting for 1 more players');
  friends[2]?.send(READY, new CRequestReadyBZQPara());
  await until(hasBegun);
  expect(game.gameType).toBe(GameTypes.GT_TeamUpOnline);
}, 60_000);

test('a room that is about to close starts, whatever its owner looks at', async () => {
  await openOwnRoom(FriendRoom.Classic);
  await closeFriends();
  const [friend] = (await joinBy(room.roomNum, 1)) as [TablePlayer];
  friend.send(READY, new CRequestReadyBZQPara());
  await until(() => canTouch('_FbStartBtn'));
  await touch('FriendInvitePanel/_BtnInvite');
  await until(() => isShown(windowID.WindowID_ReqInvitationPanel));
  await wait(580, 0.5);
  expect([hasBegun(), isShown(windowID.WindowID_ReqInvitationPanel)]).toEqual([false, true]);
  await until(hasBegun);
}, 60_000);

test('an owner whose line was cut is back in his room and starts', async () => {
  await openOwnRoom(FriendRoom.Classic);
  const number = room.roomNum;
  servers.servers.game.drop(Number(game.userUin));
  const [friend] = (await joinBy(number, 1)) as [TablePlayer];
  friend.send(READY, new CRequestReadyBZQPara());
  await wait(5);
  expect(isShown(windowID.WindowID_Alert)).toBe(false);
  expect(textAt('FriendInvitePanel/_RoomCode')?.replaceAll(' ', '')).toBe(number);
  expect(roster.players().map(({ isReady }) => isReady)).toEqual([true, true]);
  await touch('_FbStartBtn');
  await until(hasBegun);
}, 60_000);

test('an owner who has closed the game is asked back into his room, where his friend still waits', async () => {
  await openOwnRoom(FriendRoom.Classic);
  const number = room.roomNum;
  const [friend] = (await joinBy(number, 1)) as [TablePlayer];
  friend.send(READY, new CRequestReadyBZQPara());
  SceneManager.returnSelectScene();
  await until(isInLobby);

  await wait(30);
  const entry = LogicUnitManager.getBehavior('EnterRoomBehavior');
  entry.ReqPlayerLockState(0, QueryFrom.QueryLock_LoginEnd);
  await until(() => isShown(windowID.WindowID_Alert));
  await wait(0.5);
  await touch('Alert/_ConfirmBtn');
  await until(() => isShown(windowID.WindowID_FriendInvitePanel));
  expect(textAt('FriendInvitePanel/_RoomCode')?.replaceAll(' ', '')).toBe(number);
  await until(() => canTouch('_FbStartBtn'));
  await touch('_FbStartBtn');
  await until(hasBegun);
}, 60_000);

test('an owner whose line is cut as he comes again is asked back as soon as it stands', async () => {
  await openOwnRoom(FriendRoom.Classic);
  await closeGame();
  servers.disconnect();
  MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
  await until(() => isShown(windowID.WindowID_Alert));
  await wait(0.5);
  await touch('Alert/_SingleBtn');
  servers.isOnline = true;
  await until(() => isShown(windowID.WindowID_Alert));
  expect(textAt('Alert/_MessageLab')).toMatch(/Return to the room/);
  await wait(0.5);
  await touch('Alert/_ConfirmBtn');
  await closeFriends();
}, 60_000);

test.each(['before', 'while'])(
  'an owner who looks away %s he is asked back is asked all the same',
  async (when) => {
    await openOwnRoom(FriendRoom.Classic);
    await closeGame();
    servers.lineDelay = 500;
    const comeAgain = () => MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
    if (when === 'while') comeAgain();
    await wait(0.3);
    application.emit('hide');
    await wait(0.5);
    application.emit('show');
    if (when === 'before') comeAgain();
    servers.lineDelay = 10;
    await until(() => isShown(windowID.WindowID_Alert));
    expect(textAt('Alert/_MessageLab')).toMatch(/Return to the room/);
    await wait(0.5);
    await touch('Alert/_ConfirmBtn');
    await closeFriends();
  },
  60_000,
);

test('an owner who wants to go back, and does not get there, is asked once more when his line is there again', async () => {
  await openOwnRoom(FriendRoom.Classic);
  await closeGame();
  MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
  await until(() => isShown(windowID.WindowID_Alert));
  await wait(0.5);
  const isLate = vi.spyOn(SceneManager, 'loadSceneResource').mockImplementationOnce(() => {});
  await touch('Alert/_ConfirmBtn');
  expect(isLate).toHaveBeenCalled();
  servers.disconnect();
  await wait(1);
  expect(isShown(windowID.WindowID_Alert)).toBe(false);
  servers.isOnline = true;
  await until(() => isShown(windowID.WindowID_Alert));
  expect(textAt('Alert/_MessageLab')).toMatch(/Return to the room/);
  await wait(0.5);
  await touch('Alert/_ConfirmBtn');
  await closeFriends();
}, 60_000);

test('who turns back when his line is lost on the way to his friends gives up the seat that he has', async () => {
  await openOwnRoom(FriendRoom.Classic);
  await closeFriends();
  MessageCenter.sendMessage(MessageIDS.MsgID_JoinPrivateRoom, [room.roomNum, 'Join']);
  servers.disconnect();
  await until(() => isShown(windowID.WindowID_Alert));
  servers.isOnline = true;
  await wait(3);
  await touch('Alert/_SingleBtn');
  await until(isInLobby);
  await wait(3);
  expect(servers.servers.game.tableOf(Number(game.userUin))).toBeUndefined();
}, 60_000);

test('an owner who goes back into his room, and looks away while there is no network, is in it when there is', async () => {
  await openOwnRoom(FriendRoom.Classic);
  await closeGame();
  const entry = LogicUnitManager.getBehavior('EnterRoomBehavior');
  entry.ReqPlayerLockState(0, QueryFrom.QueryLock_LoginEnd);
  await until(() => isShown(windowID.WindowID_Alert));
  await wait(0.5);
  servers.disconnect();
  await touch('Alert/_ConfirmBtn');
  await wait(1);
  servers.isOnline = true;
  application.emit('hide');
  await wait(0.5);
  application.emit('show');
  await closeFriends();
}, 60_000);

test('the list of friends that a player has asked for twice, and closed, stays closed', async () => {
  const { switches } = servers.servers.hall;
  await join(openRoom(newPlayer(), FriendRoom.Classic, servers.servers.game.roomOf(FRIENDS)?.stake ?? 0));
  switches.delay = 2000;
  await until(() => isShown(windowID.WindowID_FriendInvitePanel));
  await touch('FriendInvitePanel/_BtnInvite');
  await wait(1);
  await touch('FriendInvitePanel/_BtnInvite');
  await closeFriends();
  await wait(3);
  switches.delay = 0;
  expect(isShown(windowID.WindowID_ReqInvitationPanel)).toBe(false);
}, 60_000);

test('friends see who is away, and do not wait for him for ever', async () => {
  const owner = newPlayer();
  await join(openRoom(owner, FriendRoom.Classic, servers.servers.game.roomOf(FRIENDS)?.stake ?? 0));
  await until(() => isShown(windowID.WindowID_FriendInvitePanel));
  await until(() => roster.GetSelfInfo()?.isReady);
  expect(isAwayShown()).toBe(false);
  owner.disconnect();
  await until(isAwayShown, 1);
  owner.enter(FRIENDS);
  await until(() => !isAwayShown(), 1);
  owner.disconnect();
  await wait(59);
  expect(isShown(windowID.WindowID_Alert)).toBe(false);
  await until(() => isShown(windowID.WindowID_Alert), 2);
  expect(textAt('Alert/_MessageLab')).toMatch(/dismissed/);
}, 60_000);

test('who has lost his room without a word opens another one', async () => {
  await openOwnRoom(FriendRoom.Classic);
  const lost = room.roomNum;
  servers.disconnect();
  roster.ExitGame();
  await until(isInLobby);
  servers.isOnline = true;
  await until(() => MirvoFacade.getCore().isNetworkStateValid());
  await wait(10);
  windows.HideWindow(windowID.WindowID_Alert);
  windows.HideWindow(windowID.WindowID_FriendPanel);
  await openFriendPanel(FriendRoom.Classic);
  await touch('FriendPanel/_BtnStart');
  await until(() => isShown(windowID.WindowID_ReqInvitationPanel));
  expect(room.roomNum).toMatch(/^\d{6}$/);
  expect(room.roomNum).not.toBe(lost);
  const [friend] = (await joinBy(room.roomNum, 1)) as [TablePlayer];
  friend.send(READY, new CRequestReadyBZQPara());
  await until(() => roster.getReadyCount() === 2);
}, 60_000);

test('a player joins by the number and hears when the owner closes the room', async () => {
  const owner = newPlayer();
  await join(openRoom(owner, FriendRoom.Classic, 500));
  await until(() => isShown(windowID.WindowID_Alert));
  await touch('Alert/_ConfirmBtn');
  await until(() => isShown(windowID.WindowID_FriendInvitePanel));
  await until(() => roster.GetSelfInfo()?.isReady);
  await wait(0.2);
  expect(textAt('_Hint')).toBe('Waiting for Bea to start');
  expect(visible().some((path) => path.endsWith('_FbStartBtn'))).toBe(false);
  owner.standUp();
  await until(() => isShown(windowID.WindowID_Alert));
  expect(textAt('Alert/_MessageLab')).toMatch(/dismissed/);
  await touch('Alert/_SingleBtn');
  await until(() => isInLobby() && isShown(windowID.WindowID_FriendPanel));
}, 60_000);

test.each([
  ['closes', (owner: TablePlayer) => owner.standUp(), /dismissed/],
  ['is full', (_owner: TablePlayer, number: string) => joinBy(number, 3), /fully occupied/],
])(
  'who takes his time to say yes hears why he cannot play when the room %s meanwhile',
  async (_what, happen, reason) => {
    own(1500);
    const owner = newPlayer();
    const number = openRoom(owner, FriendRoom.Classic, 500);
    await join(number);
    await until(() => isShown(windowID.WindowID_Alert));
    await happen(owner, number);
    await touch('Alert/_ConfirmBtn');
    await until(() => isShown(windowID.WindowID_Alert));
    expect(textAt('Alert/_MessageLab')).toMatch(reason);
    await touch('Alert/_SingleBtn');
    await until(() => isInLobby() && isShown(windowID.WindowID_FriendPanel));
  },
  60_000,
);

test('who loses his seat because his word was lost hears that he cannot play, and comes again', async () => {
  const number = openRoom(newPlayer(), FriendRoom.Classic, servers.servers.game.roomOf(FRIENDS)?.stake ?? 0);
  await join(number);
  await until(() => roster.GetSelfInfo()?.isReady);
  const seats = servers.servers.game.tableOf(Number(game.userUin))?.guests;
  const seat = seats?.find((guest) => guest?.profile.uin === Number(game.userUin));
  Object.assign(seat ?? {}, { isReady: false });
  await until(() => isShown(windowID.WindowID_Alert), 40);
  expect(textAt('Alert/_MessageLab')).toMatch(/matching failed/);
  expect(isShown(windowID.WindowID_FriendInvitePanel)).toBe(false);
  await wait(25);
  await touch('Alert/_SingleBtn');
  await until(() => isInLobby() && isShown(windowID.WindowID_FriendPanel));
  await join(number);
  await until(() => isShown(windowID.WindowID_FriendInvitePanel) && roster.GetSelfInfo()?.isReady);
}, 60_000);

test.each([
  ['is not there', 1500, () => '999999', /dismissed/],
  [
    'asks for more coins than the player has',
    100,
    () => openRoom(newPlayer(), FriendRoom.Classic, 500),
    /Not enough coins/,
  ],
])(
  'a room that %s says so and leads back',
  async (_what, coins, number, reason) => {
    own(coins);
    await join(number());
    await until(() => isShown(windowID.WindowID_Alert));
    expect(textAt('Alert/_MessageLab')).toMatch(reason);
    await touch('Alert/_SingleBtn');
    await until(() => isInLobby() && isShown(windowID.WindowID_FriendPanel));
  },
  60_000,
);

test('a team waits for its partner and then looks for opponents', async () => {
  own(1500);
  RoomManager.onEnterOnlineGame(GameTypes.GT_TeamUpOnline, 4);
  await until(() => isShown(windowID.WindowID_InviteTeamUpPanel));
  expect([textAt('_WinCoinsNum'), textAt('_EntryCoinsNum'), textAt('_Tips')]).toEqual([
    '950',
    '500',
    'Invite a friend or auto matching',
  ]);
  await touch('InviteTeamUpPanel/Partner/_BtnInvite');
  await until(() => isShown(windowID.WindowID_ReqInvitationPanel));
  expect(isShown(windowID.WindowID_InviteTeamUpPanel)).toBe(false);
  const { Owner, Token, RoomID, ServerID } = game.Join2v2Info;
  const invitation = { Owner, Token, RoomID, ServerID };
  newPlayer().enter(game.sceneId, [TLV_TYPE.EM_UP_TLV_TEAMUP_JOIN_REQ, invitation]);
  for (const _ of [1, 2]) {
    newPlayer()
      .enter(game.sceneId, [TLV_TYPE.EM_UP_TLV_TEAMUP_CREATE_REQ, { Jeton: 500 }])
      .sitDown();
  }
  await until(hasBegun);
  expect(isShown(windowID.WindowID_InviteTeamUpPanel)).toBe(false);
}, 60_000);

/** Comes to a team that somebody else has opened, as an invitation leads there. */
async function joinTeam(owner: TablePlayer, token = owner.team?.Token): Promise<void> {
  const { RoomID = 0, ServerID = 0 } = owner.team ?? {};
  Object.assign(game, { gameType: GameTypes.GT_TeamUpOnline, playerNum: 4 });
  const invitation = { owner: owner.uin, server: ServerID, room: RoomID, key: token ?? '', stake: 500 };
  DataModelManager.getModel('PartyModel').invitation = invitation;
  SceneManager.loadSceneResource(SceneManager.Game_Scene_Name, () =>
    MIRVORoomService.Team2V2SendEnterRoom(ServerID, RoomID, 'Invite'),
  );
}

const TEAMS = 26452;
const newTeam = () => newPlayer().enter(TEAMS, [TLV_TYPE.EM_UP_TLV_TEAMUP_CREATE_REQ, { Jeton: 500 }]);

test('a partner waits for the owner of his team, and plays beside him', async () => {
  own(1500);
  const owner = newTeam();
  await joinTeam(owner);
  await until(() => isShown(windowID.WindowID_InviteTeamUpPanel));
  expect(textAt('_Tips')).toMatch(/^Waiting for .*to start$/);
  expect(visible().some((path) => path.endsWith('_StartNode/_BtnStart'))).toBe(false);
  owner.sitDown();
  for (const _ of [1, 2]) newTeam().sitDown();
  await until(hasBegun);
  expect(roster.getTeamPlayer(0)?.playerUin ?? roster.getPlayer(2)?.playerUin).toBe(owner.uin);
}, 60_000);

test('a partner who looks away before he hears that he is in the team is in it', async () => {
  own(1500);
  const owner = newTeam();
  servers.lineDelay = 1000;
  await joinTeam(owner);
  await until(() => servers.servers.game.partyOf(Number(game.userUin)));
  application.emit('hide');
  await wait(0.5);
  application.emit('show');
  await until(() => isShown(windowID.WindowID_InviteTeamUpPanel));
  expect(textAt('_Tips')).toMatch(/^Waiting for .*to start$/);
  servers.lineDelay = 10;
}, 60_000);

test('whoever comes too late to a team hears it', async () => {
  await joinTeam(newTeam(), 'old');
  await until(() => isShown(windowID.WindowID_Alert));
  expect(textAt('Alert/_MessageLab')).toMatch(/dismissed/);
  await touch('Alert/_SingleBtn');
  await until(isInLobby);
}, 60_000);
