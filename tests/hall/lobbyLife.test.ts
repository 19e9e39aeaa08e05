import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { LoginType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { fetchAfterLogin } from '@/lobby/scene/afterLogin';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import {
  CHATSVR_CHANNEL_TYPE,
  CHATSVR_MSG_TYPE,
  CNotifyChatMsg,
  CReqPartInChatMsg,
  CReqSendChatMsg,
} from '@/protocol/lobby/chat';
import {
  CNotifyOpFriendMsgPara,
  CReqInviteFriendMsgPara,
  CReqOpFriendMsgPara,
  OP_TYPE,
} from '@/protocol/lobby/friends';
import { type Answered, addressOf } from '@/protocol/request';
import type { QvProtocol, QvStruct } from '@/records';
import '@/models';
import { until, wait } from '../harness';
import { TestPlayer } from '../server/TestPlayer';
import { letSpeak } from '../server/worldLine';
import { logIn, net } from './loggedIn';

// Two players: this one runs the game, the other speaks to the servers by himself.

const hall = MirvoFacade.getHallManager();
const session = DataModelManager.getModel('GameInfoModel');
const social = DataModelManager.getModel('FriendsInfoModel');
const talk = DataModelManager.getModel('MainChatModel');
const profile = DataModelManager.getModel('PersonalInfoModel');
const { E_CHATSVR_CHANNEL_TYPE_P2P: P2P, E_CHATSVR_CHANNEL_TYPE_WORLD: WORLD } = CHATSVR_CHANNEL_TYPE;
const { E_CHATSVR_MSG_TYPE_TEXT: TEXT, E_CHATSVR_MSG_TYPE_GIFT: GIFT } = CHATSVR_MSG_TYPE;
/** A gift of 40 gems. */
const BOMB = 452024200;

let self = 0;
let bea: TestPlayer;

function listen(): void {
  hall.addInviteEventListener();
  hall.addMailEventListener();
  hall.addTaskEventListener();
  hall.addFriendEventListener();
  hall.addChatEventListener();
}

beforeAll(async () => {
  await new Promise<void>((done) => DataModelManager.getModel('GoodsModel').loadGoodsSetting(done));
  await logIn('ann');
  self = MirvoFacade.getCore().playerInfo.uin;
  bea = new TestPlayer(net.servers, 'bea').connect('/hall');
  listen();
});

beforeEach(() => {
  vi.restoreAllMocks();
  bea.told.length = 0;
});

/** The other player asks something. */
function beaAsks<Answer extends QvStruct>(request: QvProtocol & Answered<Answer>): Answer {
  return bea.ask(request.msgid, request, addressOf(request).answer);
}

const says = (list: { uin: number; messageContent: string }[]) =>
  list.map(({ uin, messageContent }) => [uin, messageContent]);

test('a player becomes a friend, and what he writes right after arrives', async () => {
  const dots: number[] = [];
  MessageCenter.addListen(dots, () => dots.push(social.applyFriendsList.length), 'UpdateApplyFriendList');
  const operate = (OpType: number) => beaAsks(new CReqOpFriendMsgPara().fill({ DstUin: self, OpType }));
  operate(OP_TYPE.OP_TYPE_ADD);
  await wait(0.2);
  expect([dots, social.isHaveFriendsApply]).toEqual([[1], true]);

  hall.ReqOPFriendMsgPara(0, OP_TYPE.OP_TYPE_IGNORE, bea.uin);
  await wait(0.1);
  hall.ReqOPFriendMsgPara(0, OP_TYPE.OP_TYPE_ADD, bea.uin);
  await wait(0.1);
  const told = [bea.next(36905), bea.next(36905)].map(
    ({ read }) => read(CNotifyOpFriendMsgPara).OpType.tvalue,
  );
  expect(told).toEqual([OP_TYPE.OP_TYPE_IGNORE, OP_TYPE.OP_TYPE_ADD]);
  operate(OP_TYPE.OP_TYPE_ACCEPT);
  await wait(0.2);
  expect(social.gameFriendsList.map(({ uin }) => uin)).toEqual([bea.uin]);

  const Message = { DstUin: self, ChannelType: P2P, MessageType: TEXT, MessageContent: 'Hello 🎲' };
  beaAsks(new CReqSendChatMsg().fill({ Message }));
  await wait(0.1);
  expect(says(talk.friendChatMap.get(bea.uin) ?? [])).toEqual([[bea.uin, 'Hello 🎲']]);
  expect(LocalManager.getUnreadMsgList()).toEqual([String(bea.uin)]);

  // The next run of the game finds the conversation, also when a message comes first.
  talk.initChatData();
  beaAsks(new CReqSendChatMsg().fill({ Message: { ...Message, MessageContent: 'Still there?' } }));
  await wait(0.1);
  expect(talk.friendChatMap.get(bea.uin)).toHaveLength(2);
  MessageCenter.delListen(dots);
});

test('friends who write while the player is away are heard in order when he is back, but for blocked ones', async () => {
  const write = async (from: TestPlayer, MessageContent: string) => {
    const Message = { DstUin: self, ChannelType: P2P, MessageType: TEXT, MessageContent };
    const request = new CReqSendChatMsg().fill({ Message });
    expect(from.ask(request.msgid, request, CReqSendChatMsg.answer).ResultID.tvalue).toBe(0);
    await wait(1);
  };
  const heardFrom = ({ uin }: TestPlayer) =>
    (talk.friendChatMap.get(uin) ?? []).map(({ messageContent }) => messageContent);
  const cleo = new TestPlayer(net.servers, 'cleo').connect('/hall');
  net.servers.accounts.change([self, cleo.uin], (ann, other) => {
    ann.friends = [...ann.friends, cleo.uin];
    other.friends = [self];
  });
  social.refreshFriends();
  const before = heardFrom(bea);
  const lines = Array.from({ length: 25 }, (_, i) => `line ${i}`);

  LocalManager.setBlockPlayer(cleo.uin);
  await write(cleo, 'now');
  net.disconnect();
  await wait(1);
  for (const line of lines) await write(bea, line);
  await write(cleo, 'then');
  const comeBack = async () => {
    net.isOnline = true;
    await until(() => MirvoFacade.getCore().isHallFerrinOpened());
    hall.onReconnectSucc();
  };
  await comeBack();
  for (const socket of net.sockets) socket.isDeaf = true;
  talk.join();
  await wait(1);
  net.disconnect(); // what was handed out then is lost
  await comeBack();
  await wait(2);
  expect([heardFrom(bea), heardFrom(cleo)]).toEqual([[...before, ...lines], []]);
  LocalManager.unBlockPlayer(cleo.uin);
  await write(cleo, 'at last');
  expect(heardFrom(cleo)).toEqual(['at last']);

  // She thinks better of it: he is gone on both sides, with what was said.
  cleo.ask(
    CReqOpFriendMsgPara.MsgID,
    new CReqOpFriendMsgPara().fill({ DstUin: self, OpType: OP_TYPE.OP_TYPE_DEL }),
    CReqOpFriendMsgPara.answer,
  );
  expect([self, cleo.uin].map((uin) => net.servers.accounts.get(uin)?.friends)).toEqual([[bea.uin], []]);
  talk.reqSendWorldChat(P2P, { TalkType: TEXT, content: 'Why?' }, cleo.uin);
  await wait(1);
  expect(social.gameFriendsList.map(({ uin }) => uin)).toEqual([bea.uin]);
  talk.sortFriendList(1);
  expect([heardFrom(cleo), LocalManager.getUnreadMsgList()]).toEqual([[], [String(bea.uin)]]);
});

test('the world hears a player once, and he himself when his message has been taken', async () => {
  beaAsks(new CReqPartInChatMsg());
  hall.reqPartInChat();
  await wait(0.1);
  letSpeak(net.servers, self);
  talk.partInChatSucc(1);
  talk.reqSendWorldChat(WORLD, { TalkType: TEXT, content: 'hello' });
  expect(talk.worldChatList).toEqual([]);
  await wait(0.2);
  expect(says(talk.worldChatList)).toEqual([[self, 'hello']]);
  const heard = bea.next(CNotifyChatMsg.MsgID).read(CNotifyChatMsg);
  expect([heard.UserInfo.Uin.tvalue, heard.Message.MessageContent.tvalue]).toEqual([self, 'aGVsbG8=']);

  net.servers.accounts.change([self], (account) => {
    for (const item of account.items) item.count = 50;
  });
  talk.reqSendWorldChat(WORLD, { TalkType: GIFT, content: `${BOMB}|1|BuyGiftSendSign` });
  await wait(0.5);
  expect([talk.worldChatList.length, profile.Gem]).toEqual([2, 10]);
});

test('an invitation opens its window, reaches one that is open, and is not kept during a match', async () => {
  const windows = UIManager.getInstance();
  const show = vi.spyOn(windows, 'ShowWindow').mockReturnValue();
  const invite = async (text: string) => {
    const Content = new TextEncoder().encode(text);
    beaAsks(new CReqInviteFriendMsgPara().fill({ DstUin: self, Content }));
    await wait(0.1);
  };
  await invite('source=1');
  const invitation = { Uin: bea.uin, Content: 'source=1' };
  expect(show.mock.calls.map(([id, args]) => [id, args])).toEqual([
    [windowID.WindowID_ResInvitationPanel, [expect.objectContaining(invitation)]],
  ]);

  const later: string[] = [];
  MessageCenter.addListen(later, ([{ Content }]) => later.push(Content), 'ResInvitationPanelInit');
  const open = vi.spyOn(windows, 'GetWindow').mockReturnValue({} as never);
  await invite('source=2');
  open.mockRestore();
  vi.spyOn(SceneManager, 'getcurSceneName').mockReturnValue(SceneManager.Game_Scene_Name);
  await invite('source=3');
  MessageCenter.delListen(later);
  expect([later, show.mock.calls.length]).toEqual([['source=2'], 1]);
});

test('the day can be signed once', async () => {
  const results: number[] = [];
  const before = net.servers.accounts.get(self)?.coins ?? 0;
  hall.reqQuerySignInfoPara((result) => results.push(result));
  hall.reqSignInPara();
  await wait(0.1);
  hall.reqQuerySignInfoPara((result) => results.push(result));
  await wait(0.1);
  expect(results).toEqual([0, 1]);
  expect(net.servers.accounts.get(self)?.coins).toBe(before + 500);
});

test('mails and missions light their dots by themselves', async () => {
  const mails = DataModelManager.getModel('MailModel');
  const missions = DataModelManager.getModel('TaskModel');
  const lit: string[] = [];
  MessageCenter.addListen(lit, () => lit.push('mail'), 'MailUpdateDot');
  net.servers.mails.sendNews(self, 'Welcome', 'Have fun!', [{ id: 40000001, num: 500 }]);
  await wait(0.3);
  const [mail] = mails.systemMails;
  expect([lit, mails.isShowMailDot, mail?.content.mailTitle, mail?.content.prizeInfo]).toEqual([
    ['mail'],
    true,
    'Welcome',
    [{ id: 40000001, count: 500 }],
  ]);

  hall.reqMissionLogin();
  hall.reqFetchMissionMsgPara(true, false);
  await wait(0.1);
  // Coming is the first mission of the day: its reward waits.
  expect([missions.isShowTaskDot, missions.dailyTask[0]?.Status]).toEqual([true, 3]);
  net.servers.missions.count(self, 'onlineWins', 5);
  await wait(0.1);
  expect(missions.dailyTask.filter(({ Status }) => Status === 3)).toHaveLength(2);
  MessageCenter.delListen(lit);
});

test('coins that come from elsewhere are seen at once', async () => {
  net.servers.accounts.change([self], (account) => {
    account.coins = 77_000;
  });
  net.servers.hall.tellCoins(self);
  await wait(0.2);
  expect(profile.Bean).toBe(77_000);
});

test('after a lost link everything is heard again', async () => {
  net.disconnect();
  await wait(1);
  net.isOnline = true;
  await wait(20);
  expect(MirvoFacade.getCore().isHallFerrinOpened()).toBe(true);
  hall.onReconnectSucc();
  net.servers.mails.sendNews(self, 'Back', '', []);
  await wait(0.5);
  expect(DataModelManager.getModel('MailModel').systemMails).toHaveLength(2);
  expect(net.errors).toEqual([]);
});

test('what the lobby asks for after a login has come half a second later', async () => {
  Object.assign(profile, { Bean: 0, NickName: '', Gem: 0 });
  DataModelManager.getModel('MailModel').systemMails = [];
  DataModelManager.getModel('TaskModel').dailyTask = [];
  social.clearCache();
  session.userLoginType = LoginType.GuestLogin;
  fetchAfterLogin();
  await wait(0.5);
  expect(profile).toMatchObject({ Bean: 77_000, Gem: 10, AllTotal: 0 });
  expect(profile.NickName).toMatch(/^Player /);
  expect(DataModelManager.getModel('MailModel').systemMails).toHaveLength(2);
  expect(DataModelManager.getModel('TaskModel').dailyTask).toHaveLength(3);
  expect(social.gameFriendsList).toHaveLength(1);
  expect(net.errors).toEqual([]);
});
