import type { QvPlayer } from '../../core/QvPlayer';
import { settings } from '../../settings';
import type { QvAuthManager } from '../QvAuthManager';
import { installHost, loginOfHost } from './installHost';

/** The game kit that a mini-game host may bring. */
export interface HostSessionSdk {
  init(appId: string | undefined, gameVersion: string): void;
  /** Rejects when nobody is logged in. */
  checkLogin(): Promise<{ openid: string; sessionId: string }>;
}

/** Takes the player from the session that the host's own game kit holds. */
export class QvHostSessionAPI {
  authManager: QvAuthManager | undefined;
  private readonly sdk: HostSessionSdk;

  constructor(
    readonly playerInfo: QvPlayer,
    appId: string | undefined,
    gameVersion: string,
  ) {
    this.sdk = Reflect.get(globalThis, settings.hosts.hostSession) as HostSessionSdk;
    this.sdk.init(appId, gameVersion);
  }

  setupPlatform(authManager: QvAuthManager): void {
    this.authManager = authManager;
    installHost(authManager, {
      __doPlatformLoginGame: loginOfHost(authManager, async () => {
        const { openid, sessionId: hostSessionId } = await this.sdk.checkLogin();
        return { openid, hostSessionId };
      }),
    });
  }
}
