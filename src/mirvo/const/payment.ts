import { ACCOUNT_TYPE } from '@/protocol/heads';
import { settings } from '../settings';
import { CLIENT_TYPE } from './clientType';

const openIdAccounts = new Set<number>([ACCOUNT_TYPE.openid, ACCOUNT_TYPE.fakeuin]);

/** Hosts whose players pay with an open key. */
const openKeyClients = new Set<number>([
  CLIENT_TYPE.BRIMO_CLIENT_ANDROID_STORE,
  CLIENT_TYPE.BRIMO_CLIENT_ANDROID_ZONE,
  CLIENT_TYPE.BRIMO_CLIENT_ANDROID_ZONE_UNITED,
  CLIENT_TYPE.BRIMO_CLIENT_IOS_ZONE,
  CLIENT_TYPE.BRIMO_CLIENT_IOS_ZONE_UNITED,
]);

/** What the payment service calls the player's id. */
export function get_VANTRY_SESSION_ID(_clientType: number, accountType: number): string {
  const { openIdSession, otherSession } = settings.payment;
  return openIdAccounts.has(accountType) ? openIdSession : otherSession;
}

/** What the payment service calls the proof that goes with the id. */
export function get_VANTRY_SESSION_TYPE(clientType: number, accountType: number): string {
  const { openKeyType, accessTokenType, otherType } = settings.payment;
  if (!openIdAccounts.has(accountType)) return otherType;
  return openKeyClients.has(clientType) ? openKeyType : accessTokenType;
}

/** What the payment service calls the platform. */
export function get_VANTRY_PF(clientType: number): string {
  return settings.payment.platforms.get(clientType) ?? settings.payment.defaultPlatform;
}
