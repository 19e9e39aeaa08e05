import { randomBytes } from '@/base/random';
import { msgid } from '@/protocol/msgid';
import { Dismissal, dismissal } from '@/protocol/platform/clientCommand';
import { binaryToBase64str, QvByteArrayToHexStr } from '@/records/codec';
import type { Session } from '../gateway/Session';
import type { Servers } from '../Servers';
import type { Account } from './Account';
import { takeDeletionBack } from './deletions';

/** What opens a player's account, until he uses a newer one or logs out. */
export interface Login {
  /** His frames show it. */
  ticket: Uint8Array<ArrayBuffer>;
  /** Their bodies are enciphered with it. */
  bodyKey: Uint8Array<ArrayBuffer>;
  /** His web requests show it. */
  webKey: Uint8Array<ArrayBuffer>;
}

/** The same as it is kept: ticket and key of bodies in hex. */
export type KeptLogin = Pick<Account, 'ticket' | 'bodyKey' | 'webKey'>;

/** Logins that may wait to be used, beside the one in use. */
const MOST = 4;

/** All that open an account, the oldest first. */
export const loginsOf = ({ earlierLogins, ticket, bodyKey, webKey }: Readonly<Account>): KeptLogin[] =>
  [...earlierLogins, { ticket, bodyKey, webKey }].filter((login) => login.webKey !== '');

function keep(account: Account, logins: readonly KeptLogin[]): void {
  const newest = logins.at(-1) ?? { ticket: '', bodyKey: '', webKey: '' };
  // The first one is in use.
  const kept = logins.filter((_, index) => index === 0 || index >= logins.length - MOST);
  Object.assign(account, newest, { earlierLogins: kept.slice(0, -1) });
}

/**
 * Logs a player in. Others stay until he comes by this login: its answer may be lost, or the request be an old one that
 * arrives late.
 */
export function logIn(servers: Servers, uin: number, hostToken = ''): Login {
  const login = { ticket: randomBytes(24), bodyKey: randomBytes(16), webKey: randomBytes(18) };
  const kept = {
    ticket: QvByteArrayToHexStr(login.ticket),
    bodyKey: QvByteArrayToHexStr(login.bodyKey),
    webKey: binaryToBase64str(login.webKey),
  };
  servers.accounts.change([uin], (account) => {
    keep(account, [...loginsOf(account), kept]);
    account.hostToken = hostToken;
    takeDeletionBack(servers, uin);
  });
  return login;
}

/** A player has come by a login. Who has come by an earlier one is sent away, from the tables as well. */
export function useLogin({ accounts, hall, gateway }: Servers, uin: number, ticket: string): void {
  const isUsed = (login: KeptLogin) => login.ticket === ticket;
  const account = accounts.get(uin);
  if (!account || loginsOf(account).findIndex(isUsed) <= 0) return;
  accounts.change([uin], (draft) => {
    const logins = loginsOf(draft);
    keep(draft, logins.slice(logins.findIndex(isUsed)));
  });
  hall.notify(uin, msgid.ID_S2C_NOTIFE_CLIENT_EXE_COMMOND, dismissal(Dismissal.loggedInElsewhere));
  gateway.endLinks(uin);
}

/** Nothing that any device knows opens the account any more. */
export function forgetLogins({ accounts }: Pick<Servers, 'accounts'>, uin: number): void {
  accounts.change([uin], (account) => {
    keep(account, []);
    account.hostToken = '';
  });
}

/** The player leaves: nothing that his device still knows opens his account. He may be on his way in anew. */
export function logOut({ accounts, gateway }: Servers, { uin, ticket }: Session): void {
  // He may have had himself forgotten.
  if (accounts.get(uin)) {
    accounts.change([uin], (account) => {
      const logins = loginsOf(account);
      keep(account, logins.slice(logins.findIndex((login) => login.ticket === ticket) + 1));
      if (account.ticket === '') account.hostToken = '';
    });
  }
  gateway.endLinks(uin);
}
