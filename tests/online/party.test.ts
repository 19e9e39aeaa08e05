import { afterEach, beforeAll, expect, test } from 'vitest';
import { FriendModelType, FriendRoom, GameTypes, LoginType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { application, Button, Label } from '@/engine';
import { RoomManager } from '@/match/online/RoomManager';
import { CRequestReadyBZQPara, TLV_TYPE } from '@/protocol/gamesvr';
import { TARVO_MSG_REQUEST_TYPE } from '@/protocol/logic';
import { AdManager } from '@/rewards/AdManager';
import type { GameServers } from '../gameServers';
import { find, textAt, touch, until, visible, wait } from '../harness';
import { alertText } from '../login/hosts';
import { choices, game, roster } from '../match/play';
import { TablePlayer } from '../server/TablePlayer';
import { isShown } from '../windows';
import { beRich, isInLobby, lastToken, nearTheEnd, playOn, result, startOnline, touchResult } from './play';
import { sitInTeams, sitWithFriends } from './rooms';

const [TEAMS, POWER_TEAMS, FRIENDS] = [26452, 27452, 22452];
const { EM_UP_TLV_TEAMUP_JOIN_REQ: Join, EM_UP_TLV_TEAMUP_CREATE_REQ: Create } = TLV_TYPE;

const windows = UIManager.getInstance();
const parties = DataModelManager.getModel('PartyModel');
const phase = () => parties.party.phase;
const ready = (player: TablePlayer) => player.send(15810, new CRequestReadyBZQPara());

let servers: GameServers;
let others = 0;
const newPlayer = () => new TablePlayer(servers.servers, `companion ${++others}`);

beforeAll(async () => {
  servers = await startOnline();
  beRich(servers);
  // No new level lies over a result.
  servers.servers.accounts.change([Number(game.userUin)], (account) => {
    account.experience = 1_000_000;
  });
}, 60_000);

afterEach(async () => {
  if (!isInLobby()) roster.ExitGame();
  await until(isInLobby);
  await wait(1);
  windows.HideWindow(windowID.WindowID_FriendPanel);
  windows.HideWindow(windowID.WindowID_OnlineSelectPanel);
  game.gameStartTime = 0;
});

/** It comes back by itself. */
const loseLine = () => servers.servers.game.drop(Number(game.userUin));

async function openTeam(): Promise<void> {
  RoomManager.onEnterOnlineGame(GameTypes.GT_TeamUpOnline, 4);
  await until(() => isShown(windowID.WindowID_InviteTeamUpPanel));
}

function comeAsPartner(partner = newPlayer()): TablePlayer {
  const { Owner, Token, RoomID, ServerID } = game.Join2v2Info;
  partner.hasTeams = true;
  return partner.enter(TEAMS, [Join, { Owner, Token, RoomID, ServerID }]);
}

test('a partner who comes while the owner shares his room in another application is there on his return', async () => {
  await openTeam();
  const key = parties.party.key;
  application.emit('hide');
  servers.disconnect();
  await wait(90);
  const partner = comeAsPartner();
  servers.isOnline = true;
  application.emit('show');
  await until(() => phase() === 'searches', 10);
  expect([parties.party.key, parties.party.members[1]?.uin]).toEqual([key, partner.uin]);
  // Alone nobody searches for two.
  partner.standUp();
  await until(() => isShown(windowID.WindowID_InviteTeamUpPanel));
  expect(textAt('InviteTeamUpPanel/_Tips')).toBe('Invite a friend or auto matching');
  await touch('InviteTeamUpPanel/_BtnStart');
  expect(phase()).toBe('searches');
  await touch('_Top/Left/_BtnClose');
  await until(isInLobby);
}, 60_000);

test('an owner whose partner has left while the line was cut plays with strangers', async () => {
  await openTeam();
  const partner = comeAsPartner();
  await until(() => phase() === 'searches');
  loseLine();
  partner.standUp();
  await until(() => isShown(windowID.WindowID_InviteTeamUpPanel));
  await touch('InviteTeamUpPanel/_BtnStart');
  await until(() => game.gameStartTime > 0 && game.CastSecond > 0);
}, 60_000);

test('a stake that a partner cannot pay is lowered as long as he is there, and shown with its prize', async () => {
  RoomManager.onEnterOnlineGame(GameTypes.GT_TeamUpOnline, 4);
  await until(() => isShown(windowID.WindowID_InviteTeamUpPanel));
  const [stake, prize] = [textAt('_EntryCoinsNum'), textAt('_WinCoinsNum')];
  const partner = newPlayer();
  partner.connect('/hall');
  servers.servers.accounts.change([partner.uin], (account) => {
    account.coins = 700;
  });
  comeAsPartner(partner);
  await until(() => isShown(windowID.WindowID_AutoAlert) && isShown(windowID.WindowID_PrizePanel));
  const shown = (path: string) =>
    find(path)
      .getComponentsInChildren(Label)
      .map((label) => label.text);
  expect([stake, prize, ...shown('AutoAlert/_MessageSpr')]).toEqual([
    '2,000',
    '3,800',
    'Win:',
    '950',
    'Entry:',
    '500',
  ]);
  expect(shown('PrizePanel')).toContain('950');
  windows.HideWindow(windowID.WindowID_AutoAlert);
  partner.standUp();
  await until(() => isShown(windowID.WindowID_InviteTeamUpPanel));
  expect([textAt('_EntryCoinsNum'), textAt('_WinCoinsNum')]).toEqual([stake, prize]);
  expect(servers.servers.game.partyOf(Number(game.userUin))?.stake).toBe(2000);
}, 60_000);

test('an owner who hears at once that a poorer partner has come and gone is not drawn into a match by himself', async () => {
  await openTeam();
  const partner = newPlayer();
  partner.connect('/hall');
  servers.servers.accounts.change([partner.uin], (account) => {
    account.coins = 700;
  });
  comeAsPartner(partner);
  partner.standUp();
  await wait(5);
  const party = servers.servers.game.partyOf(Number(game.userUin));
  expect([phase(), party?.phase, party?.stake]).toEqual(['gathers', 'gathers', 2000]);
}, 60_000);

test('a partner who leaves the match is marked, and his owner plays on', async () => {
  await openTeam();
  const partner = comeAsPartner();
  for (const _ of [1, 2])
    newPlayer()
      .enter(TEAMS, [Create, { Jeton: game.stake }])
      .sitDown();
  windows.openShop();
  await until(() => game.gameStartTime > 0 && game.CastSecond > 0);
  expect(isShown(windowID.WindowID_ShopPanel)).toBe(false);
  partner.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_TRUST);
  await wait(1);
  expect(visible().filter((path) => path.endsWith('/_Left'))).toEqual([]);
  partner.standUp();
  await until(() => visible().some((path) => path.endsWith('/_Left')), 5);
}, 60_000);

test.each([
  ['for a stake', () => sitInTeams(servers, GameTypes.GT_TeamUpOnline)],
  ['among friends', () => sitWithFriends(servers, FriendRoom.Classic2V2, 3)],
])(
  'who comes back %s, and has only tokens of a partner left who has gone, chooses one of them',
  async (_, sit) => {
    const company = await sit();
    for (const player of company) if (player.uin === roster.getPlayer(2)?.playerUin) player.standUp();
    MessageCenter.sendMessage('MatchWaits');
    SceneManager.returnSelectScene();
    const { match } = servers.servers.game.tableOf(Number(game.userUin))?.live ?? {};
    match?.seats[game.mySeatId]?.tokens.fill(56);
    match?.seats[(game.mySeatId + 2) % 4]?.tokens.splice(0, 3, 20, 30, 40);
    Object.assign(match ?? {}, { turn: game.mySeatId, phase: 'move', thrown: { face: 1, steps: 1 } });
    await until(alertText);
    await wait(0.5);
    await touch('Alert/_ConfirmBtn');
    await until(() => SceneManager.isInMatch() && game.gameCtrl);
    await until(() => choices(2).length === 3, 5);
    beRich(servers);
  },
  60_000,
);

test('a team that comes back long after its match plays another one', async () => {
  await openTeam();
  const partner = comeAsPartner();
  await until(() => game.gameStartTime > 0 && game.CastSecond > 0);
  await nearTheEnd(servers, [partner], (seat) =>
    seat % 2 === game.mySeatId % 2 ? lastToken() : [0, 0, 0, 0],
  );
  while (!game.isFinishGame || !game.canReady) await playOn([partner]);
  await until(result);
  await wait(31);
  await touchResult('deplayBtn');
  await until(() => isShown(windowID.WindowID_InviteTeamUpPanel));
  await touch('InviteTeamUpPanel/_BtnStart');
  await until(() => game.gameStartTime > 0 && game.CastSecond > 0);
  expect([phase(), visible().filter((path) => path.endsWith('/_Ready'))]).toEqual(['plays', []]);
}, 120_000);

test('who follows a link sees what is played and its stake, and is free until he has said yes', async () => {
  const owner = Object.assign(newPlayer(), { hasTeams: true }).enter(POWER_TEAMS, [Create, { Jeton: 2000 }]);
  // The link says something else.
  const link = { gameType: GameTypes.GT_TeamUpOnline, Owner: owner.uin, ...owner.team };
  const entries = Object.entries(link).map(([name, value]) => [name, String(value)] as const);
  DataModelManager.getModel('InviteLinkModel').follow(new Map(entries));
  await until(() => isShown(windowID.WindowID_Alert));
  expect(textAt('Alert/_MessageLab')).toBe(
    'Online-Power-2V2: the entry is 2,000 coins. Do you want to join?',
  );
  expect(servers.servers.game.partyOf(owner.uin)?.members.length).toBe(1);
  await touch('Alert/_ConfirmBtn');
  while (servers.servers.game.partyOf(owner.uin)?.members.length !== 2) await wait(0.01);
  // He starts before the window of their room is there.
  owner.sitDown();
  await until(() => game.gameStartTime > 0 && game.CastSecond > 0);
  expect(isShown(windowID.WindowID_InviteTeamUpPanel)).toBe(false);
  expect([game.gameType, roster.getPlayer(2)?.playerUin]).toEqual([GameTypes.GT_TeamPropsOnline, owner.uin]);
}, 60_000);

/** Opens a room, into which friends come. */
async function openRoom(friends: readonly TablePlayer[], type = FriendRoom.Classic): Promise<void> {
  LocalManager.setFriendRoomType(type);
  windows.ShowWindow(windowID.WindowID_FriendPanel, FriendModelType.FMT_Create);
  await until(() => isShown(windowID.WindowID_FriendPanel));
  await touch('FriendPanel/_BtnStart');
  await until(() => roster.GetSelfInfo()?.isReady);
  for (const friend of friends) join(friend);
}

function join(friend: TablePlayer): void {
  const DateInfo = { DateID: [], DateStr: parties.party.key };
  friend.enter(FRIENDS).sitDown([TLV_TYPE.EM_UP_TLV_APPOINTMENT_KEY, { DateInfo }]);
  ready(friend);
}

/** Comes into the room of a friend. */
async function follow(owner: TablePlayer): Promise<void> {
  const room = servers.servers.game.openFriendsRoom(
    owner.uin,
    'Bea',
    FRIENDS,
    Uint8Array.of(1, 0, 0, 0, 0, 0),
  );
  DataModelManager.getModel('InviteLinkModel').follow(new Map([['shareRoomNum', String(room?.number)]]));
  owner
    .enter(FRIENDS)
    .sitDown([
      TLV_TYPE.EM_UP_TLV_APPOINTMENT_KEY,
      { DateInfo: { DateID: [], DateStr: String(room?.number) } },
    ]);
  ready(owner);
  await until(() => roster.getReadyCount() === 2);
}

const canStart = () =>
  isShown(windowID.WindowID_FriendInvitePanel) && find('_FbStartBtn').getComponent(Button)?.interactable;

async function playToResult(friends: readonly TablePlayer[]): Promise<void> {
  await nearTheEnd(servers, friends, lastToken);
  while (!game.isFinishGame || !game.canReady) await playOn(friends);
  await until(result);
}

test('a friend who leaves as the match begins leads everybody back into the room, and a slow one is not waited for', async () => {
  const friends = [newPlayer(), newPlayer()] as const;
  const [ben, cleo] = friends;
  await openRoom(friends);
  expect(parties.party.stake).toBe(0);
  await until(canStart);
  await touch('_FbStartBtn');
  await until(() => phase() === 'plays');
  ben.standUp();
  ready(cleo);
  await until(canStart);
  expect(parties.party.members.map(({ uin }) => uin)).toEqual([Number(game.userUin), cleo.uin]);
  join(ben);
  await until(() => parties.party.members.length === 3 && canStart());
  game.gameStartTime = 0;
  await touch('_FbStartBtn');
  await until(() => game.gameStartTime > 0 && game.CastSecond > 0);

  await playToResult(friends);
  await touchResult('deplayBtn');
  await until(() => isShown(windowID.WindowID_FriendInvitePanel));
  ready(ben);
  await until(canStart);
  game.gameStartTime = 0;
  await touch('_FbStartBtn');
  await until(() => game.gameStartTime > 0 && game.CastSecond > 0);
  expect(roster.players().map(({ playerUin }) => playerUin)).not.toContain(cleo.uin);
}, 120_000);

test('an owner whose friend leaves as their match begins is back in his room, also when his line was cut', async () => {
  const friend = newPlayer();
  await openRoom([friend]);
  await until(canStart);
  await touch('_FbStartBtn');
  await until(() => phase() === 'plays');
  servers.disconnect();
  friend.standUp();
  await wait(1);
  servers.isOnline = true;
  await until(() => isShown(windowID.WindowID_FriendInvitePanel));
  join(friend);
  await until(canStart);
}, 60_000);

test('an owner whose line is cut as he sits down can be joined', async () => {
  servers.lineDelay = 400;
  const opened = openRoom([]);
  await until(() => phase() === 'gathers');
  loseLine();
  servers.lineDelay = 10;
  await opened;
  join(newPlayer());
  await until(canStart);
}, 60_000);

test('an owner who comes back by the link to his room finds his friend there', async () => {
  await openRoom([newPlayer()]);
  await until(canStart);
  const { key } = parties.party;
  // He has lost his page.
  SceneManager.returnSelectScene();
  await until(isInLobby);
  DataModelManager.getModel('InviteLinkModel').follow(new Map([['shareRoomNum', key]]));
  await until(canStart);
}, 60_000);

test.each([
  ['in their room', false],
  ['as their match begins', true],
])(
  'who is called away %s finds his friend there on his return',
  async (_when, begins) => {
    const owner = newPlayer();
    await follow(owner);
    if (begins) owner.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_START_GAME);
    application.emit('hide');
    servers.disconnect();
    await wait(1);
    if (begins) owner.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_TRUST);
    await wait(100, 0.1);
    expect(servers.servers.game.tableOf(Number(game.userUin))).toBeUndefined();
    servers.isOnline = true;
    application.emit('show');
    await until(() => isShown(windowID.WindowID_FriendInvitePanel) && roster.GetSelfInfo()?.isReady);
    expect(parties.party.members.map(({ uin }) => uin)).toEqual([Number(game.userUin), owner.uin]);
  },
  60_000,
);

test('who wants to play again before his friends have ended waits for them in the room', async () => {
  const friends = [newPlayer(), newPlayer()];
  await openRoom(friends);
  await until(canStart);
  game.gameStartTime = 0;
  await touch('_FbStartBtn');
  await until(() => game.gameStartTime > 0 && game.CastSecond > 0);
  await nearTheEnd(servers, friends, (seat) => (seat === game.mySeatId ? lastToken() : [56, 56, 0, 0]));
  while (!result()) await playOn(friends);
  expect(game.canReady).toBe(false);
  await touchResult('deplayBtn');
  expect(phase()).toBe('plays');
  while (!game.canReady) await playOn(friends);
  await until(() => isShown(windowID.WindowID_FriendInvitePanel));
  expect(parties.party.members.map(({ isReady }) => isReady)).toEqual([true, false, false]);
}, 120_000);

test('who looks at his result is told that the room is closed when he wants to play again', async () => {
  const owner = newPlayer();
  await follow(owner);
  owner.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_START_GAME);
  await until(() => game.gameStartTime > 0 && game.CastSecond > 0);
  await playToResult([owner]);
  owner.standUp();
  await wait(3);
  expect(isShown(windowID.WindowID_Alert)).toBe(false);
  await touchResult('deplayBtn');
  await until(() => isShown(windowID.WindowID_Alert));
  expect(textAt('Alert/_MessageLab')).toMatch(/dismissed/);
  await touch('Alert/_SingleBtn');
  await until(() => isInLobby() && isShown(windowID.WindowID_FriendPanel));
}, 120_000);

test('a video that a player has watched at the result of friends is paid, also when he has lost his seat behind it', async () => {
  const owner = newPlayer();
  await follow(owner);
  owner.play(TARVO_MSG_REQUEST_TYPE.CMD_REQUEST_START_GAME);
  await until(() => game.gameStartTime > 0 && game.CastSecond > 0);
  await playToResult([owner]);
  game.userLoginType = LoginType.GuestLogin;
  let isPaid = false;
  AdManager.getInstance().showAds('', () => {
    isPaid = true;
  });
  application.emit('hide');
  servers.disconnect();
  await wait(100, 0.1);
  expect(servers.servers.game.tableOf(Number(game.userUin))).toBeUndefined();
  MessageCenter.sendMessage(MessageIDS.MsgID_GetRewardedAds, true, false);
  servers.isOnline = true;
  application.emit('show');
  await until(() => isPaid);
}, 120_000);

test('a friend who leaves while a player at his result has no line is not in their room any more', async () => {
  const friends = [newPlayer(), newPlayer()] as const;
  await openRoom(friends);
  await until(canStart);
  await touch('_FbStartBtn');
  await until(() => game.gameStartTime > 0 && game.CastSecond > 0);
  await playToResult(friends);
  loseLine();
  friends[0].standUp();
  await wait(1);
  await touchResult('deplayBtn');
  await until(() => phase() === 'gathers');
  expect(parties.party.members.map(({ uin }) => uin)).toEqual([Number(game.userUin), friends[1].uin]);
}, 60_000);
