import type { QvPlayer } from '../../core/QvPlayer';
import { type ZuliGameHost, zuliGameHost } from '../../storage/hosts';
import type { QvAuthManager } from '../QvAuthManager';
import { beginAnew, installHost, loginOfHost } from './installHost';

/** The game host inside the Zuli messenger, which has logged the player in. */
export class QvGameHostAPI {
  authManager: QvAuthManager | undefined;
  private readonly host = zuliGameHost() as ZuliGameHost;

  constructor(readonly playerInfo: QvPlayer) {}

  setupPlatform(authManager: QvAuthManager): void {
    this.authManager = authManager;
    installHost(authManager, {
      __doPlatformLoginGame: loginOfHost(authManager, () => this.host.login()),
      logoutGame: () => this.closeWebView(),
      reAuthorize: () => beginAnew(this.playerInfo),
    });
  }

  closeWebView(): void {
    this.host.exit();
  }
}
