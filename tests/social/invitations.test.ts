import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { GameTypes, LoginType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { byteToString } from '@/core/util/bytes';
import { host } from '@/core/util/host';
import { Button, EditBox, input, Label, world } from '@/engine';
import { noParty } from '@/match/state/PartyModel';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CNotifyInviteFriendMsgPara, CReqInviteFriendMsgPara, FRIEND_TYPE } from '@/protocol/lobby/friends';
import { CReqGenerateDate, CRspGenerateDate } from '@/protocol/platform/dateSvr';
import { FriendsInfoModel } from '@/social/FriendsInfoModel';
import type { GameServers } from '../gameServers';
import { find, textAt, until, wait } from '../harness';
import { answer, openLobby, tap } from '../lobby/visit';
import { game } from '../match/play';
import { startOnline } from '../online/play';
import { TestPlayer } from '../server/TestPlayer';

const windows = UIManager.getInstance();
const FRIENDS_SCENE = 22452;
const STAKE = 500;

let net: GameServers;
let self = 0;

// All of the game is compiled here.
beforeAll(async () => {
  net = await startOnline();
  self = Number(game.userUin);
  game.userLoginType = LoginType.GuestLogin;
  MirvoFacade.getHallManager().addInviteEventListener();
}, 60_000);
beforeEach(openLobby);
afterAll(() => expect(net.errors).toEqual([]));

/** A friend who is in the lobby, too. */
function friend(name: string): TestPlayer {
  const player = new TestPlayer(net.servers, name).connect('/hall');
  net.servers.accounts.change([player.uin], (account) => {
    account.name = name;
    account.friends = [self];
  });
  return player;
}

async function invite(player: TestPlayer, text: string, seconds = 0.5): Promise<void> {
  const request = new CReqInviteFriendMsgPara().fill({
    DstUin: self,
    Content: new TextEncoder().encode(text),
  });
  const { Result } = player.ask(CReqInviteFriendMsgPara.MsgID, request, CReqInviteFriendMsgPara.answer);
  expect(Result.tvalue).toBe(0);
  await wait(seconds);
}

const isShown = () => windows.GetWindow(windowID.WindowID_ResInvitationPanel) !== null;
const textOn = (name: string) => find(`ResInvitationPanel/${name}`).getComponent(Label)?.text;
const shown = () => [textOn('_Who')?.split(' ')[0], textOn('_RoomName')];

test('who accepts an invitation comes into the room of his friend', async () => {
  const bea = friend('Bea');
  const Reserve = [2, 1, STAKE & 0xff, STAKE >> 8, 0, 0];
  const { DateInfo, DateSvrInfo } = bea.ask(
    16101,
    new CReqGenerateDate().fill({ SceneID: FRIENDS_SCENE, DateMode: 3, Reserve }),
    CRspGenerateDate,
  );
  const number = DateInfo.DateStr.tvalue;
  await invite(bea, `source=2&shareRoomid=1&shareSvrId=1&shareRoomNum=${number}&JoinOrCreat=2&subtype=4`);
  expect(shown()).toEqual(['Bea', 'Friend-Power']);
  await tap('_BtnAccept');
  await until(() => world.sceneName === SceneManager.Game_Scene_Name && !world.changing);
  await until(() => game.roomId === DateSvrInfo.RoomID.tvalue);
  expect([isShown(), LocalManager.getFriendRoomType()]).toEqual([false, 2]);
  expect(DataModelManager.getModel('PrivateRoomModel')).toMatchObject({
    roomNum: number,
    roomOwnerUin: bea.uin,
  });
});

test('invitations wait behind each other, and each runs out in its own time', async () => {
  await invite(friend('Ada'), 'source=1&shareRoomNum=111111');
  await invite(friend('Bob'), 'source=1&shareRoomNum=222222');
  await wait(10);
  await invite(friend('Cleo'), 'source=3&RoomID=5');
  await invite(friend('Dan'), 'source=77');
  await invite(friend('Dan'), 'source=77');
  expect([shown(), textOn('_CountDown')]).toEqual([['Dan', ''], '(29s)']);

  // A kind of room that this game does not know.
  await tap('_BtnAccept');
  expect(find('Alert/_MessageLab').getComponent(Label)?.text).toContain('latest version');
  const restart = vi.spyOn(host, 'restart').mockReturnValue();
  await tap('Alert/_SingleBtn');
  expect(restart).toHaveBeenCalledTimes(1);
  expect(shown()).toEqual(['Cleo', 'Online-Classic-2V2']);
  await tap('_BtnReject');
  expect([shown(), Number.parseInt(textOn('_CountDown')?.slice(1) ?? '', 10) < 20]).toEqual([
    ['Bob', 'Friend-Classic'],
    true,
  ]);
  // Ada's had to make room for the fourth.
  await wait(20);
  expect(isShown()).toBe(false);
});

test('a touch that was meant for one friend accepts no other', async () => {
  await invite(friend('Flo'), 'source=1&shareRoomNum=111111');
  const { x, y } = find('_BtnAccept').middle;
  await invite(friend('Gus'), 'source=1&shareRoomNum=222222', 0.1);
  input.down(1, x, y);
  input.up(1, x, y);
  expect([shown()[0], find('_BtnAccept').getComponent(Button)?.interactable]).toEqual(['Gus', true]);
});

test('a friend who was rejected is not heard for a while, and all others are', async () => {
  const eve = friend('Eve');
  let opened = 0;
  for (let i = 0; i < 14; i++) {
    await invite(eve, `source=1&shareRoomNum=${111111 + i}`);
    await wait(1);
    if (!isShown()) continue;
    opened++;
    await tap('_BtnReject');
  }
  expect(opened).toBe(1);
  await invite(friend('Fay'), 'source=1&shareRoomNum=222222');
  expect(shown()[0]).toBe('Fay');
  await tap('_BtnReject');
  await wait(110);
  await invite(eve, 'source=1&shareRoomNum=111111');
  expect(shown()[0]).toBe('Eve');
  windows.goBack();
  await invite(eve, 'source=1&shareRoomNum=333333');
  expect(isShown()).toBe(false);
  await wait(120);
  await invite(eve, 'source=1&shareRoomNum=111111');
  await wait(1);
  expect([isShown(), shown()[0]]).toEqual([true, 'Eve']);
  await tap('_BtnReject');
});

test('an invitation comes over a window, but under no finger and to nobody who writes, and only while it holds', async () => {
  let isOpen = false;
  windows.ShowWindow(windowID.WindowID_FeedDackPanel, undefined, null, () => {
    isOpen = true;
  });
  await until(() => isOpen);
  const box = find('FeedDackPanel/_EditBox').part(EditBox);
  box.edit();
  await invite(friend('Ada'), 'source=1&shareRoomNum=111111');
  await wait(30);
  await invite(friend('Bob'), 'source=1&shareRoomNum=222222');
  const { x, y } = find('FeedDackPanel/_BtnSubmit').toWorld();
  input.down(1, x, y);
  box.endEditing(false);
  await wait(0.5);
  expect(isShown()).toBe(false);
  input.cancel(1);
  await wait(0.5);
  expect(shown()[0]).toBe('Bob');
  await tap('_BtnReject');
  expect([isShown(), windows.GetWindow(windowID.WindowID_FeedDackPanel) !== null]).toEqual([false, true]);
  windows.HideWindow(windowID.WindowID_FeedDackPanel);
});

test('a friend who is there is invited into the room; when that fails, he can be invited again', async () => {
  const bea = friend('Bea');
  net.servers.accounts.change([self], (account) => {
    account.friends = [bea.uin];
  });
  bea.ask(CReqInviteFriendMsgPara.MsgID, new CReqInviteFriendMsgPara(), CReqInviteFriendMsgPara.answer);
  const room = windowID.WindowID_FriendInvitePanel;
  const friends = new FriendsInfoModel();
  const fetched = new Promise<void>((done) =>
    friends.getFriendsData(FRIEND_TYPE.FRIEND_TYPE_GAME, 0, 50, done),
  );
  await wait(0.2);
  await fetched;
  game.gameType = GameTypes.GT_FriendToPlay;
  DataModelManager.getModel('PartyModel').replace({ ...noParty, key: '123456' });
  let isOpen = false;
  windows.ShowWindow(windowID.WindowID_ReqInvitationPanel, [[], friends.gameFriendsList, room], null, () => {
    isOpen = true;
  });
  await until(() => isOpen);
  await wait(0.6);
  const canInvite = () =>
    find('ReqInvitationPanel/_GameFriendList/_BtnInvite').getComponent(Button)?.interactable;

  bea.disconnect();
  await wait(0.1);
  expect([await answer('_GameFriendList/_BtnInvite'), canInvite()]).toEqual(['Invitation failed', true]);
  const back = friend('Bea');
  back.ask(CReqInviteFriendMsgPara.MsgID, new CReqInviteFriendMsgPara(), CReqInviteFriendMsgPara.answer);
  expect([await answer('_GameFriendList/_BtnInvite'), canInvite()]).toEqual(['Invitation sent', false]);
  const { Uin, Content } = back.next(CNotifyInviteFriendMsgPara.MsgID).read(CNotifyInviteFriendMsgPara);
  expect([Uin.tvalue, byteToString(Content.tvalue)]).toEqual([
    self,
    expect.stringContaining('shareRoomNum=123456&'),
  ]);
  // He has not come: now he can be asked again.
  await wait(30);
  expect(canInvite()).toBe(true);

  // The player sees him go, and come again.
  const isOffered = () => find('ReqInvitationPanel/_GameFriendList/_BtnInvite').active;
  back.disconnect();
  await wait(11);
  expect(isOffered()).toBe(false);
  friend('Bea').ask(
    CReqInviteFriendMsgPara.MsgID,
    new CReqInviteFriendMsgPara(),
    CReqInviteFriendMsgPara.answer,
  );
  await wait(11);
  expect(isOffered()).toBe(true);
});

test('who comes to the place of another in the list of friends takes no touch that was meant for him', async () => {
  const comeIn = (name: string) => {
    const player = friend(name);
    player.ask(CReqInviteFriendMsgPara.MsgID, new CReqInviteFriendMsgPara(), CReqInviteFriendMsgPara.answer);
    return player;
  };
  const friends = [friend('Cy').uin, comeIn('Bea').uin];
  net.servers.accounts.change([self], (account) => Object.assign(account, { friends }));
  windows.ShowWindow(windowID.WindowID_ReqInvitationPanel, [[], [], windowID.WindowID_FriendInvitePanel]);
  await wait(11);
  const first = () => textAt('ReqInvitationPanel/_GameFriendList/_Lab_nickName');
  expect(first()).toBe('Bea');
  const cy = comeIn('Cy');
  const { x, y } = find('ReqInvitationPanel/_GameFriendList/_BtnInvite').middle;
  while (first() === 'Bea') await wait(1 / 60);
  input.down(1, x, y);
  input.up(1, x, y);
  await wait(0.5);
  expect(cy.told).toEqual([]);
  await tap('ReqInvitationPanel/_GameFriendList/_BtnInvite');
  expect(cy.told).toHaveLength(1);
});
