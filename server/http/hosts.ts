import { createHash } from 'node:crypto';
import { ACCOUNT_TYPE } from '@/protocol/heads';
import { shownName } from '../accounts/names';
import { takePaidStep } from '../hall/endlessGifts';
import { payForFacebook } from '../hall/facebook';
import { type Answer, type Host, type HostPlayer, type PaidOrder, withAnswer } from '../hosts/Host';
import { instantHost } from '../hosts/instantHost';
import { serveStandInHost, standInHost } from '../hosts/standInHost';
import type { Servers } from '../Servers';
import { secondsOf } from '../times';
import type { Visit } from './Web';

const accountTypes: readonly number[] = Object.values(ACCOUNT_TYPE);

/** The hosts that send players here, by the kind of their accounts. */
export type HostOf = (accountType: number) => Host | undefined;

/** The Android application's is the operator's own; it is absent as long as there is none. */
export function hostsOf(servers: Servers, appHost?: Host): HostOf {
  const { settings, clock } = servers;
  if (settings.standForHosts) {
    const standIn = standInHost(servers);
    return (accountType) => (accountTypes.includes(accountType) ? standIn : undefined);
  }
  const instant = instantHost(() => settings.instantGames.secret, clock);
  return (accountType) =>
    accountType === ACCOUNT_TYPE.facebook ? instant : accountType === ACCOUNT_TYPE.ovra ? appHost : undefined;
}

/** Who somebody is, when his host has given him this token. */
export function hostAccountOf(
  { hostOf }: Servers,
  accountType: number,
  openid: unknown,
  token: unknown,
): Answer<HostPlayer | undefined> {
  if (typeof openid !== 'string' || typeof token !== 'string' || !openid || !token) return undefined;
  return hostOf(accountType)?.whoIs(openid, token);
}

/** Knows a token again without keeping it. */
export const digestOf = (token: string): string => createHash('sha256').update(token).digest('base64');

/** Takes what a host tells of its player. */
export function noteHostPlayer(servers: Servers, uin: number, { kind, name, photo }: HostPlayer): void {
  servers.accounts.change([uin], (account) => {
    if (name !== undefined) account.hostName = shownName(name);
    if (photo !== undefined) account.hostPortrait = photo;
    if (account.isGuest && kind !== 'guest') account.last.connected = secondsOf(servers.clock);
    account.isGuest = kind === 'guest';
  });
  if (kind === 'facebook') payForFacebook(servers, uin);
}

/** What the hosts' pages and applications ask for, with the player's open id and token. */
export function serveHosts(servers: Servers): void {
  const { web, accounts, settings } = servers;
  if (settings.standForHosts) serveStandInHost(servers);

  const owner = ({ object: { plattype, openid } }: Visit) => accounts.find(Number(plattype), String(openid));
  const whoAsks = ({ object: { plattype, openid, token } }: Visit) =>
    hostAccountOf(servers, Number(plattype), openid, token);

  // A guest was bound to an account, or has another name there.
  web.serve<HostPlayer | undefined>(
    'POST',
    '/host/player',
    (visit, player) => {
      const account = player && owner(visit);
      if (!account) return { result: -1 };
      noteHostPlayer(servers, account.uin, player);
      accounts.change([account.uin], (draft) => {
        draft.hostToken = digestOf(String(visit.object.token));
      });
      return { result: 0 };
    },
    { asks: whoAsks },
  );

  // The host asks again until it has heard that an order was delivered.
  web.serve<PaidOrder | undefined>(
    'POST',
    '/host/pay',
    (visit, order) => {
      const account = order && owner(visit);
      return { result: account && deliver(servers, account.uin, order) ? 0 : -1 };
    },
    {
      asks: (visit) => {
        const { plattype, openid, receipt } = visit.object;
        return withAnswer(whoAsks(visit), (player) =>
          player && typeof receipt === 'string'
            ? servers.hostOf(Number(plattype))?.paidOrder(String(openid), receipt)
            : undefined,
        );
      },
    },
  );
}

/** Hands out what a player has paid for with real money, once. False when such a thing is never sold. */
function deliver(servers: Servers, uin: number, { id, productId }: PaidOrder): boolean {
  const { accounts, catalogue, hall, store } = servers;
  const give = catalogue.paid(productId);
  const { accountType } = accounts.copyOf(uin);
  if (!give) {
    const why = `has paid for "${productId}", which no table holds: order ${id}`;
    servers.log('error', `player ${uin} ${why}. With its row back he gets it at his next start.`);
    return false;
  }
  const key = `host/order/${accountType}/${id}`;
  accounts.change([uin], (draft) => {
    if (store.has(key)) return;
    store.put(key, productId);
    give(draft);
    takePaidStep(draft, servers, productId);
  });
  hall.tellAll(uin);
  return true;
}
