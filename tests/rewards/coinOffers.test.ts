import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { environment } from '@/engine';
import { linkActions } from '@/lobby/invite/launchLinks';
import { RoomManager } from '@/match/online/RoomManager';
import { LuckyBagModel } from '@/match/result/LuckyBagModel';
import { AdManager } from '@/rewards/AdManager';
import { parseParams } from '@/social/invite/InviteContent';
import { ShareInviteManager } from '@/social/invite/ShareInviteManager';
import type { GameServers } from '../gameServers';
import { textAt, time, until, wait } from '../harness';
import { tap } from '../lobby/visit';
import { game } from '../match/play';
import { coinsOf, isInLobby, startOnline } from '../online/play';
import { isShown } from '../windows';

const LUCKY_BAG = 5;
const ROOM = 1452;

const profile = DataModelManager.getModel('PersonalInfoModel');
let net: GameServers;

function own(coins: number): void {
  net.servers.accounts.change([Number(game.userUin)], (account) => {
    account.coins = coins;
  });
  profile.Bean = coins;
}

/** Takes the coins of the window that shows them; gives how many came. */
async function take(had: number): Promise<number> {
  await until(() => isShown(windowID.WindowID_ReceiveAward));
  await tap('ReceiveAwardPanel/_BtnGreat');
  return coinsOf(net) - had;
}

beforeAll(async () => {
  environment.system = 'android';
  net = await startOnline();
}, 60_000);
beforeEach(() => {
  vi.spyOn(AdManager.getInstance(), 'showAds').mockImplementation((_place, rewarded) => rewarded());
});
afterEach(() => vi.restoreAllMocks());

test('who has run out of coins gets some for a video, three times a day', async () => {
  for (let i = 0; i < 3; i++) {
    own(100);
    LuckyBagModel.showDiBao();
    await until(() => isShown(windowID.WindowID_DiBaoPanel));
    expect([textAt('DiBaoPanel/_CountNum'), textAt('DiBaoPanel/_HintText')]).toEqual([
      '1,000',
      'Watch AD to get',
    ]);
    await tap('DiBaoPanel/_BtnGoto');
    expect([await take(100), isShown(windowID.WindowID_DiBaoPanel)]).toEqual([1000, false]);
  }
  own(100);
  expect(LuckyBagModel.getIsDiBaoOver()).toBe(false);
  LuckyBagModel.reqQueryDiBaoADInfo(true);
  await wait(0.5);
  expect(LuckyBagModel.getIsDiBaoOver()).toBe(true);
  LuckyBagModel.showDiBao();
  await wait(1);
  expect(isShown(windowID.WindowID_DiBaoPanel)).toBe(false);
  expect(net.errors).toEqual([]);
});

test('who closes the offer before the servers are back gets his coins all the same', async () => {
  let reward = () => {};
  vi.spyOn(AdManager.getInstance(), 'showAds').mockImplementation((_place, rewarded) => {
    reward = rewarded;
  });
  net.servers.accounts.change([Number(game.userUin)], (account) => {
    account.today = {};
  });
  own(100);
  LuckyBagModel.showDiBao();
  await until(() => isShown(windowID.WindowID_DiBaoPanel));
  await tap('DiBaoPanel/_BtnGoto');
  await tap('DiBaoPanel/btn_Close');
  reward();
  await wait(1);
  expect([coinsOf(net), profile.Bean, isShown(windowID.WindowID_ReceiveAward)]).toEqual([1100, 1100, false]);
});

test('who is refused a seat for want of coins gets some, and is led back', async () => {
  net.servers.accounts.change([Number(game.userUin)], (account) => {
    account.today = {};
  });
  own(100);
  // He has lost them since he was last told.
  profile.Bean = 600;
  RoomManager.onEnterOnlineGame(GameTypes.GT_Online, 2, ROOM);
  await until(() => isShown(windowID.WindowID_DiBaoPanel));
  await wait(0.5);
  expect(isShown(windowID.WindowID_Alert)).toBe(false);
  await tap('DiBaoPanel/_BtnGoto');
  expect(await take(100)).toBe(1000);
  await until(isInLobby);
});

/** The operator has switched the lucky bags on; `odds` is their chance after a match. */
function switchOn(odds: number): void {
  const { tables } = net.servers;
  const [common] = tables.read<[{ clearing_the_bag: { item: { isShow: boolean[] }[] } }]>('TarvoCommonCfg');
  for (const row of common.clearing_the_bag.item) row.isShow = [true];
  tables.change('TarvoCommonCfg', [common]);
  const known = CommonCfgModel.getCommonDataByKey;
  vi.spyOn(CommonCfgModel, 'getCommonDataByKey').mockImplementation((key) => {
    const value = known<{ item: object[] }>(key);
    if (key !== 'clearing_the_bag' || !value) return value as never;
    const { item, ...rest } = value;
    const showOdds = [{ id: ROOM, odds }];
    return { ...rest, item: item.map((row) => ({ ...row, isShow: [true], showOdds })) } as never;
  });
}

test('a lucky bag comes after some matches, and pays when its own link is opened in time', async () => {
  own(5000);
  vi.spyOn(SceneManager, 'isInMatch').mockReturnValue(true);
  Object.assign(game, { gameType: GameTypes.GT_Online, roomData: { id: ROOM } });
  LuckyBagModel.showFuDai(true);
  switchOn(0);
  LuckyBagModel.showFuDai(true);
  await wait(1);
  expect(isShown(windowID.WindowID_FuDaiPanel)).toBe(false);

  vi.restoreAllMocks();
  vi.spyOn(SceneManager, 'isInMatch').mockReturnValue(true);
  switchOn(100);
  const shared = vi.spyOn(ShareInviteManager, 'shareToApk').mockImplementation(() => {});
  LuckyBagModel.showFuDai(true);
  await until(() => isShown(windowID.WindowID_FuDaiPanel));
  expect([textAt('FuDaiPanel/_TitleText'), textAt('FuDaiPanel/_CountNum')]).toEqual([
    'Secret Box',
    '200-1,000',
  ]);
  await tap('FuDaiPanel/_BtnGoto');
  const link = shared.mock.calls[0]?.[0].content?.split('?')[1] ?? '';
  const open = (text: string) => linkActions.get(LUCKY_BAG)?.(parseParams(text) ?? new Map());

  open(link.replace(/shareUin=\d+/, 'shareUin=1'));
  await wait(1);
  expect(coinsOf(net)).toBe(5000);
  open(link);
  const won = await take(5000);
  expect(won).toBeGreaterThanOrEqual(200);
  expect(isShown(windowID.WindowID_FuDaiPanel)).toBe(false);

  // A link pays once, and only for two minutes.
  for (const later of [0, 121_000]) {
    time.advance(later);
    open(link);
    await until(() => isShown(windowID.WindowID_Alert));
    expect(textAt('Alert/_MessageLab')).toBe('Shared link invalid, resend shared link');
    await tap('Alert/_SingleBtn');
  }
  expect([coinsOf(net), net.errors]).toEqual([5000 + won, []]);
});
