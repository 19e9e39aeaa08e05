import type { QvPlayer } from '../../core/QvPlayer';
import { isSandbox, makeOrder, type Paid, reportPayment } from '../../hall/payments';
import { mirvo } from '../../head/mirvo';
import { settings } from '../../settings';
import type { QvAuthManager } from '../QvAuthManager';
import { beginAnew, installHost, loginOfHost } from './installHost';

/** What the store application offers to the games that it shows. */
interface StoreHost {
  /** Rejects when nobody is logged in. */
  login(): Promise<{ openid: string; accesstoken: string }>;
  /** Has the player pay; the code is 1 when he has. */
  pay(order: object): Promise<{ code: number; data?: unknown }>;
  addShortcut(done?: (answer: unknown) => void): void;
  /** Whether such a shortcut has opened the game. */
  isFromShortcut(): boolean;
  close(): void;
}

/** The store application: its games are played with the store's account, and paid for there. */
export class QvAppStoreAPI {
  authManager: QvAuthManager | undefined;
  private readonly host = Reflect.get(globalThis, settings.hosts.storeApp) as StoreHost;

  constructor(readonly playerInfo: QvPlayer) {}

  setupPlatform(authManager: QvAuthManager): void {
    this.authManager = authManager;
    installHost(authManager, {
      __doPlatformLoginGame: loginOfHost(authManager, () => this.host.login()),
      logoutGame: () => this.closeWebView(),
      reAuthorize: () => beginAnew(this.playerInfo),
    });
  }

  /** Pays in the store, where web pages have the payment platform's script. */
  payByVantryWeb(
    buyCount: number,
    done: Paid,
    sandbox = false,
    { onload }: { onload?: () => void } = {},
  ): void {
    const answered = (code: number, data?: unknown) => {
      reportPayment(this.playerInfo, code);
      done(code, data);
    };
    onload?.();
    this.host.pay({ ...makeOrder(this.playerInfo, buyCount), sandbox: isSandbox(sandbox) }).then(
      ({ code, data }) => answered(code, data),
      (error) => {
        mirvo.logger.error(`store payment: ${error}`);
        answered(-1);
      },
    );
  }

  closeWebView(): void {
    this.host.close();
  }

  addShortcut(done?: (answer: unknown) => void): void {
    this.host.addShortcut(done);
  }

  isLanuchFromDesktop(): boolean {
    return this.host.isFromShortcut();
  }
}
