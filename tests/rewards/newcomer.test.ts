import { beforeAll, expect, test, vi } from 'vitest';
import { GameTypes, LoginType } from '@/core/const/PublicEnum';
import { type WindowId, windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2 } from '@/core/util/amounts';
import { Label, storage } from '@/engine';
import { AbTestModel } from '@/login/AbTestModel';
import type { GameServers } from '../gameServers';
import { find, touch, until, wait } from '../harness';
import { openLobby, tap } from '../lobby/visit';
import { coinsOf, startOnline } from '../online/play';

const windows = UIManager.getInstance();
const { WindowID_NewUserSelectPanel: CHOICE, WindowID_NewUserGiftPanel: GIFTS } = windowID;
const { WindowID_SignInPanel: CALENDAR, WindowID_ReceiveAward: REWARD } = windowID;
const shows = (id: WindowId) => () => windows.GetWindow(id)?.node.active === true;
const open = () => [CHOICE, GIFTS, CALENDAR].filter((id) => shows(id)());
const session = DataModelManager.getModel('GameInfoModel');
const gifts = DataModelManager.getModel('NewUserActivityModel');
const DAY = 86_400;

let net: GameServers;

/** A new player logs in, so many days after he came. */
async function logIn(days: number): Promise<void> {
  const created = Math.floor(net.servers.clock.now() / 1000) - days * DAY;
  net.servers.accounts.change([Number(session.userUin)], (own) => {
    Object.assign(own, { created, signStart: 0, signed: 0, once: {} });
  });
  await openLobby();
  MessageCenter.sendMessage(MessageIDS.MsgID_MirvoLoginInfo, 0 as never);
  MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
  await wait(2);
}

beforeAll(async () => {
  net = await startOnline();
  session.userLoginType = LoginType.GuestLogin;
}, 60_000);

test('a newcomer chooses his mode, takes his first gift and signs in, one after the other', async () => {
  session.isNewUser = true;
  await logIn(0);
  expect(open()).toEqual([CHOICE]);
  await tap('NewUserSelectPanel/_SelectPower');
  const keys = ['OnlinePattern', 'PreFriendRoomType', 'PreComputerType', 'SavedSelectedModelType'];
  expect(keys.map((key) => storage.getItem(key))).toEqual(['5,2', '2', '12', '8']);
  await tap('NewUserSelectPanel/_BtnClose');
  expect(open()).toEqual([GIFTS]);
  const had = coinsOf(net);
  await touch('NewUserGiftPanel/_Content/_CollectBtn');
  await until(shows(REWARD));
  expect([coinsOf(net) - had, gifts.redDotState]).toEqual([1000, false]);
  await wait(1);
  await tap('ReceiveAwardPanel/_BtnGreat');
  await until(shows(CALENDAR));
  expect(open()).toEqual([CALENDAR]);
});

test('the last gift stands below the others, and ends the activity', async () => {
  session.isNewUser = false;
  await logIn(6);
  expect(open()).toEqual([GIFTS]);
  const last = find('NewUserGiftPanel/_LastDay');
  expect(last.findDeep('_DetailGiftLab')?.getComponent(Label)?.text).toBe('Coins x 3,000');
  await touch('NewUserGiftPanel/_LastDay/_CollectBtn');
  await until(shows(REWARD));
  expect([last.findDeep('_CollectedSpr')?.active, gifts.showType]).toEqual([true, 0]);
  gifts.refresh();
  await wait(1);
  expect(gifts.showType).toBe(0);
});

test('play leads into the set-up of the chosen mode, or straight into a match', async () => {
  session.isNewUser = true;
  await logIn(0);
  await tap('NewUserSelectPanel/_BtnPlay');
  expect(shows(windowID.WindowID_OnlineSelectPanel)()).toBe(true);
  await tap('OnlineSelectPanel/_BtnReturn');
  expect(open()).toEqual([GIFTS]);

  await logIn(0);
  vi.spyOn(AbTestModel, 'getAbTestType').mockReturnValue('B');
  const entry = find('NewUserSelectPanel/EntryCoins').getComponent(Label)?.text;
  await touch('NewUserSelectPanel/_BtnPlay');
  await until(() => session.isMatching);
  expect([session.gameType, session.playerNum]).toEqual([GameTypes.GT_Online, 2]);
  expect(entry).toBe(FormatCoins2(session.roomData?.minbean ?? 0));
  // New coins, should he lose his own, lead him back into this mode.
  expect(storage.getItem('LastGameType')).toBe(`${GameTypes.GT_Online},2`);
  // What was due in the lobby does not follow him, and is there when he comes back.
  await wait(3);
  expect(open()).toEqual([]);
  DataModelManager.getModel('PlayerInfoModel').ExitGame();
  await until(shows(GIFTS));
  expect(open()).toEqual([GIFTS]);
  vi.restoreAllMocks();
});
