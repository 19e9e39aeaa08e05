import type { QvPlayer } from '../../core/QvPlayer';
import { mirvo } from '../../head/mirvo';
import { reloadGame } from '../../util/page';
import type { QvAuthManager } from '../QvAuthManager';

type Steps = Pick<
  QvAuthManager,
  '__doPlatformLoginGame' | 'refreshTokens' | 'logoutGame' | 'reAuthorize' | 'hasAuthenticated'
>;

/** Puts a host's own steps into the login. What a host has nothing to do for stays undone. */
export function installHost(authManager: QvAuthManager, steps: Partial<Steps>): void {
  const nothing = { refreshTokens() {}, logoutGame() {}, reAuthorize() {}, hasAuthenticated: () => true };
  Object.assign(authManager, nothing, steps);
}

/** The first step of a login at a host that knows its player: `prove` gives what proves him, or rejects. */
export function loginOfHost(
  authManager: QvAuthManager,
  prove: () => Promise<Partial<QvPlayer>>,
): Steps['__doPlatformLoginGame'] {
  const { playerInfo } = authManager;
  return (done) => {
    playerInfo.takeAccountTypeOfLogin();
    prove().then(
      playerInfo.login.whileOn((proof) => {
        Object.assign(playerInfo, proof);
        authManager.finishPlatformLogin(done);
      }),
      (error) => {
        mirvo.logger.error(`the host's login failed: ${error}`);
        done(-1);
      },
    );
  };
}

/** Forgets the player and starts the game again, which asks the host who plays. */
export function beginAnew(player: QvPlayer): void {
  player.clearLocalStorage();
  reloadGame();
}
