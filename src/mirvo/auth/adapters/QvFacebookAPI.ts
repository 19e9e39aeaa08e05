import type { QvPlayer } from '../../core/QvPlayer';
import { mirvo } from '../../head/mirvo';
import { platform } from '../../platform';
import type { AuthDone, QvAuthManager } from '../QvAuthManager';
import { installHost } from './installHost';

/** The login of the Instant Games host: it signs who plays. */
export class QvFacebookAPI {
  authManager: QvAuthManager | undefined;

  constructor(readonly playerInfo: QvPlayer) {}

  setupPlatform(authManager: QvAuthManager): void {
    this.authManager = authManager;
    installHost(authManager, {
      __doPlatformLoginGame: (done) => void this.login(authManager, done),
    });
  }

  private async login(authManager: QvAuthManager, done: AuthDone): Promise<void> {
    this.playerInfo.takeAccountTypeOfLogin();
    let signature: string;
    try {
      const player = platform.instantPlayer();
      if (!player) throw new Error('there is no Instant Games host');
      this.playerInfo.openid = player.getID() ?? '';
      mirvo.logger.info(`instant game player ${this.playerInfo.openid}`);
      signature = (await player.getSignedPlayerInfoAsync('facebook')).getSignature();
    } catch (error) {
      mirvo.logger.error(`fb get info error: ${error}`);
      done(-1);
      return;
    }
    this.playerInfo.accesstoken = signature;
    authManager.finishPlatformLogin(done);
  }
}
