import { QvAppStoreAPI } from '../auth/adapters/QvAppStoreAPI';
import { QvGameHostAPI } from '../auth/adapters/QvGameHostAPI';
import { QvHostSessionAPI } from '../auth/adapters/QvHostSessionAPI';
import { QvPelmMinaAPI } from '../auth/adapters/QvPelmMinaAPI';
import { QvPelmWebAPI } from '../auth/adapters/QvPelmWebAPI';
import { QvZuliAppAPI } from '../auth/adapters/QvZuliAppAPI';
import { CLIENT_TYPE } from '../const/clientType';
import { mirvo } from '../head/mirvo';
import type { HostAdapters } from './hostAdapters';
import type { QvContext } from './QvContext';
import type { QvPlayer } from './QvPlayer';

const { BRIMO_CLIENT_ANDROID_ZULI, BRIMO_CLIENT_IOS_ZULI } = CLIENT_TYPE;
const { BRIMO_CLIENT_ANDROID_ZULI_NO_CROSS, BRIMO_CLIENT_IOS_ZULI_NO_CROSS } = CLIENT_TYPE;
const zuliClients: readonly number[] = [
  ...[BRIMO_CLIENT_ANDROID_ZULI, BRIMO_CLIENT_IOS_ZULI],
  ...[BRIMO_CLIENT_ANDROID_ZULI_NO_CROSS, BRIMO_CLIENT_IOS_ZULI_NO_CROSS],
];

/** The messenger or the store whose page this is. */
export function findRareHost(context: QvContext, player: QvPlayer, appId?: string): HostAdapters {
  if (context.isUseMinaSDK()) {
    if (!context.isHostSessionSdk()) return { pelmMinaAPI: new QvPelmMinaAPI(player) };
    return { hostSessionAPI: new QvHostSessionAPI(player, appId, context.getGameVersionString()) };
  }
  if (context.isInPelmAPP()) return { pelmAPI: new QvPelmWebAPI(player) };
  if (context.isInZuliGameHost()) return { gameHostAPI: new QvGameHostAPI(player) };
  if (player.clienttype === CLIENT_TYPE.BRIMO_CLIENT_IOS_HALL) {
    mirvo.logger.info('the game hall has logged the player in by itself');
    return {};
  }
  if (player.clienttype === CLIENT_TYPE.BRIMO_CLIENT_ANDROID_STORE) {
    return { appStoreAPI: new QvAppStoreAPI(player) };
  }
  const isZuli = context.isInSocialHost() || zuliClients.includes(player.clienttype);
  return isZuli ? { zuliAPI: new QvZuliAppAPI(player) } : {};
}
