import { QvRetException } from '../../const/result';
import type { QvPlayer } from '../../core/QvPlayer';
import type { QvAuthManager } from '../QvAuthManager';
import { installHost } from './installHost';

/** The login of the Android application: the game has asked it who plays before it logs in here. */
export class QvOvraAPI {
  authManager: QvAuthManager | undefined;

  constructor(readonly playerInfo: QvPlayer) {}

  setupPlatform(authManager: QvAuthManager): void {
    this.authManager = authManager;
    installHost(authManager, {
      __doPlatformLoginGame: (done, { loginInfo }) => {
        if (!loginInfo) {
          done(QvRetException.AuthParamError);
          return;
        }
        this.playerInfo.takeAccountTypeOfLogin();
        this.playerInfo.openid = loginInfo.openid;
        this.playerInfo.accesstoken = loginInfo.token;
        authManager.finishPlatformLogin(done);
      },
    });
  }
}
