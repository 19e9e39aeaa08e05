import { beforeEach, expect, test } from 'vitest';
import { deployment } from '@/core/const/deployment';

const calls: unknown[][] = [];
Reflect.set(globalThis, 'mirvo-boot-nativeBridge', {
  callStaticMethod(...call: unknown[]) {
    calls.push(call);
    return undefined;
  },
});

const { OvraManager } = await import('@/hosts/android/OvraManager');
await import('@/models');
await import('@/login/ReconnectManager');
const { MirvoFacade } = await import('@/mirvo/MirvoFacade');

const ovra = OvraManager.getInstance();
MirvoFacade.getCore();

beforeEach(() => {
  calls.length = 0;
});

type Operation = keyof typeof ovra;
const notices = [{ title: 'Come back', content: 'Your gift waits', fireTime: 1 }];
const eight = ['offer', 'open', 'key', 'session', 'type', 'zone', 'pf', 'pfkey'];

/** What each operation asks the application for; in signatures S stands for a text. */
test.each<[Operation, unknown[], method: string, signature: string, passed?: unknown[]]>([
  ['OvraFBLogin', [], 'Prepare_FBLogin', '()V'],
  ['OvraGoogleLogin', [], 'Prepare_GoogleLogin', '()V'],
  ['OvraGuestLogin', [], 'Prepare_GuestLogin', '()V'],
  ['OvraQuickLogin', ['Google'], 'QuickLogin', '(S)V'],
  ['Ovra_Guest_Bind_FB', [], 'Bind_FBAccount', '()V'],
  ['Ovra_Logout', [], 'LoginOut', '()V'],
  ['ShareFriend', [1, 2, 'title', 'text', 'link', 'image', 'small'], 'ShareFriend', '(IISSSSS)V'],
  ['InviteFriend', ['title', 'text'], 'InviteFriend', '(SS)V'],
  ['GetFriendList', [], 'GetFriendsList', '()V'],
  ['LoadNoticeData', [1], 'LoadNoticeData', '(II)V', [1, 0]],
  ['ShowNotice', [], 'ShowNotice', '()V'],
  ['CheckAPPInstall', ['com.whatsapp'], 'CheckAPPInstall', '(S)Z'],
  ['CheckNetworkState', [], 'CheckNetworkState', '()Z'],
  ['GetDeviceModel', [], 'GetDeviceModel', '()S'],
  ['GetAndroidVersion', [], 'GetAndroidVersion', '()S'],
  ['GetPackageVersionName', [], 'GetVersionName', '()S'],
  ['GetIsFirstOpenMode', [], 'GetIsFirstOpenMode', '()Z'],
  ['SetFirstOpenMode', [], 'SetFirstOpenMode', '()V'],
  ['CloseSplashScreen', [], 'CloseSplashScreen', '()V'],
  ['GetFireBaseDeviceToken', [], 'GetDeviceToken', '()S'],
  ['GetUnvarnishedInfo', [], 'GetUnVarnishedInfo', '()S'],
  ['GetPermissions', ['camera'], 'GetPermissions', '(S)V'],
  [
    'showWebView',
    ['https://elsewhere.example/', true],
    'OpenWithWebview',
    '(SSI)V',
    ['https://elsewhere.example/', '', 1],
  ],
  ['openGooglePlay', [], 'OpenGoogleStore', '()V'],
  ['onExitGame', [], 'onExitGame', '()V'],
  ['EventTracking', ['event', '{}'], 'EventTracking', '(SS)V'],
  ['NuboEventReport', ['event', 'channel', '{}'], 'NuboEventReport', '(SSS)V'],
  ['SetScreenName', ['lobby'], 'SetScreenName', '(S)V'],
  ['SetUserProperty', ['Offline'], 'SetUserProperty', '(S)V'],
  ['VantryPayAPIInit', eight, 'VantryInit', '(SSSSSSSSZ)V', [...eight, false]],
  ['GetVantryPayInifo', ['a&b'], 'GetVantryPayInfo', '(S)V'],
  ['VantryPay', [...eight, 'a'], 'VantryPay', '(SSSSSSSSS)V'],
  ['initAds', [true], 'initAds', '()V', []],
  ['initInterstitialAds', [true], 'initInterstitialAds', '()V', []],
  ['initBannerAds', [true], 'initBannerAds', '()V', []],
  ['loadRewardedVideoAd', ['ad'], 'loadRewardedVideoAd', '(S)V'],
  ['onShowRewardedAds', ['ad'], 'onShowRewardedAds', '()V', []],
  ['onLoadInterstitialAd', ['ad'], 'onLoadInterstitialAd', '(S)V'],
  ['onLoadBannerAd', ['unit', 'place', true], 'onLoadBannerAd50', '(S)V', ['place']],
  ['onLoadBannerAd', ['unit', 'place'], 'onLoadBannerAd250', '(S)V', ['place']],
  ['onCloseBannerAd', [], 'onCloseBannerAd', '()V'],
  ['AddLocalPush', [notices], 'AddLocalPush', '(S)V', [JSON.stringify(notices)]],
  ['CleanLocalPush', [], 'CleanLocalPush', '()V'],
])('%s(%j) calls %s', (operation, args, method, signature, passed = args) => {
  Reflect.apply(ovra[operation] as () => void, ovra, args);
  const long = signature.replaceAll('S', 'Ljava/lang/String;');
  expect(calls.at(-1)).toEqual([deployment.hostActivityClass, method, long, ...passed]);
});

test('only our own pages learn who the player is', () => {
  MirvoFacade.getCore().playerInfo.accesstoken = 'secret-token';
  deployment.playerPageHosts = ['pages.example'];
  const tokenFor = (url: string) => {
    ovra.showWebView(url, true);
    return String(calls.at(-1)?.[4]).includes('secret-token');
  };
  const addresses = [
    'https://pages.example/a',
    'http://pages.example/a',
    'https://pages.example.evil/',
    'rubbish',
  ];
  expect(addresses.map(tokenFor)).toEqual([true, false, false, false]);
});
