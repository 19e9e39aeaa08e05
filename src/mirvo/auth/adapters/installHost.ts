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
