import { randomBytes } from '@/base/random';
import { QvByteArrayToHexStr } from '@/records/codec';
import type { Account, Voucher } from './Account';

/** The oldest are worth nothing any more when a player has collected so many. */
const MOST = 20;

/** What a video pays for: the same again after a sign-in, and something after a match. */
export const SIGN_IN = 'sign in';
export const MATCH_VIDEO = 'match video';

/** Gives a player the right to a reward, once: the token names it. */
export function issueVoucher(account: Account, voucher: Omit<Voucher, 'token'>, token = newToken()): string {
  account.vouchers = [...account.vouchers, { ...voucher, token }].slice(-MOST);
  return token;
}

export const newToken = () => QvByteArrayToHexStr(randomBytes(16));

/** Takes the right away, to be paid. */
export function useVoucher(
  account: Account,
  purposes: readonly string[],
  token: string,
): Voucher | undefined {
  const voucher = account.vouchers.find((one) => one.token === token && purposes.includes(one.purpose));
  account.vouchers = account.vouchers.filter((one) => one !== voucher);
  return voucher;
}
