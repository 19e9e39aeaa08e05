import { ACCOUNT_TYPE } from '@/protocol/heads';
import { binaryToBase64str, oi_symmetry_encrypt2 } from '@/records/codec';
import type { Account } from '../accounts/Account';
import { bannedUntil } from '../accounts/bans';
import { logIn, loginsOf } from '../accounts/logins';
import { keepBack } from '../accounts/newcomers';
import { Allowances, perDay } from '../gateway/Allowance';
import { payForFacebook } from '../hall/facebook';
import type { Servers } from '../Servers';
import { hostAccountOf } from './hosts';
import { paths } from './urlConfig';

const accountTypes: readonly number[] = Object.values(ACCOUNT_TYPE);

/** Why a login is refused: a damaged proof and a wrong one are the same to whoever tries. */
const NO_PROOF = 4;
/** Opening the ciphers takes as much work as so many small files. */
const COST = 30;

/** Turns the proof of a host's login into a player with a ticket and keys. */
export function serveLogin(servers: Servers): void {
  const { web, accounts, loginKey, clock, settings } = servers;
  const newcomers = new Allowances<string>(clock, perDay(settings.newPlayer.perAddressAndDay));

  /** Whoever comes may play; only what he could lose to others is little when many have come from there today. */
  const welcome = (accountType: number, openId: string, address: string) =>
    accounts.create(accountType, openId, (account) => {
      if (!newcomers.take(address)) keepBack(account, settings.newPlayer.firstStake);
    });

  web.serve('GET', paths.pubkeyUrl, () => loginKey.publicKey);

  web.serve(
    'POST',
    paths.safeLogin,
    ({ object, request }) => {
      const [openId, token] = [object.a1, object.a2].map((part) =>
        new TextDecoder().decode(loginKey.decipher(part)),
      );
      const replyKey = loginKey.decipher(object.a3, 16);
      const accountType = Number(object.plattype);
      const clientType = Number(object.clienttype);
      const known = hostAccountOf(servers, openId, token);
      if (!known || !accountTypes.includes(accountType) || !Number.isInteger(clientType)) {
        return { result: NO_PROOF };
      }

      const found = accounts.find(accountType, known.openid);
      const { uin } = found ?? welcome(accountType, known.openid, request.address);
      accounts.change([uin], (account: Account) => {
        account.clientType = clientType;
        account.hostName = known.name;
        account.hostPortrait = known.photo;
        account.isGuest = known.kind === 'guest';
      });
      if (known.kind === 'facebook') payForFacebook(servers, uin);
      const { ticket, bodyKey, webKey } = logIn(servers, uin);
      const sealed = (secret: Uint8Array) => binaryToBase64str(oi_symmetry_encrypt2(replyKey, secret));
      return {
        result: 0,
        myuin: uin,
        skey: sealed(ticket),
        webskey: sealed(webKey),
        enckey: sealed(bodyKey),
        isnewuser: found ? 0 : 1,
      };
    },
    { cost: COST },
  );
}

/** The player that a web request is from, unless he is kept out of the game: it carries his number, and the key of his login or what his host gave him. */
export function visitorOf(servers: Servers, query: URLSearchParams): Readonly<Account> | undefined {
  const account = servers.accounts.get(Number(query.get('uin')));
  if (!account || bannedUntil(servers, account.uin, 'game')) return undefined;
  const isKnown =
    loginsOf(account).some(({ webKey }) => webKey === query.get('webskey')) ||
    (account.openId === query.get('openid') &&
      hostAccountOf(servers, account.openId, query.get('accesstoken')));
  return isKnown ? account : undefined;
}
