import type { QvPlayer } from '../../core/QvPlayer';
import { mirvo } from '../../head/mirvo';
import { settings } from '../../settings';
import type { QvAuthManager } from '../QvAuthManager';
import { installHost } from './installHost';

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
      __doPlatformLoginGame: (done) => {
        this.playerInfo.takeAccountTypeOfLogin();
        this.sdk.checkLogin().then(
          ({ openid, sessionId }) => {
            this.playerInfo.openid = openid;
            this.playerInfo.hostSessionId = sessionId;
            authManager.finishPlatformLogin(done);
          },
          (error) => {
            mirvo.logger.error(`host session login: ${error}`);
            done(-1);
          },
        );
      },
    });
  }
}
