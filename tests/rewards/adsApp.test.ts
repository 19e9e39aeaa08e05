import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { memoryStore } from '@/base/storage';
import { CustomConfigLoader } from '@/core/config/CustomConfigLoader';
import { AdModeKey, LoginType, SaveAdCount } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { environment } from '@/engine';
import { installAndroidHost } from '@/hosts/android/install';
import { AndroidStandIn } from '@/hosts/standin/AndroidStandIn';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { EM_SHOW_TYPE } from '@/protocol/lobby/activityCenter';
import { AdManager } from '@/rewards/AdManager';
import '@/rewards/ads/shareInstead';
import { AdsCfgModel } from '@/rewards/ads/AdsCfgModel';
import { type DeviceFilter, isAllowed } from '@/rewards/ads/deviceFilter';
import type { GameServers } from '../gameServers';
import { touch, until, wait } from '../harness';
import { openLobby } from '../lobby/visit';
import { startOnline } from '../online/play';

/** What the player does with the next video, and the next question of the host. */
const person = { watchesAll: true, choice: 0 };
/** Heights of the banners, in their order. */
const banners: number[] = [];
const host = new AndroidStandIn({
  device: 'phone',
  player: '1',
  launch: '',
  store: memoryStore(),
  dialogs: {
    choose: async () => person.choice,
    watch: async () => person.watchesAll,
    openPage: async () => {},
    note: () => {},
    banner: (height) => banners.push(height),
    close: () => {},
  },
  isOnline: () => true,
  ask: async () => ({}),
});
Reflect.set(globalThis, 'mirvo-boot-nativeBridge', host);
installAndroidHost();

const windows = UIManager.getInstance();
const ads = AdManager.getInstance();
let net: GameServers;
/** What was earned since the test has begun. */
let earned: string[] = [];
const show = (what: string, options?: Parameters<typeof ads.showAds>[2]) =>
  ads.showAds(ads.getIdDaily(), () => earned.push(what), options);

beforeAll(async () => {
  net = await startOnline();
  environment.system = 'android';
  await openLobby();
  Object.assign(DataModelManager.getModel('GameInfoModel'), {
    userLoginType: LoginType.GuestLogin,
    loginRes: 0,
  });
}, 60_000);
beforeEach(() => {
  earned = [];
  Object.assign(person, { watchesAll: true, choice: 0 });
});

async function loadVideo(): Promise<void> {
  ads.loadAds(ads.getIdDaily());
  await until(() => ads.isLoaded());
}

test('a watched video pays once, when the game is connected again; one closed early pays nothing', async () => {
  const told = vi.spyOn(windows, 'showTips');
  await loadVideo();
  show('first');
  await until(() => earned.length > 0);
  expect([earned, ads.isLoaded(), DataModelManager.getModel('GameInfoModel').isInterruptMirvo]).toEqual([
    ['first'],
    false,
    false,
  ]);
  expect(told).not.toHaveBeenCalled();

  await loadVideo();
  person.watchesAll = false;
  show('second');
  await until(() => told.mock.calls.length > 0);
  expect(told.mock.calls.map(([{ hintText }]) => hintText)).toEqual([
    'Please watch the full video to get rewards!',
  ]);
  await wait(5);
  expect(earned).toEqual(['first']);
});

test('what was earned without the servers is paid when they are back', async () => {
  await loadVideo();
  net.disconnect();
  show('kept');
  await until(() => ads.hasUnpaid);
  // It is not for whoever logs in next.
  const { playerInfo } = MirvoFacade.getCore();
  playerInfo.uin++;
  MessageCenter.sendMessage(MessageIDS.MsgID_OnHandleReconnectSucc);
  expect([earned, ads.hasUnpaid]).toEqual([[], false]);
  playerInfo.uin--;
  net.isOnline = true;
  await until(() => earned.length > 0, 60);
  await wait(5);
  expect(earned).toEqual(['kept']);

  // Who plays without them waits for nobody.
  const session = DataModelManager.getModel('GameInfoModel');
  session.userLoginType = LoginType.OfflineLogin;
  const core = MirvoFacade.getCore();
  const reconnect = vi.spyOn(core, 'leaveInterrupt').mockReturnValue();
  await loadVideo();
  show('offline');
  await until(() => earned.length > 1);
  expect(earned).toEqual(['kept', 'offline']);
  reconnect.mockRestore();
  core.leaveInterrupt();
  session.userLoginType = LoginType.GuestLogin;
  await until(() => !session.isInterruptMirvo);
});

test('where there is no video a share takes its place, once it is done', async () => {
  const answers: string[] = [];
  const options = {
    shareType: 20,
    shareFinishFun: () => answers.push('shared'),
    cancelShareFun: () => answers.push('declined'),
  };
  const ask = async (button: string, choice: number) => {
    person.choice = choice;
    show('video', options);
    await until(() => windows.GetWindow(windowID.WindowID_Alert));
    await wait(0.5);
    await touch(`Alert/${button}`);
    await wait(3);
  };
  // The first question has a video loaded for the next time.
  await ask('_CancelBtn', 0);
  show('video', options);
  await until(() => earned.length > 0);
  await ask('_ConfirmBtn', 0);
  expect([earned, answers]).toEqual([['video'], ['declined', 'shared']]);
  // A share for another reason pays nothing.
  MessageCenter.sendMessage(MessageIDS.MsgID_InviteMask, 1);
  expect(answers.length).toBe(2);
});

test('the second half of a double touch does not say that there is no video', async () => {
  await loadVideo();
  show('video', { shareType: 20 });
  show('video', { shareType: 20 });
  await until(() => earned.length > 0);
  await wait(1);
  expect([earned, windows.GetWindow(windowID.WindowID_Alert)]).toEqual([['video'], null]);
});

test('banners stand where the settings have them, as often as they allow', async () => {
  const gifts = DataModelManager.getModel('NewUserActivityModel');
  gifts.showType = EM_SHOW_TYPE.EM_SHOW_TYPE_CLOSE;
  const served = vi.spyOn(CustomConfigLoader, 'getConfigByKey').mockReturnValue(undefined);
  AdsCfgModel.loadAdsSetting();
  await wait(0.1);
  expect(AdsCfgModel.isOpenAdInExit(AdModeKey.Computer)).toBe(false);
  const computer = { isOpen: true, isResident: false, showCount: 2 };
  const Banner = { isOpen: true, exit: { isOpen: true, computer }, select: { isOpen: false, computer } };
  served.mockReturnValue([{ Banner }]);
  AdsCfgModel.loadAdsSetting();
  for (let times = 0; times < 3; times++) {
    ads.loadBannerAds250(SaveAdCount.BannerExitComputer, AdModeKey.Computer);
    ads.loadBannerAds50(SaveAdCount.BannerSelectComputer, AdModeKey.Computer);
    await wait(0.2);
  }
  expect([banners, LocalManager.getAdShowCount(SaveAdCount.BannerExitComputer)]).toEqual([[250, 250], 2]);
  // None covers the buttons of a question on a short screen.
  Object.assign(environment, { windowWidth: 360, windowHeight: 640 });
  LocalManager.setAdShowCount(SaveAdCount.BannerExitComputer, 0);
  ads.loadBannerAds250(SaveAdCount.BannerExitComputer, AdModeKey.Computer);
  expect(banners).toEqual([250, 250]);
  gifts.showType = EM_SHOW_TYPE.EM_SHOW_TYPE_CLOSE - 1;
  expect(AdsCfgModel.isOpenAdInExit(AdModeKey.Computer)).toBe(false);
});

test.each<[string, DeviceFilter, boolean]>([
  ['nothing', {}, true],
  ['empty parts', { modelVersion: { a: '' }, model: { a: [] }, gameVersion: [''] }, true],
  ['a whole version of the system', { modelVersion: { a: '14' } }, false],
  ['another model of it', { modelVersion: { a: '14' }, model: { a: ['Phone'] } }, true],
  ['this model of it', { modelVersion: { a: '14' }, model: { a: ['Phone', 'Brow'] } }, false],
  ['this model of another version', { modelVersion: { a: '13' }, model: { a: ['Browser'] } }, true],
  ['this version of the game', { gameVersion: ['1.7.8', '2.2.8'] }, false],
])('a filter that names %s lets this device pass: %o %s', (_named, filter, passes) => {
  expect(isAllowed(filter)).toBe(passes);
});
