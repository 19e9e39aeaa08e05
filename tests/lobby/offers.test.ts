import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { LoginType, PrePanelName } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { environment, Label, resources } from '@/engine';
import { OvraManager } from '@/hosts/android/OvraManager';
import { AdManager } from '@/rewards/AdManager';
import { ActivityInletModel } from '@/rewards/inlets/ActivityInletModel';
import { SharePresentModel } from '@/rewards/SharePresentModel';
import { find, wait } from '../harness';
import { startOnline } from '../online/play';
import { answer, openLobby, tap } from './visit';

const windows = UIManager.getInstance();
const ads = AdManager.getInstance();
const session = () => DataModelManager.getModel('GameInfoModel');
const names = (path: string) =>
  find(path)
    .children.filter(({ active }) => active)
    .map(({ name }) => name);

beforeAll(async () => {
  environment.system = 'android';
  await startOnline();
  session().userLoginType = LoginType.GuestLogin;
}, 60_000);
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

/** Leaves a set-up window for the lobby. */
async function comeBack(): Promise<void> {
  windows.HideWindow(windowID.WindowID_MainSelectPanel);
  windows.ShowWindow(windowID.WindowID_MainSelectPanel, [PrePanelName.SelectPanel], null, undefined, false);
  await wait(0.6);
}

test('the wheel opens by itself four times a day, when its video is there', async () => {
  await openLobby();
  let spins = 0;
  const goAndComeBack = async () => {
    await comeBack();
    if (windows.GetWindow(windowID.WindowID_SharePresent)) spins++;
    windows.HideWindow(windowID.WindowID_SharePresent);
  };
  vi.spyOn(SharePresentModel, 'isShowLottery').mockReturnValue(true);
  await goAndComeBack();
  expect(spins).toBe(0);
  vi.spyOn(ads, 'isLoaded').mockReturnValue(true);
  for (let i = 0; i < 6; i++) await goAndComeBack();
  expect(spins).toBe(4);
  LocalManager.setString('AutoShowSpinOnlyOne', '');
  LocalManager.setAutoShowSpinOnlyOne(0);
  DataModelManager.getModel('NewUserActivityModel').showType = 1;
  await goAndComeBack();
  expect(spins).toBe(4);
});

test('a new player is asked once for his first gifts, and told once of coins in his mail', async () => {
  await openLobby();
  session().isNewUser = true;
  DataModelManager.getModel('NewUserActivityModel').canShow = true;
  DataModelManager.getModel('MailModel').friendMails = [{}] as never;
  await comeBack();
  expect(DataModelManager.getModel('NewUserActivityModel').canShow).toBe(false);
  const hint = () =>
    find('_TipsHasMail')
      .getComponentsInChildren(Label)
      .map(({ text }) => text);
  expect(hint()).toEqual(['Collect free coins from friends by mail.']);
  await wait(6);
  await comeBack();
  expect([hint(), find('_TipsHasMail').active]).toEqual([[], false]);
});

test('gems come for a video, or a share in its place, as often as the servers say', async () => {
  await openLobby();
  const gems = DataModelManager.getModel('AdsGemsModel');
  gems.reqLookAdFetchInfo();
  await wait(1);
  const { LeftNum } = gems;
  expect(LeftNum).toBeGreaterThan(1);
  await tap('AddDiamondSpr');
  expect(gems.LeftNum).toBe(LeftNum);

  vi.spyOn(ads, 'isSupport').mockReturnValue(true);
  const show = vi.spyOn(ads, 'showAds');
  show.mockImplementation((_place, rewarded) => rewarded());
  await tap('AddDiamondSpr');
  await tap('AdConfirmAlert/_ConfirmBtn');
  await wait(1);
  expect([gems.LeftNum, windows.GetWindow(windowID.WindowID_ReceiveAward) !== null]).toEqual([
    LeftNum - 1,
    true,
  ]);
  windows.HideWindow(windowID.WindowID_ReceiveAward);
  show.mockImplementation((_place, _rewarded, options) => options?.shareFinishFun?.());
  await tap('AddDiamondSpr');
  await tap('AdConfirmAlert/_ConfirmBtn');
  await wait(1);
  expect(gems.LeftNum).toBe(LeftNum - 2);
  windows.HideWindow(windowID.WindowID_ReceiveAward);
  gems.LeftNum = 0;
  expect(await answer('AddDiamondSpr')).toBe('Come back tomorrow for the gems.');
});

test('activities show their icons where and when their rows say, in their order', async () => {
  const row = { android_min_version: '2.0.0', android_max_version: '9.9.9', aticity_type: 'Rate' };
  const days = { start_time: '2026-01-01 00:00:00', end_time: '2028-01-01 00:00:00' };
  vi.spyOn(ActivityInletModel, 'getActivity').mockReturnValue([
    { ...row, ...days, index: 3, client_type: '1,4' },
    { ...row, ...days, index: 2, client_type: '0', aticity_type: 'LuckyAd' },
    { ...row, ...days, index: 1, client_type: '1,2,3' },
    { ...row, ...days, index: 4, client_type: '0', end_time: '2026-12-01 00:00:00' },
    { ...row, ...days, index: 5, client_type: '0', android_min_version: '9.0.0' },
    { ...row, ...days, index: 6, client_type: '0', aticity_type: 'nothing' },
  ]);
  vi.spyOn(SharePresentModel, 'isShowLottery').mockReturnValue(true);
  await openLobby();
  expect(names('_Right')).toEqual(['LuckyAdInlet', 'RateInlet']);
});

test('pages of the web have icons for those whom they are for', async () => {
  const page = {
    ...{
      isOpen: true,
      name: '',
      icon: 'https://a.example/i.png',
      url: 'https://a.example/',
      toolBarOffset: 1,
    },
    ...{ start_date: '2027-1-1', start_time: '0:0:0', end_date: '2027-12-31', end_time: '0:0:0' },
  };
  const read = CommonCfgModel.getCommonDataByKey;
  vi.spyOn(CommonCfgModel, 'getCommonDataByKey').mockImplementation((key) =>
    key === 'NewActivityCfg'
      ? ([
          page,
          { ...page, uinShowList: [1] },
          { ...page, uinShowList: [Number(session().userUin)], versionShowList: ['0.0.1'] },
          { ...page, versionShowList: ['0.0.1'] },
          { ...page, filterVersionList: ['2.2.8'] },
          { ...page, end_date: '2027-1-2' },
        ] as never)
      : read(key),
  );
  vi.spyOn(resources, 'loadRemotePicture').mockImplementation(() => {});
  const open = vi.spyOn(OvraManager.getInstance(), 'showWebView').mockReturnValue();
  await openLobby();
  expect(names('_Column').filter((name) => name.startsWith('Activity'))).toEqual([
    'ActivityEntry0',
    'ActivityEntry2',
  ]);
  await tap('_BtnMore'); // they stand below the others
  await tap('ActivityEntry2');
  expect(open).toHaveBeenCalledWith('https://a.example/', true, 1);
});
