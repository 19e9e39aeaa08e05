import { flags } from '@/base/flags';
import type { QvAppStoreAPI } from '../auth/adapters/QvAppStoreAPI';
import { QvFacebookAPI } from '../auth/adapters/QvFacebookAPI';
import type { QvGameHostAPI } from '../auth/adapters/QvGameHostAPI';
import type { QvHostSessionAPI } from '../auth/adapters/QvHostSessionAPI';
import { QvOvraAPI } from '../auth/adapters/QvOvraAPI';
import type { QvPelmMinaAPI } from '../auth/adapters/QvPelmMinaAPI';
import type { QvPelmWebAPI } from '../auth/adapters/QvPelmWebAPI';
import type { QvZuliAppAPI } from '../auth/adapters/QvZuliAppAPI';
import type { QvAuthManager } from '../auth/QvAuthManager';
import { LOGIN_CHANNEL, LoginChannel } from '../const/account';
import type { BootArgs } from '../head/bootArgs';
import { mirvo } from '../head/mirvo';
import { QvContext } from './QvContext';
import type { QvPlayer } from './QvPlayer';
import type { findRareHost } from './rareHosts';

/** The host that the game runs in, as far as it has a login of its own: at most one of these. */
export interface HostAdapters {
  ovraAPI?: QvOvraAPI;
  facebookAPI?: QvFacebookAPI;
  hostSessionAPI?: QvHostSessionAPI;
  pelmMinaAPI?: QvPelmMinaAPI;
  pelmAPI?: QvPelmWebAPI;
  zuliAPI?: QvZuliAppAPI;
  gameHostAPI?: QvGameHostAPI;
  appStoreAPI?: QvAppStoreAPI;
}

let rareHost: typeof findRareHost | undefined;

/** Messengers and stores: few players come through them, so only their pages load their code, before the core is made. */
export async function loadRareHosts(): Promise<void> {
  if (!new QvContext().isInPlainBrowser()) rareHost = (await import('./rareHosts')).findRareHost;
}

/** Finds the host and puts its steps into the login. Without one, the login stays that of a plain page. */
export function setupPlatformBehavior(
  context: QvContext,
  player: QvPlayer,
  authManager: QvAuthManager,
  appId: string | undefined,
  args: BootArgs = {},
): HostAdapters {
  const adapters = findHost(context, player, appId, args);
  for (const adapter of Object.values(adapters)) adapter.setupPlatform(authManager);
  mirvo.logger.info('finish setup platform basic behavior');
  return adapters;
}

function findHost(
  context: QvContext,
  player: QvPlayer,
  appId: string | undefined,
  args: BootArgs,
): HostAdapters {
  if (args.eLoginChannel === LoginChannel.ovra) return { ovraAPI: new QvOvraAPI(player) };
  if (!flags._QV_COMPILE_IN_WEB_) return {};
  if (context.isUseFacebookSDK() && !context.isInPelmAPP()) return { facebookAPI: new QvFacebookAPI(player) };
  return rareHost?.(context, player, appId) ?? {};
}

/** Where the player came from, for hosts that do not say it at the start. */
export function loginChannelOf({ zuliAPI, pelmAPI }: HostAdapters): number {
  return (zuliAPI ?? pelmAPI)?.getLoginChannel() ?? LOGIN_CHANNEL.H5_OTHERS;
}
