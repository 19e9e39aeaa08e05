import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { LoginType } from '@/core/const/PublicEnum';
import { type WindowId, windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { UIManager } from '@/core/ui/UIManager';
import { Label } from '@/engine';
import { AdManager } from '@/rewards/AdManager';
import { SharePresentModel } from '@/rewards/SharePresentModel';
import { SharePresentGoods } from '@/rewards/wheel/SharePresentGoods';
import type { GameServers } from '../gameServers';
import { find, touch, until, wait } from '../harness';
import { openLobby } from '../lobby/visit';
import { coinsOf, startOnline } from '../online/play';

const windows = UIManager.getInstance();
const ads = AdManager.getInstance();
const { WindowID_SharePresent: WHEEL, WindowID_ReceiveAward: REWARD } = windowID;
const shows = (id: WindowId) => () => windows.GetWindow(id)?.node.active === true;
const read = (path: string) => find(path).getComponent(Label)?.text;
/** What the lobby says that the player has. */
const counter = () => Number(read('_Coinlab')?.replace(/\D/g, ''));

let net: GameServers;
beforeAll(async () => {
  net = await startOnline();
  DataModelManager.getModel('GameInfoModel').userLoginType = LoginType.GuestLogin;
  await openLobby();
  SharePresentModel.refresh();
  await wait(1);
}, 60_000);
afterAll(() => vi.restoreAllMocks());

test('without videos there is no wheel', async () => {
  windows.ShowWindow(WHEEL);
  await wait(1);
  expect(shows(WHEEL)()).toBe(false);
});

test('each video turns the wheel onto what was won, until the turns of the day are used', async () => {
  vi.spyOn(ads, 'isSupport').mockReturnValue(true);
  vi.spyOn(ads, 'isFilterAds').mockReturnValue(true);
  vi.spyOn(ads, 'showAds').mockImplementation((_placement, rewarded) => rewarded());
  windows.ShowWindow(WHEEL);
  await until(shows(WHEEL));
  for (let turn = 1; turn <= 4; turn++) {
    await wait(31);
    const had = coinsOf(net);
    await touch('SharePresentPanel/_BtnWatch');
    await wait(1);
    await touch('SharePresentPanel/_CloseBtn');
    expect(shows(WHEEL)()).toBe(true);
    // As after a video, when the link is back.
    OnOnlyRefreshCoins();
    await wait(0.5);
    expect(counter()).toBe(had);
    await until(shows(REWARD));
    const won = coinsOf(net) - had;
    const top = find('_Sectors')
      .getComponentsInChildren(SharePresentGoods)
      .find(({ angle }) => Math.round(angle + find('_Wheel').rotation) % 360 === 0);
    expect([won > 0, top?.text]).toEqual([true, won.toLocaleString('en')]);
    expect(read('SharePresentPanel/_CoolTime')).toBe(turn < 4 ? '00:30' : '');
    await wait(1);
    await touch('ReceiveAwardPanel/_BtnGreat');
    const shown: number[] = [];
    for (let frame = 0; frame < 20; frame++) {
      await wait(0.05);
      shown.push(counter());
    }
    expect(Math.max(...shown)).toBe(coinsOf(net));
  }
  expect([shows(WHEEL)(), SharePresentModel.isLottery()]).toEqual([false, false]);
});

test('who closes the wheel before the servers are back gets his prize all the same', async () => {
  let reward = () => {};
  vi.spyOn(ads, 'showAds').mockImplementation((_place, rewarded) => {
    reward = rewarded;
  });
  const { userUin } = DataModelManager.getModel('GameInfoModel');
  net.servers.accounts.change([Number(userUin)], (account) => {
    account.today = {};
  });
  SharePresentModel.refresh();
  await wait(31);
  windows.ShowWindow(WHEEL);
  await until(shows(WHEEL));
  const had = coinsOf(net);
  await touch('SharePresentPanel/_BtnWatch');
  await touch('SharePresentPanel/_CloseBtn');
  reward();
  await wait(1);
  expect(coinsOf(net)).toBeGreaterThan(had);
  expect([DataModelManager.getModel('PersonalInfoModel').Bean, shows(REWARD)()]).toEqual([
    coinsOf(net),
    false,
  ]);
});

test('turns that the hall was asked for as the line broke are known when it is back', async () => {
  net.servers.accounts.change([Number(DataModelManager.getModel('GameInfoModel').userUin)], (account) => {
    account.today = { wheel: 3 };
  });
  SharePresentModel.refresh();
  net.disconnect();
  await wait(1);
  expect(SharePresentModel.getLotteryData().usedTime).not.toBe(3);
  net.isOnline = true;
  await until(() => SharePresentModel.getLotteryData().usedTime === 3);
});
