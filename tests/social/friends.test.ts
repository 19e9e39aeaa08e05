import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { LoginType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { LoopScrow } from '@/core/widgets/LoopScrow';
import '@/game';
import { type GameNode, Label, Sprite, seededRandom, setRandomSource } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CHATSVR_CHANNEL_TYPE, CReqSendChatMsg } from '@/protocol/lobby/chat';
import { CNotifyOpFriendMsgPara, CReqOpFriendMsgPara, OP_TYPE } from '@/protocol/lobby/friends';
import { logIn, net } from '../hall/loggedIn';
import { find, startGame, until, wait } from '../harness';
import { answer, openLobby, tap } from '../lobby/visit';
import { TestPlayer } from '../server/TestPlayer';
import { worldLine } from '../server/worldLine';

// One player has the game before him, the other speaks to the servers by himself.

const windows = UIManager.getInstance();
const { OP_TYPE_ADD, OP_TYPE_ACCEPT, OP_TYPE_IGNORE } = OP_TYPE;
const { accounts } = net.servers;

let self = 0;
let bea: TestPlayer;

// All of the game is compiled here.
beforeAll(async () => {
  await startGame();
  await logIn('ann');
  DataModelManager.getModel('GameInfoModel').userLoginType = LoginType.GuestLogin;
  await openLobby();
  self = MirvoFacade.getCore().playerInfo.uin;
  bea = new TestPlayer(net.servers, 'bea').connect('/hall');
  accounts.change([bea.uin], (account) => {
    account.name = 'Bea';
  });
  beaDoes(OP_TYPE_IGNORE); // her first message tells the servers who she is
  MirvoFacade.getHallManager().addFriendEventListener();
}, 60_000);

beforeEach(() => {
  bea.told.length = 0;
  DataModelManager.getModel('FriendsInfoModel').clearCache();
  setRandomSource(seededRandom(1));
  accounts.change([self, bea.uin], (ann, other) => {
    for (const account of [ann, other])
      Object.assign(account, { friends: [], requests: [], opponents: [], today: {} });
  });
});

afterAll(() => expect(net.errors).toEqual([]));

async function openFriends(): Promise<void> {
  windows.HideWindow(windowID.WindowID_FriendsPanel);
  await wait(0.3);
  await tap('_BtnFriends');
  await until(() => windows.GetWindow(windowID.WindowID_FriendsPanel));
  await wait(0.6);
}

const texts = (node: GameNode) =>
  node
    .getComponentsInChildren(Label)
    .flatMap(({ node: { activeInTree }, text }) => (activeInTree && text ? [text] : []));

/** What the rows of a list say, from above. */
const rows = (list: string) =>
  (find(list).getComponent(LoopScrow)?.items ?? []).filter((cell) => cell.activeInTree).map(texts);

const beaDoes = (OpType: number) =>
  bea.ask(
    CReqOpFriendMsgPara.MsgID,
    new CReqOpFriendMsgPara().fill({ DstUin: self, OpType }),
    CReqOpFriendMsgPara.answer,
  );
const beaHears = () => bea.next(CNotifyOpFriendMsgPara.MsgID).read(CNotifyOpFriendMsgPara).OpType.tvalue;

test('somebody met in a match is asked, and becomes a friend when he accepts', async () => {
  accounts.change([self], (ann) => {
    ann.opponents = [{ uin: bea.uin, time: net.servers.clock.now() / 1000 - 5400, mode: 2 }];
  });
  await openFriends();
  expect(texts(find('_NoListData'))).toEqual(['No game friend yet,\nadd some from the Add tab!', 'Add']);
  await tap('_BtnGoAdd');
  expect(rows('_RecentPlayerList')).toEqual([['Bea', 'Lv.1', '1 h ago', '[Online-Classic-4P]']]);
  expect(await answer('_RecentPlayerList/_BtnAdd')).toBe('Friend request has been sent');
  expect([beaHears(), find('_RecentPlayerList/_BtnAdd').active]).toEqual([OP_TYPE_ADD, false]);
  beaDoes(OP_TYPE_ACCEPT);
  await tap('_FriendsTab');
  expect(rows('_GameFriendList')).toEqual([['Bea', 'Lv.1', 'Online']]);
});

test('two who ask each other are friends; who asks twice is told that he has asked', async () => {
  const met = () =>
    accounts.change([self], (ann) => {
      ann.opponents = [{ uin: bea.uin, time: net.servers.clock.now() / 1000, mode: 2 }];
    });
  met();
  await openFriends();
  await tap('_AddFriendsTab');
  await tap('_RecentPlayerList/_BtnAdd');
  await openFriends();
  await tap('_AddFriendsTab');
  expect(await answer('_RecentPlayerList/_BtnAdd')).toBe('Friend request has been sent');
  bea.told.length = 0;
  expect(beaDoes(OP_TYPE_ADD).Result.tvalue).toBe(0);
  // After the answer, whose words would take its place.
  expect(bea.told).toEqual([]);
  await wait(0.1);
  expect([beaHears(), accounts.get(self)?.friends]).toEqual([OP_TYPE_ACCEPT, [bea.uin]]);
  await wait(0.5);
  expect(DataModelManager.getModel('FriendsInfoModel').gameFriendsList).toHaveLength(1);
});

test('what came while the line was gone is shown when it is back: all requests, and mails', async () => {
  const model = DataModelManager.getModel('FriendsInfoModel');
  accounts.change([self], (ann) => {
    const uins = Array.from({ length: 81 }, (_, i) => accounts.create(8, `asks ${i}`).uin);
    ann.requests = uins.map((uin) => ({ uin, time: 0, source: 0 }));
  });
  // One of them has had himself forgotten, and hides nobody else.
  accounts.remove(accounts.find(8, 'asks 5')?.uin ?? 0);
  net.servers.mails.sendNews(self, 'Hello', '', []);
  MessageCenter.sendMessage(MessageIDS.MsgID_HallIsBack);
  await wait(1);
  expect([model.applyFriendsList.length, find('_MailDot').active]).toEqual([80, true]);
});

test('a request opens the window on its page, and is accepted or ignored there', async () => {
  beaDoes(OP_TYPE_ADD);
  await wait(0.2);
  await openFriends();
  expect(texts(find('_ApplyFriendNum'))).toEqual(['1']);
  expect(rows('_RequestFriendList')).toEqual([
    ['Bea', 'Lv.1', '0min ago', '[Recent Game]', 'Ignore', 'Accept'],
  ]);
  await tap('_RequestFriendList/_BtnIgnore');
  expect([beaHears(), texts(find('_NoListData'))]).toEqual([OP_TYPE_IGNORE, ['No friend request']]);

  beaDoes(OP_TYPE_ADD);
  await wait(0.2);
  expect(await answer('_RequestFriendList/_BtnAccept')).toBe('Bea has become your friends.');
  expect([beaHears(), find('_ApplyFriendNum').active]).toEqual([OP_TYPE_ACCEPT, false]);

  await tap('_ToggleAccept');
  expect(accounts.get(self)?.refusesRequests).toBe(true);
  await tap('_ToggleAccept');
  expect(accounts.get(self)?.refusesRequests).toBe(false);
});

test('who was accepted with an answer that was lost is a friend after the next touch', async () => {
  beaDoes(OP_TYPE_ADD);
  await wait(0.2);
  await openFriends();
  accounts.change([self, bea.uin], (ann, other) => {
    Object.assign(ann, { friends: [bea.uin], requests: [] });
    other.friends = [self];
  });
  await tap('_RequestFriendList/_BtnAccept');
  await wait(0.5);
  expect(rows('_RequestFriendList')).toEqual([]);
  expect(DataModelManager.getModel('FriendsInfoModel').gameFriendsList).toHaveLength(1);
});

/** Makes friends who are there but do nothing. */
function befriend(count: number): number[] {
  const uins = Array.from({ length: count }, (_, i) => {
    const { uin } = accounts.find(8, `friend ${i}`) ?? accounts.create(8, `friend ${i}`);
    accounts.change([uin], (account) => {
      account.name = `Friend ${i}`;
    });
    return uin;
  });
  accounts.change([self], (ann) => {
    ann.friends = uins;
  });
  return uins;
}

test('a friend is removed on his profile, and can be asked again there', async () => {
  accounts.change([self, bea.uin], (ann, other) => {
    ann.friends = [bea.uin];
    other.friends = [self];
  });
  await openFriends();
  await tap('_GameFriendList/_HeadItem');
  await until(() => windows.GetWindow(windowID.WindowID_PlayerInfoPanel));
  await wait(0.6);
  expect(texts(find('PlayerInfoPanel/Player')).slice(0, 2)).toEqual(['Bea', 'Lv.1']);
  await tap('_BtnFriend');
  await tap('Alert/_ConfirmBtn');
  expect([accounts.get(self)?.friends, texts(find('_NoListData'))[0]]).toEqual([
    [],
    expect.stringContaining('No game'),
  ]);
  expect(await answer('_BtnFriend')).toBe('Friend request has been sent');
  expect(accounts.get(bea.uin)?.requests).toMatchObject([{ uin: self }]);
  beaDoes(OP_TYPE_ACCEPT);
  await wait(0.3);
  expect(find('_BtnFriend/Sign').part(Sprite).frame).toBe('sign_user_minus');
  await tap('PlayerInfoPanel/btn_Close');
});

test('coins go to one friend, then to as many others as the day allows', async () => {
  const friends = befriend(5);
  const { coins, perDay } = net.servers.settings.presents;
  accounts.change([self], (ann) => {
    ann.day = 0;
  });
  await openFriends();
  expect(await answer('_GameFriendList/_CollectSendState')).toBe('Send 100 coins to Friend 0');
  DataModelManager.getModel('FriendsInfoModel').leftPresentNum = 3;
  expect(await answer('_BtnCollectAndSend')).toBe(`Send  ${3 * coins} coins`);
  const { hasSendPresentList, leftPresentNum } = DataModelManager.getModel('FriendsInfoModel');
  expect([hasSendPresentList, leftPresentNum]).toEqual([friends.slice(0, 4), perDay - 4]);
  DataModelManager.getModel('FriendsInfoModel').leftPresentNum = 0;
  expect(await answer('_BtnCollectAndSend')).toBe('You have sent the max number of gifts today.');
});

test('all friends of a long list are known, and stay known while it is fetched anew', async () => {
  befriend(120);
  await openFriends();
  const list = find('_GameFriendList').getComponent(LoopScrow) as LoopScrow;
  expect(DataModelManager.getModel('FriendsInfoModel').gameFriendsList).toHaveLength(120);
  list.scrollTo(1e6, 0.1);
  await wait(0.5);
  expect(rows('_GameFriendList').flat()).toContain('Friend 119');

  // Whoever relies on a friend to be known finds him all the time, until he is none any more.
  accounts.change([self], (ann) => {
    ann.friends.pop();
  });
  const model = DataModelManager.getModel('FriendsInfoModel');
  const lengths: number[] = [];
  const listener = {};
  MessageCenter.addListen(
    listener,
    () => lengths.push(model.gameFriendsList.length),
    MessageIDS.MsgID_UpdateGameFriendsList,
  );
  model.refreshFriends();
  await wait(0.5);
  MessageCenter.delListen(listener);
  expect(lengths).toEqual([120, 120, 119]);
});

test('a guest has all his friends, whoever played before him', async () => {
  const session = DataModelManager.getModel('SessionModel');
  const model = DataModelManager.getModel('FriendsInfoModel');
  const unanswered = vi.spyOn(MirvoFacade.getHallManager(), 'GetFriendList').mockReturnValue();
  session.userLoginType = LoginType.FBLogin;
  model.refreshFriends();
  unanswered.mockRestore();
  model.clearCache();
  session.userLoginType = LoginType.GuestLogin;
  expect(model.areFriendsKnown).toBe(false);
  model.refreshFriends();
  await until(() => model.areFriendsKnown);
});

test('a new friend who writes while the game is hidden is heard', async () => {
  const friends = DataModelManager.getModel('FriendsInfoModel');
  friends.refreshFriends();
  await until(() => friends.areFriendsKnown);
  MirvoFacade.getHallManager().addChatEventListener();
  accounts.change([bea.uin], ({ requests }) => requests.push({ uin: self, time: 0, source: 1 }));
  const session = DataModelManager.getModel('SessionModel');
  session.isInBackground = true;
  beaDoes(OP_TYPE_ACCEPT);
  const ChannelType = CHATSVR_CHANNEL_TYPE.E_CHATSVR_CHANNEL_TYPE_P2P;
  bea.send(CReqSendChatMsg.MsgID, worldLine('Hi').fill({ Message: { ChannelType, DstUin: self } }));
  await wait(0.3);
  session.isInBackground = false;
  expect(DataModelManager.getModel('MainChatModel').friendChatMap.get(bea.uin)).toHaveLength(1);
});
