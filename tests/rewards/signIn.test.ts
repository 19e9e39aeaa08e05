import { beforeAll, expect, test, vi } from 'vitest';
import { LoginType } from '@/core/const/PublicEnum';
import { type WindowId, windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { ResourceLoader } from '@/core/res/ResourceLoader';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { clock, Label } from '@/engine';
import { launchLinks } from '@/lobby/invite/launchLinks';
import { AdManager } from '@/rewards/AdManager';
import type { GameServers } from '../gameServers';
import { find, touch, until, wait } from '../harness';
import { openLobby } from '../lobby/visit';
import { coinsOf, startOnline } from '../online/play';
import { time } from '../time';

const windows = UIManager.getInstance();
const { WindowID_SignInPanel: CALENDAR, WindowID_ReceiveAward: REWARD } = windowID;
const DOUBLE = windowID.WindowID_SignInAwardIncreasePanel;
const shows = (id: WindowId) => () => windows.GetWindow(id)?.node.active === true;
const DAY = 86_400;

let net: GameServers;
const account = () => net.servers.accounts.get(Number(DataModelManager.getModel('GameInfoModel').userUin));

beforeAll(async () => {
  net = await startOnline();
  DataModelManager.getModel('GameInfoModel').userLoginType = LoginType.GuestLogin;
}, 60_000);

/** The player comes back on a day of the cycle, maybe by a link, with the days before it signed as told. */
async function comeBack(day: number, signed: number, shareInfo?: Map<string, string>): Promise<void> {
  const signStart = Math.floor(net.servers.clock.now() / 1000 / DAY) - day + 1;
  net.servers.accounts.change([Number(DataModelManager.getModel('GameInfoModel').userUin)], (own) => {
    Object.assign(own, { signStart, signed });
  });
  await openLobby();
  Object.assign(launchLinks, { shareInfo });
  MessageCenter.sendMessage(MessageIDS.MsgID_MirvoLoginInfo, 0 as never);
  MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
  await wait(2);
}

const cell = (day: number) => {
  const node = find(`SignInPanel/Day${day}`);
  const isOn = (name: string) => node.findDeep(name)?.active;
  return `${node.findDeep('_Amount')?.getComponent(Label)?.text} ${isOn('_SignInMask')} ${isOn('_TodayLight')}`;
};

test('who has enough coins with his bonus is not promised others that he would not get', async () => {
  net.servers.accounts.change([Number(DataModelManager.getModel('GameInfoModel').userUin)], (own) => {
    own.coins = 1600;
  });
  net.lineDelay = 2000;
  await comeBack(1, 0);
  await until(shows(CALENDAR));
  await touch('SignInPanel/_CloseBtn');
  await until(shows(REWARD));
  await wait(1);
  await touch('ReceiveAwardPanel/_BtnGreat');
  await wait(12);
  expect(shows(windowID.WindowID_NewDiBaoPanel)()).toBe(false);
  net.lineDelay = 10;
});

test('the third day is collected by closing the calendar, and its coins fly to the counter', async () => {
  await comeBack(3, 0b011);
  expect(shows(CALENDAR)()).toBe(true);
  expect([2, 3, 7].map(cell)).toEqual(['x1,000 true false', 'x1,500 false true', 'x5,000 false false']);
  const had = coinsOf(net);
  await touch('SignInPanel/_CloseBtn');
  await touch('SignInPanel/Day3').catch(() => {}); // an impatient second touch
  await until(shows(REWARD));
  expect([coinsOf(net) - had, account()?.signed]).toEqual([1500, 0b111]);
  await wait(1);
  await touch('ReceiveAwardPanel/_BtnGreat');
  await until(() => !shows(CALENDAR)());
  expect(DataModelManager.getModel('PersonalInfoModel').Bean).toBe(had + 1500);
});

test('the back key collects, too', async () => {
  await comeBack(1, 0);
  windows.goBack();
  await until(shows(REWARD));
  expect(account()?.signed).toBe(1);
});

test('who comes by a link that leads into no room signs before he plays', async () => {
  await comeBack(1, 0, new Map([['subtype', '12']]));
  expect(shows(CALENDAR)()).toBe(true);
});

test('who has missed a day begins anew', async () => {
  await comeBack(3, 0b001);
  expect([1, 2, 3].map(cell)).toEqual(['x500 false true', 'x1,000 false false', 'x1,500 false false']);
});

test('who has signed today is left alone', async () => {
  await comeBack(2, 0b11);
  expect(shows(CALENDAR)()).toBe(false);
});

test('who is led into a match before he has signed finds the calendar again in the lobby, when his line is back', async () => {
  await comeBack(3, 0b011);
  SceneManager.loadSceneResource(SceneManager.Game_Scene_Name);
  await until(SceneManager.isInMatch);
  net.disconnect();
  SceneManager.returnSelectScene();
  await wait(5);
  net.isOnline = true;
  await until(shows(CALENDAR));
});

test('however slowly the calendar comes, and however often it is asked for, it comes once', async () => {
  const load = ResourceLoader.loadRes;
  const slowly = vi.spyOn(ResourceLoader, 'loadRes').mockImplementation((path, ...others) => {
    clock.setTimeout(() => load(path, ...others), path.includes('SignInPanel') ? 3000 : 0);
  });
  await comeBack(1, 0);
  DataModelManager.getModel('SignInModel').reqSignIn();
  await until(shows(CALENDAR));
  slowly.mockRestore();
  await touch('SignInPanel/_CloseBtn');
  await until(shows(REWARD));
  await wait(1);
  await touch('ReceiveAwardPanel/_BtnGreat');
  await wait(5);
  expect(shows(CALENDAR)()).toBe(false);
});

test('a video doubles the reward', async () => {
  const ads = AdManager.getInstance();
  vi.spyOn(ads, 'isSupport').mockReturnValue(true);
  vi.spyOn(ads, 'isFilterAds').mockReturnValue(true);
  vi.spyOn(ads, 'showAds').mockImplementation((_placement, rewarded) => rewarded());
  await comeBack(1, 0);
  const had = coinsOf(net);
  await touch('SignInPanel/_BtnNoThanks');
  await until(shows(DOUBLE));
  await wait(1);
  await touch('SignInAwardIncreasePanel/_BtnShowAd');
  await until(shows(REWARD));
  expect([coinsOf(net) - had, shows(DOUBLE)()]).toEqual([1000, false]);
  expect(find('ReceiveAwardPanel/_Name').getComponent(Label)?.text).toContain('1,000');
  vi.restoreAllMocks();
});

test('who closes the calendar before the servers are back gets his doubled reward all the same', async () => {
  const ads = AdManager.getInstance();
  vi.spyOn(ads, 'isSupport').mockReturnValue(true);
  vi.spyOn(ads, 'isFilterAds').mockReturnValue(true);
  let reward = () => {};
  vi.spyOn(ads, 'showAds').mockImplementation((_place, rewarded) => {
    reward = rewarded;
  });
  await comeBack(1, 0);
  const had = coinsOf(net);
  await touch('SignInPanel/_BtnNoThanks');
  await until(shows(DOUBLE));
  await wait(1);
  await touch('SignInAwardIncreasePanel/_BtnShowAd');
  windows.HideWindow(CALENDAR);
  reward();
  await wait(1);
  expect([coinsOf(net), DataModelManager.getModel('PersonalInfoModel').Bean]).toEqual([
    had + 1000,
    had + 1000,
  ]);
  vi.restoreAllMocks();
});

test('who is led from the calendar into a match, and comes back just after midnight, goes on with his run of days', async () => {
  const { calendar, clock } = net.servers;
  time.advance(calendar.startOfDay(calendar.today + 1) * 1000 - 60_000 - clock.now());
  await comeBack(3, 0b011);
  SceneManager.loadSceneResource(SceneManager.Game_Scene_Name);
  await wait(120, 0.5);
  SceneManager.returnSelectScene();
  await until(shows(CALENDAR));
  await wait(1);
  expect([2, 3].map(cell)).toEqual(['x1,000 true false', 'x1,500 false true']);
});

test('who then logs in as another on this device has missed what he has missed', async () => {
  MessageCenter.sendMessage('LoggedOut', undefined, false);
  await comeBack(2, 0b01);
  expect([1, 2].map(cell)).toEqual(['x500 false true', 'x1,000 false false']);
});
