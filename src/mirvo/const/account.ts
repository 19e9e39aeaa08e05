import { ACCOUNT_TYPE } from '@/protocol/heads';
import { mirvo } from '../head/mirvo';

/** How the player logged in. It stays inside the client. */
export const LoginType = {
  /** Also the login type of every account type without one of its own. */
  debug: 0,
  zuli: 1,
  pelm: 2,
  guest: 3,
  zuliNoEcsysCross: 4,
  pelmNoEcsysCross: 5,
  /** Inside the Instant Games host. */
  facebook: 7,
  /** The login SDK of the Android application. */
  ovra: 8,
} as const;

/** By login type: the section of the configuration that serves it. */
export const LoginTypeDesc = [
  'debug',
  'zuli',
  'pelm',
  'guest',
  'ecsys-no-cross-zuli',
  'ecsys-no-cross-pelm',
  'ovra',
  'ovra',
  'ovra',
] as const;

export const LoginChannel = { ovra: 1 } as const;

/** The player record keeps the name, not the number. */
export const AuthMode = { debug: 0, WebAuth: 1, EngineRuntimeAuth: 2 } as const;

/** The letters "M" and "F", as the servers want them. */
export const Gender = { Male: 77, FeMale: 70 } as const;

/** Where a login came from, told to the servers when the start-up names no channel. */
export const LOGIN_CHANNEL = {
  H5_OTHERS: 900000000,
  PELM_FRIEND: 900000001,
  PELM_GROUP: 900000002,
  PELM_TIMELINE: 900000003,
  ZULI_FRIEND: 900000004,
  ZULI_GROUP: 900000005,
  ZULI_DISCUSS: 900000006,
  ZULI_ZONE: 900000007,
} as const;

const loginTypes = new Map<number, number>([
  [ACCOUNT_TYPE.fakeuin, LoginType.zuli],
  [ACCOUNT_TYPE.openid, LoginType.zuli],
  [ACCOUNT_TYPE.pelm, LoginType.pelm],
  [ACCOUNT_TYPE.tourist, LoginType.guest],
  [ACCOUNT_TYPE.facebook, LoginType.facebook],
  [ACCOUNT_TYPE.ovra, LoginType.ovra],
]);

export function getLoginTypeFromAccountType(accountType: number): number {
  return loginTypes.get(accountType) ?? LoginType.debug;
}

/** Whether a host keeps its players apart from those of the others: none of ours does. */
export function isEcsysNoCross(_clientType: number): boolean {
  return false;
}

const noCrossTwins = new Map<number, number>([
  [LoginType.zuli, LoginType.zuliNoEcsysCross],
  [LoginType.pelm, LoginType.pelmNoEcsysCross],
]);

/** The section of the configuration that serves a login on a client. */
export function getRealLoginDesc(loginType: number, clientType: number): string | undefined {
  const twin = noCrossTwins.get(loginType);
  if (twin !== undefined && isEcsysNoCross(clientType)) return LoginTypeDesc[twin];
  return mirvo.context?.isUseMinaSDK() ? 'mina' : LoginTypeDesc[loginType];
}

export const ZULI_VIP_FLAG = { NONE: 0, NORMAL: 1, SUPER: 2 } as const;

export function decodeZuliVipFlag(bits: number): number {
  if (bits & 0x80) return ZULI_VIP_FLAG.NORMAL;
  return bits & 0x02 ? ZULI_VIP_FLAG.SUPER : ZULI_VIP_FLAG.NONE;
}
