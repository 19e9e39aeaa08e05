import { ACCOUNT_TYPE } from '@/protocol/heads';
import { binaryToBase64str, oi_symmetry_encrypt2 } from '@/records/codec';
import type { Account } from '../accounts/Account';
import { bannedUntil } from '../accounts/bans';
import { logIn } from '../accounts/logins';
import type { Servers } from '../Servers';
import { hostAccountOf } from './hosts';
import { paths } from './urlConfig';

const accountTypes: readonly number[] = Object.values(ACCOUNT_TYPE);

/** Why a login is refused. */
const Refusal = { badRequest: 4, badToken: 5 } as const;

const utf8 = (text: string) => new TextEncoder().encode(text);

/** Turns the proof of a host's login into a player with a ticket and keys. */
export function serveLogin(servers: Servers): void {
  const { web, accounts, loginKey } = servers;

  web.serve('GET', paths.pubkeyUrl, () => loginKey.publicKey);

  web.serve('POST', paths.safeLogin, ({ object }) => {
    const [openId, token, replyKey] = [object.a1, object.a2, object.a3].map((part) =>
      loginKey.decipher(part),
    );
    const accountType = Number(object.plattype);
    const clientType = Number(object.clienttype);
    if (
      !openId ||
      replyKey?.length !== 16 ||
      !accountTypes.includes(accountType) ||
      !Number.isInteger(clientType)
    ) {
      return { result: Refusal.badRequest };
    }
    const known = hostAccountOf(servers, openId, token);
    if (!known) return { result: Refusal.badToken };

    const found = accounts.find(accountType, openId);
    const { uin } = found ?? accounts.create(accountType, openId);
    accounts.change([uin], (account: Account) => {
      account.clientType = clientType;
      account.hostName = known.name;
      account.hostPortrait = known.photo;
    });
    const { ticket, bodyKey, webKey } = logIn(servers, uin);
    const sealed = (secret: Uint8Array) => binaryToBase64str(oi_symmetry_encrypt2(utf8(replyKey), secret));
    return {
      result: 0,
      myuin: uin,
      skey: sealed(ticket),
      webskey: sealed(webKey),
      enckey: sealed(bodyKey),
      isnewuser: found ? 0 : 1,
    };
  });
}

/** The player that a web request is from, unless he is kept out of the game: it carries his number, and the key of his login or what his host gave him. */
export function visitorOf(servers: Servers, query: URLSearchParams): Readonly<Account> | undefined {
  const account = servers.accounts.get(Number(query.get('uin')));
  if (!account || bannedUntil(servers, account.uin, 'game')) return undefined;
  const isKnown =
    (account.webKey !== '' && account.webKey === query.get('webskey')) ||
    (account.openId === query.get('openid') &&
      hostAccountOf(servers, account.openId, query.get('accesstoken')));
  return isKnown ? account : undefined;
}
