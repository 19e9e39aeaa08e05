import { randomBytes } from '@/base/random';
import { QvByteArrayToHexStr } from '@/mirvo/codec';
import type { Account, Voucher } from './Account';

/** The oldest are worth nothing any more when a player has collected so many. */
const MOST = 20;

/** Gives a player the right to a reward, once: the token names it. */
export function issueVoucher(account: Account, id: number, count: number): string {
  const token = QvByteArrayToHexStr(randomBytes(16));
  account.vouchers = [...account.vouchers, { token, id, count }].slice(-MOST);
  return token;
}

/** Takes the right away, to be paid. */
export function useVoucher(account: Account, token: string): Voucher | undefined {
  const voucher = account.vouchers.find((one) => one.token === token);
  account.vouchers = account.vouchers.filter((one) => one !== voucher);
  return voucher;
}
