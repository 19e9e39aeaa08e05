import { QvFacebookAPI } from '../auth/adapters/QvFacebookAPI';
import { QvHostSessionAPI } from '../auth/adapters/QvHostSessionAPI';
import { QvOvraAPI } from '../auth/adapters/QvOvraAPI';
import { QvPelmMinaAPI } from '../auth/adapters/QvPelmMinaAPI';
import { QvPelmWebAPI } from '../auth/adapters/QvPelmWebAPI';
import { QvZuliAppAPI } from '../auth/adapters/QvZuliAppAPI';
import type { QvAuthManager } from '../auth/QvAuthManager';
import { LOGIN_CHANNEL, LoginChannel } from '../const/account';
import { CLIENT_TYPE } from '../const/clientType';
import type { BootArgs } from '../head/bootArgs';
import { flags } from '../head/flags';
import { mirvo } from '../head/mirvo';
import type { QvContext } from './QvContext';
import type { QvPlayer } from './QvPlayer';

/** The host that the game runs in, as far as it has a login of its own: at most one of these. */
export interface HostAdapters {
  ovraAPI?: QvOvraAPI;
  facebookAPI?: QvFacebookAPI;
  hostSessionAPI?: QvHostSessionAPI;
  pelmMinaAPI?: QvPelmMinaAPI;
  pelmAPI?: QvPelmWebAPI;
  zuliAPI?: QvZuliAppAPI;
}

const { BRIMO_CLIENT_ANDROID_ZULI, BRIMO_CLIENT_IOS_ZULI } = CLIENT_TYPE;
const { BRIMO_CLIENT_ANDROID_ZULI_NO_CROSS, BRIMO_CLIENT_IOS_ZULI_NO_CROSS } = CLIENT_TYPE;
const zuliClients: readonly number[] = [
  ...[BRIMO_CLIENT_ANDROID_ZULI, BRIMO_CLIENT_IOS_ZULI],
  ...[BRIMO_CLIENT_ANDROID_ZULI_NO_CROSS, BRIMO_CLIENT_IOS_ZULI_NO_CROSS],
];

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
  if (context.isUseMinaSDK()) {
    if (!context.isHostSessionSdk()) return { pelmMinaAPI: new QvPelmMinaAPI(player) };
    return { hostSessionAPI: new QvHostSessionAPI(player, appId, context.getGameVersionString()) };
  }
  if (context.isInPelmAPP()) return { pelmAPI: new QvPelmWebAPI(player) };
  if (context.isUseFacebookSDK()) return { facebookAPI: new QvFacebookAPI(player) };
  // These two hosts bring a login of their own that we have no adapter for.
  if (context.isInZuliGameHost() || player.clienttype === CLIENT_TYPE.BRIMO_CLIENT_IOS_HALL) return {};
  if (player.clienttype === CLIENT_TYPE.BRIMO_CLIENT_ANDROID_STORE) return {};
  const isZuli = context.isInSocialHost() || zuliClients.includes(player.clienttype);
  return isZuli ? { zuliAPI: new QvZuliAppAPI(player) } : {};
}

/** Where the player came from, for hosts that do not say it at the start. */
export function loginChannelOf({ zuliAPI, pelmAPI }: HostAdapters): number {
  return (zuliAPI ?? pelmAPI)?.getLoginChannel() ?? LOGIN_CHANNEL.H5_OTHERS;
}
