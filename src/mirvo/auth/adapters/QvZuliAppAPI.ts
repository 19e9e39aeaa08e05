import { LOGIN_CHANNEL } from '../../const/account';
import type { QvPlayer } from '../../core/QvPlayer';
import { mirvo } from '../../head/mirvo';
import { urlParamObject } from '../../head/urlParams';
import { settings } from '../../settings';
import { QvWaitObjectExist } from '../../util/QvTimer';
import { AppendURLParam } from '../../util/urls';
import { authDebug } from '../QvAuthDebugger';
import type { QvAuthManager } from '../QvAuthManager';
import { beginAnew, installHost } from './installHost';

type Answered = (result: number, detail?: unknown) => void;

interface ShareInfo {
  share_url: string;
  title: string;
  desc: string;
  image_url: string;
  sourceName: string;
  back: boolean;
  share_type?: number;
}

interface Shortcut {
  action: 'web';
  title: string;
  url: string;
  icon: string;
}

/** What the messenger's web view offers to its pages. */
interface ZuliBridge {
  setShareHandler(work: (shareType: number) => void): void;
  shareMessage(info: ShareInfo, done: (result: number) => void): void;
  addShortcut(shortcut: Shortcut, done?: (answer: unknown) => void): void;
  setAddShortcutHandler(work: () => void): void;
  popBack(): void;
  openUrl(options: { url: string; target: number }): void;
  setOrientation(orientation: number): void;
  switchToMsgList(options: { backTitle: string; backIcon: string }): void;
  pay(order: object, done: (answer: unknown) => void): void;
}

/** What the social network's share page knows of its visitor. */
interface SharePage {
  openid: string;
  openkey: string;
  via?: string;
}

const bridgeName = 'zuliBridge';
const sharePage = () => Reflect.get(globalThis, 'socialSharePage') as SharePage | undefined;

const channels = new Map<string, number>([
  ['c2c', LOGIN_CHANNEL.ZULI_FRIEND],
  ['troop', LOGIN_CHANNEL.ZULI_GROUP],
  ['discussion', LOGIN_CHANNEL.ZULI_DISCUSS],
  [settings.messengers.socialSource, LOGIN_CHANNEL.ZULI_ZONE],
]);

/** A web page inside the Zuli messenger, or one that the social network shares. */
export class QvZuliAppAPI {
  authManager: QvAuthManager | undefined;
  private bridge: ZuliBridge | undefined;

  constructor(readonly playerInfo: QvPlayer) {}

  setupPlatform(authManager: QvAuthManager): void {
    this.authManager = authManager;
    const { context } = mirvo;
    if (context?.isInSocialHost()) this.setupShareOpenLogin(authManager);
    else if (context?.isInZuliAPP()) this.setupZuliApp(authManager);
    else mirvo.logger.warn('a page of the messenger outside of it');
  }

  /** The page logs in as any web page does. */
  private setupZuliApp(authManager: QvAuthManager): void {
    this.setOrientation(1);
    authManager.logoutGame = () => this.closeWebView();
    if (authDebug.isActive() || !this.playerInfo.isUserChangeZuliAccount()) return;
    mirvo.logger.info('another account of the messenger: the login record is forgotten');
    this.playerInfo.clearLocalStorage();
  }

  /** The social network has logged the visitor in. */
  private setupShareOpenLogin(authManager: QvAuthManager): void {
    installHost(authManager, {
      __doPlatformLoginGame: (done) => {
        this.playerInfo.takeAccountTypeOfLogin();
        const { urlshareOpenID, urlshareOpenKey } = urlParamObject;
        const page = mirvo.context?.isInSocialShareURL() ? sharePage() : undefined;
        this.playerInfo.openid = page?.openid ?? String(urlshareOpenID ?? '');
        this.playerInfo.accesstoken = page?.openkey ?? String(urlshareOpenKey ?? '');
        authManager.finishPlatformLogin(done);
      },
      logoutGame: () => this.closeWebView(),
      reAuthorize: () => beginAnew(this.playerInfo),
    });
  }

  waitForZuliBridge(done: Answered): void {
    if (this.bridge) {
      done(0, this.bridge);
      return;
    }
    QvWaitObjectExist(globalThis, bridgeName, 100, 100, (result, bridge) => {
      this.bridge = bridge as ZuliBridge | undefined;
      if (result === 0) done(0, bridge);
      else done(-1);
    });
  }

  getLoginChannel(): number {
    return channels.get(String(urlParamObject.from).toLowerCase()) ?? LOGIN_CHANNEL.ZULI_FRIEND;
  }

  /** What the messenger's share menu sends; tells each time how it went, and to where. */
  setShareInfo(info: ShareInfo, done: Answered): void {
    const { bridge } = this;
    bridge?.setShareHandler((type) => {
      const share_url = AppendURLParam(info.share_url, `ShareType=${type}`);
      bridge.shareMessage({ ...info, share_type: type, share_url }, (result) => done(result, type));
    });
  }

  addShortcut(title: string, url: string, icon: string, done?: (answer: unknown) => void): void {
    this.bridge?.addShortcut({ action: 'web', title, url, icon }, done);
  }

  setAddShortcutHandler(title: string, url: string, icon: string, done?: (answer: unknown) => void): void {
    this.bridge?.setAddShortcutHandler(() => this.addShortcut(title, url, icon, done));
  }

  closeWebView(): void {
    mirvo.logger.info('the messenger closes the page');
    this.bridge?.popBack();
  }

  isLanuchFromDesktop(): boolean {
    const source = mirvo.context?.isInSocialShareURL() ? sharePage()?.via : urlParamObject.urlShareVia;
    return String(source ?? '').includes('DESKTOP');
  }

  openUrl(url: string): void {
    this.bridge?.openUrl({ url, target: 1 });
  }

  setOrientation(orientation: number): void {
    this.bridge?.setOrientation(orientation);
  }

  switchToMsgList(): void {
    this.bridge?.switchToMsgList({ backTitle: 'Back to the game', backIcon: '' });
  }

  payInApp(productId: string, value: number, areaId: number, done: (answer: unknown) => void): void {
    const { appId, pf } = settings.messengers.zuliPayment;
    const description = `area ${areaId}, app ${appId}, product ${productId}`;
    this.bridge?.pay({ appId, pf: `${pf}-${areaId}`, productId, value, description }, done);
  }
}
