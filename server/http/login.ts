import { binaryToBase64str, oi_symmetry_encrypt2 } from '@/records/codec';
import type { Account } from '../accounts/Account';
import { bannedUntil } from '../accounts/bans';
import { logIn, loginsOf } from '../accounts/logins';
import { keepBack } from '../accounts/newcomers';
import { perDay } from '../gateway/Allowance';
import { HomeAllowances } from '../gateway/HomeAllowances';
import { type HostPlayer, withAnswer } from '../hosts/Host';
import type { Servers } from '../Servers';
import { digestOf, hostAccountOf, noteHostPlayer } from './hosts';
import { paths } from './urlConfig';
import type { Visit } from './Web';

/** Why a login is refused: a damaged proof and a wrong one are the same to whoever tries. */
const NO_PROOF = 4;
/** Somebody tries, or nobody can come in any more: the operator has to know what that hangs on. */
const DOUBTS =
  'its host has not sent this player. If it is so for all, the secret in settings.json, login-key.pem or the clock of this machine is wrong.';
/** Opening the ciphers takes as much work as so many small files. */
const COST = 30;

/** Somebody whom his host knows. */
interface Proven {
  openid: string;
  token: string;
  player: HostPlayer;
}

/** Turns the proof of a host's login into a player with a ticket and keys. */
export function serveLogin(servers: Servers): void {
  const { web, accounts, loginKey, clock, settings, log } = servers;
  const newcomers = new HomeAllowances(clock, perDay(settings.newPlayer.perAddressAndDay));

  /** Whoever comes may play; only what he could lose to others is little when many have come from there today. */
  const welcome = (accountType: number, openId: string, address: string) =>
    accounts.create(accountType, openId, (account) => {
      if (!newcomers.take(address)) keepBack(account, settings.newPlayer.firstStake);
    });

  web.serve('GET', paths.pubkeyUrl, () => loginKey.publicKey);

  const proofIn = ({ object: { a1, a2 } }: Visit) =>
    [a1, a2].map((part) => new TextDecoder().decode(loginKey.decipher(part))) as [
      openid: string,
      token: string,
    ];

  web.serve<Proven | undefined>(
    'POST',
    paths.safeLogin,
    ({ object, request }, known) => {
      const replyKey = loginKey.decipher(object.a3, 16);
      const clientType = Number(object.clienttype);
      if (!known || !Number.isInteger(clientType)) {
        log('warn', `a login is refused: ${DOUBTS}`);
        return { result: NO_PROOF };
      }

      const { openid, token, player } = known;
      const accountType = Number(object.plattype);
      const found = accounts.find(accountType, openid);
      const { uin } = found ?? welcome(accountType, openid, request.address);
      accounts.change([uin], (account) => {
        account.clientType = clientType;
      });
      noteHostPlayer(servers, uin, player);
      const { ticket, bodyKey, webKey } = logIn(servers, uin, digestOf(token));
      const sealed = (secret: Uint8Array) => binaryToBase64str(oi_symmetry_encrypt2(replyKey, secret));
      return {
        result: 0,
        myuin: uin,
        skey: sealed(ticket),
        webskey: sealed(webKey),
        enckey: sealed(bodyKey),
        // Who was never in the hall may not have got the answer to his first login.
        isnewuser: found?.seen ? 0 : 1,
      };
    },
    {
      cost: COST,
      asks: (visit) => {
        const [openid, token] = proofIn(visit);
        return withAnswer(
          hostAccountOf(servers, Number(visit.object.plattype), openid, token),
          (player) => player && { openid, token, player },
        );
      },
    },
  );
}

/** The player that a web request is from, unless he is kept out of the game: it carries his number, and the key of his login or what his host gave him. */
export function visitorOf(servers: Servers, query: URLSearchParams): Readonly<Account> | undefined {
  const account = servers.accounts.get(Number(query.get('uin')));
  if (!account || bannedUntil(servers, account.uin, 'game')) return undefined;
  const isKnown =
    loginsOf(account).some(({ webKey }) => webKey === query.get('webskey')) ||
    (account.openId === query.get('openid') &&
      account.hostToken === digestOf(query.get('accesstoken') ?? ''));
  return isKnown ? account : undefined;
}
