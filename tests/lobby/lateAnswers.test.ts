import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { ConstDefine } from '@/core/const/ConstDefine';
import { GameTypes, LoginType, TriggerSceneType } from '@/core/const/PublicEnum';
import { type WindowId, windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { application, Button, environment, type GameNode, Label } from '@/engine';
import { NewDiBaoModel } from '@/lobby/coins/NewDiBaoModel';
import { startLocalGame } from '@/lobby/notice/localGames';
import { queryProfile } from '@/lobby/scene/afterLogin';
import type { Account } from '../../server/accounts/Account';
import { secondsOf } from '../../server/times';
import type { GameServers } from '../gameServers';
import { find, until, visible, wait } from '../harness';
import { game, roster } from '../match/play';
import { beRich, coinsOf, isInLobby, startOnline } from '../online/play';
import { openLobby, tap } from './visit';

// The player goes on while the servers have not answered him yet.

const windows = UIManager.getInstance();
const { WindowID_ReceiveAward: REWARD } = windowID;
const isOpen = (id: WindowId) => windows.GetWindow(id)?.node.active === true;
const textIn = (path: string) => find(path).getComponentInChildren(Label)?.text;
let net: GameServers;

const change = (work: (account: Account) => void) =>
  net.servers.accounts.change([Number(game.userUin)], work);

/** Ms until an answer comes. */
function answerAfter(ms: number): void {
  net.lineDelay = ms / 2;
  net.delayOf = () => ms;
}

beforeAll(async () => {
  environment.system = 'android';
  net = await startOnline();
  game.userLoginType = LoginType.GuestLogin;
}, 60_000);

beforeEach(async () => {
  beRich(net);
  await openLobby();
  MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
  await wait(2);
});

afterEach(async () => {
  answerAfter(20);
  if (!isInLobby()) roster.ExitGame();
  await until(isInLobby);
});

test('two rewards that come together are seen one after the other', async () => {
  const day = net.servers.calendar.today;
  change((account) => Object.assign(account, { missions: { 2: { progress: 5, taken: false, day } } }));
  await tap('_BtnTask');
  answerAfter(3000);
  const buttons = find('TaskPanel/_Content').children.flatMap((row) => row.findDeep('_Collect') ?? []);
  for (const button of buttons.filter(({ activeInTree }) => activeInTree)) await tap(button);
  const seen: unknown[] = [];
  for (let left = 2; left > 0; left--) {
    await until(() => isOpen(REWARD));
    seen.push(textIn('ReceiveAwardPanel/_Name'));
    await tap('ReceiveAwardPanel/_BtnGreat');
  }
  const { login, friendPresents } = net.servers.settings.missions;
  expect(seen.sort()).toEqual([login, friendPresents].map((coins) => `Coins x${coins}`).sort());
});

const setups = {
  'a stake': [windowID.WindowID_OnlineSelectPanel, 'OnlineSelectPanel/_BtnStart'],
  'a room for friends': [windowID.WindowID_FriendPanel, 'FriendPanel/_BtnStart'],
} as const;

test.each(Object.entries(setups))(
  'who goes back from %s that he has started plays nothing',
  async (_, [id, start]) => {
    game.chooseMode(GameTypes.GT_Online, 2);
    windows.ShowWindow(id);
    await wait(1);
    answerAfter(4000);
    const had = coinsOf(net);
    await tap(start);
    application.emit('keydown', 'GoBack');
    await wait(25);
    const state = [
      isInLobby(),
      isOpen(windowID.WindowID_MainSelectPanel),
      windows.isShowLoaing(),
      coinsOf(net),
    ];
    expect(state).toEqual([true, true, false, had]);
  },
);

async function openChest(): Promise<void> {
  const { clock, settings } = net.servers;
  const start = secondsOf(clock) - settings.chest.opensAfter;
  change((account) => Object.assign(account, { items: [], chest: { id: 5, start } }));
  windows.ShowWindow(windowID.WindowID_BackpackPanel, ConstDefine.goodsType.Prop);
  await wait(1);
  answerAfter(3000);
  windows.hideTips();
  await tap('BackpackPanel/_OpenBtn');
}

test('a chest that is touched again has opened, and does not fail', async () => {
  await openChest();
  await tap('BackpackPanel/_OpenBtn');
  await until(() => isOpen(REWARD));
  await wait(2);
  expect(visible().filter((path) => /TipsManage/.test(path))).toEqual([]);
});

/** What is taken in the lobby, and its answer is on its way. */
const taken: Record<string, () => Promise<void>> = {
  'what is in a chest': openChest,
  'the reward of a mission': async () => {
    change((account) => void delete account.missions[1]);
    await tap('_BtnTask');
    answerAfter(3000);
    await tap('TaskPanel/_Collect');
  },
  "a newcomer's gift": async () => {
    const { calendar } = net.servers;
    change((account) => Object.assign(account, { created: calendar.startOfDay(calendar.today), once: {} }));
    DataModelManager.getModel('NewUserActivityModel').refresh();
    await wait(1);
    windows.ShowWindow(windowID.WindowID_NewUserGiftPanel);
    await wait(1);
    answerAfter(3000);
    await tap('NewUserGiftPanel/_Content/_CollectBtn');
  },
};

test.each(Object.entries(taken))('who plays before %s has come sees it when he is back', async (_, take) => {
  await take();
  startLocalGame(GameTypes.GT_Computer, 2);
  await wait(6);
  expect([isInLobby(), isOpen(REWARD)]).toEqual([false, false]);
  answerAfter(20);
  roster.ExitGame();
  await until(() => isInLobby() && isOpen(REWARD));
});

test('relief that comes after a match has begun leads into the next one when that has ended', async () => {
  change((account) => Object.assign(account, { coins: 10, today: {} }));
  DataModelManager.getModel('PersonalInfoModel').Bean = 10;
  NewDiBaoModel.openPanel(TriggerSceneType.TRIGGER_SCENE_LOGIN_TYPE);
  await until(() => isOpen(windowID.WindowID_NewDiBaoPanel));
  await wait(1);
  answerAfter(3000);
  await tap('NewDibaoPanel/_CloseBtn');
  startLocalGame(GameTypes.GT_Computer, 2);
  await until(() => coinsOf(net) > 10);
  await wait(2);
  expect([isInLobby(), isOpen(windowID.WindowID_NewDiBaoRewardPanel)]).toEqual([false, false]);
  roster.ExitGame();
  await until(() => isOpen(windowID.WindowID_NewDiBaoRewardPanel));
});

test('a new portrait stays, though an earlier question is answered after it was saved', async () => {
  const profile = DataModelManager.getModel('PersonalInfoModel');
  windows.ShowWindow(windowID.WindowID_HeadSelect);
  await wait(1);
  const other = find('HeadSelect/Grid').children.findLast((cell) => !cell.getChildByName('Mark')?.active);
  answerAfter(2000);
  queryProfile();
  await tap(other as GameNode);
  await tap('HeadSelect/_BtnSave');
  const chosen = profile.Profile;
  await until(() => !isOpen(windowID.WindowID_HeadSelect));
  expect(profile.Profile).toBe(chosen);
});

test('who types on while his room is looked for joins the room that he has asked for', async () => {
  windows.ShowWindow(windowID.WindowID_FriendPanel);
  await wait(1);
  await tap('FriendPanel/_Join');
  for (const key of [1, 2, 3, 4, 5, 6]) await tap(`FriendPanel/key${key}`);
  const joined: unknown[] = [];
  MessageCenter.addListen(joined, ([number]) => joined.push(number), MessageIDS.MsgID_JoinPrivateRoom);
  answerAfter(2000);
  await tap('FriendPanel/_BtnJoin');
  await tap('FriendPanel/key12');
  await wait(10);
  MessageCenter.delListen(joined);
  expect(joined).toEqual(['123456']);
});

test('what is bought on a slow line is bought once', async () => {
  const had = 100_000;
  change((account) => Object.assign(account, { coins: had }));
  DataModelManager.getModel('PersonalInfoModel').Bean = had;
  await tap('_BtnShop');
  await tap('ShopPanel/ShopGoodsItem/_BuyBtn');
  answerAfter(7500);
  await tap('MinutePanel/_BuyBtn');
  await wait(6.5);
  await expect(tap('MinutePanel/_BuyBtn')).rejects.toThrow('Loading');
  await until(() => isOpen(REWARD));
  expect(coinsOf(net)).toBeLessThan(had);
});

test('a friend who has got his coins is not offered again, though older answers come', async () => {
  const own = Number(game.userUin);
  const friend = net.servers.accounts.create(8, 'friend').uin;
  change((account) => Object.assign(account, { friends: [friend] }));
  net.servers.accounts.change([friend], (account) => Object.assign(account, { friends: [own] }));
  DataModelManager.getModel('FriendsInfoModel').refreshFriends();
  await wait(1);
  answerAfter(2000);
  await tap('_BtnFriends');
  const gift = find('FriendsPanel/_GameFriendList/_CollectSendState');
  const canSend = () => gift.getComponent(Button)?.interactable;
  expect(canSend()).toBe(true);
  await tap(gift);
  await wait(6);
  expect(canSend()).toBe(false);
});

test('a profile that comes after its list was closed does not open', async () => {
  const friend = net.servers.accounts.create(8, 'other').uin;
  change((account) => Object.assign(account, { friends: [friend] }));
  net.servers.accounts.change([friend], (account) =>
    Object.assign(account, { friends: [Number(game.userUin)] }),
  );
  await tap('_BtnFriends');
  const open = () => tap('FriendsPanel/_GameFriendList/_HeadItem');
  const isShown = () => isOpen(windowID.WindowID_PlayerInfoPanel);
  await open();
  await until(isShown);
  windows.HideWindow(windowID.WindowID_PlayerInfoPanel);
  answerAfter(3000);
  await open();
  application.emit('keydown', 'GoBack');
  await wait(6);
  expect([isOpen(windowID.WindowID_FriendsPanel), isShown()]).toEqual([false, false]);
});

test('who looks away for a moment as he comes is given what is due all the same', async () => {
  const { calendar } = net.servers;
  const { today } = calendar;
  const newcomer = { created: calendar.startOfDay(today), once: {}, signStart: today, signed: 0 };
  change((account) => Object.assign(account, newcomer));
  await openLobby();
  answerAfter(600);
  MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
  await wait(0.3);
  application.emit('hide');
  await wait(0.5);
  application.emit('show');
  answerAfter(20);
  for (const id of [windowID.WindowID_NewUserGiftPanel, windowID.WindowID_SignInPanel]) {
    await until(() => isOpen(id));
    await wait(0.5);
    windows.HideWindow(id);
  }
});
