import { host } from '@/core/util/host';
import { environment } from '@/engine';
import { platform } from '@/mirvo/platform';
import { callHost } from './bridge';
import { OvraManager } from './OvraManager';

/** Has the game use the Android application that holds its page. */
export function installAndroidHost(): void {
  const ovra = OvraManager.getInstance();
  const hasStore = () => ovra.CheckAPPInstall('com.android.vending');
  // The application knows it by this name.
  Reflect.set(globalThis, 'OvraManager', OvraManager);
  environment.system = 'android';
  platform.getAPNType = () => Number(callHost('getAPNType'));
  Object.assign(host, {
    packageVersion: () => ovra.GetPackageVersionName(),
    openPage: (address: string) => ovra.showWebView(address, false),
    openPageOutside: (address: string) => ovra.showWebView(address, false),
    hasStore,
    openStore: () => {
      if (!hasStore()) return false;
      ovra.openGooglePlay();
      return true;
    },
    setNotices: (notices: Parameters<typeof host.setNotices>[0]) => {
      ovra.CleanLocalPush();
      ovra.AddLocalPush(notices);
    },
    update: () => {
      ovra.openGooglePlay();
      ovra.onExitGame();
    },
    quit: () => ovra.onExitGame(),
  } satisfies Partial<typeof host>);
}
