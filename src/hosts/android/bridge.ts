import { deployment } from '@/core/const/deployment';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

const S = 'Ljava/lang/String;';

/** The application's methods, with the types of their arguments and of their answer as Java writes them. */
const signatures = {
  Prepare_FBLogin: '()V',
  Prepare_GoogleLogin: '()V',
  Prepare_GuestLogin: '()V',
  QuickLogin: `(${S})V`,
  Bind_FBAccount: '()V',
  LoginOut: '()V',
  ShareFriend: `(II${S.repeat(5)})V`,
  InviteFriend: `(${S.repeat(2)})V`,
  GetFriendsList: '()V',
  LoadNoticeData: '(II)V',
  ShowNotice: '()V',
  CheckAPPInstall: `(${S})Z`,
  CheckNetworkState: '()Z',
  getAPNType: '()I',
  GetDeviceModel: `()${S}`,
  GetAndroidVersion: `()${S}`,
  GetVersionName: `()${S}`,
  GetIsFirstOpenMode: '()Z',
  SetFirstOpenMode: '()V',
  CloseSplashScreen: '()V',
  GetDeviceToken: `()${S}`,
  GetUnVarnishedInfo: `()${S}`,
  GetPermissions: `(${S})V`,
  OpenWithWebview: `(${S.repeat(2)}I)V`,
  OpenGoogleStore: '()V',
  onExitGame: '()V',
  EventTracking: `(${S.repeat(2)})V`,
  NuboEventReport: `(${S.repeat(3)})V`,
  SetScreenName: `(${S})V`,
  SetUserProperty: `(${S})V`,
  VantryInit: `(${S.repeat(8)}Z)V`,
  GetVantryPayInfo: `(${S})V`,
  VantryPay: `(${S.repeat(9)})V`,
  initAds: '()V',
  initInterstitialAds: '()V',
  initBannerAds: '()V',
  loadRewardedVideoAd: `(${S})V`,
  onShowRewardedAds: '()V',
  onLoadInterstitialAd: `(${S})V`,
  onShowInterstitialAd: '()V',
  onLoadBannerAd50: `(${S})V`,
  onLoadBannerAd250: `(${S})V`,
  onCloseBannerAd: '()V',
  AddLocalPush: `(${S})V`,
  CleanLocalPush: '()V',
} as const;

export type HostMethod = keyof typeof signatures;

/** What the application puts into the page before any script runs. Answers that take time come by themselves. */
export interface NativeBridge {
  callStaticMethod(
    className: string,
    method: string,
    signature: string,
    ...args: (string | number | boolean)[]
  ): unknown;
}

const bridge = () => Reflect.get(globalThis, 'mirvo-boot-nativeBridge') as NativeBridge | undefined;

/** Whether the Android application holds the page. */
export const isInApp = (): boolean => bridge() !== undefined;

/**
 * Calls the application; nothing happens outside it. What is passed may be secret, so only the name is logged, and
 * that of no question: some are asked all the time.
 */
export function callHost(method: HostMethod, ...args: (string | number | boolean)[]): unknown {
  const host = bridge();
  if (!host) return undefined;
  if (signatures[method].endsWith('V')) MirvoFacade.getLogger().info(`host ${method}`);
  return host.callStaticMethod(deployment.hostActivityClass, method, signatures[method], ...args);
}
