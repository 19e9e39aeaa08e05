import { randomBytes } from '@/base/random';
import { msgid } from '@/protocol/msgid';
import { Dismissal, dismissal } from '@/protocol/platform/clientCommand';
import { binaryToBase64str, QvByteArrayToHexStr } from '@/records/codec';
import type { Session } from '../gateway/Session';
import type { Servers } from '../Servers';

/** What opens a player's account, until he logs in anew or out. */
export interface Login {
  /** His frames show it. */
  ticket: Uint8Array<ArrayBuffer>;
  /** Their bodies are enciphered with it. */
  bodyKey: Uint8Array<ArrayBuffer>;
  /** His web requests show it. */
  webKey: Uint8Array<ArrayBuffer>;
}

/** Logs a player in. Who has come by an earlier login is sent away, from the tables as well. */
export function logIn({ accounts, hall, gateway }: Servers, uin: number): Login {
  const login = { ticket: randomBytes(24), bodyKey: randomBytes(16), webKey: randomBytes(18) };
  accounts.change([uin], (account) => {
    account.ticket = QvByteArrayToHexStr(login.ticket);
    account.bodyKey = QvByteArrayToHexStr(login.bodyKey);
    account.webKey = binaryToBase64str(login.webKey);
  });
  hall.notify(uin, msgid.ID_S2C_NOTIFE_CLIENT_EXE_COMMOND, dismissal(Dismissal.loggedInElsewhere));
  gateway.endLinks(uin);
  return login;
}

/** The player leaves: nothing that his device still knows opens his account. */
export function logOut({ accounts, gateway }: Servers, { uin }: Session): void {
  // He may have had himself forgotten.
  if (accounts.get(uin)) {
    accounts.change([uin], (account) => {
      account.ticket = account.bodyKey = account.webKey = '';
    });
  }
  gateway.endLinks(uin);
}
