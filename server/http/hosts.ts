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
  const { web, accounts, settings, orders, log } = servers;
  if (settings.standForHosts) serveStandInHost(servers);
  accounts.whenForgotten.push((account) => {
    if (account.once.bought) orders.forget(account);
  });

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
  web.serve<{ order: PaidOrder | undefined } | undefined>(
    'POST',
    '/host/pay',
    (visit, proven) => {
      const account = proven && owner(visit);
      if (!account) return { result: -1 };
      if (proven.order) return { result: deliver(servers, account.uin, proven.order) ? 0 : -1 };
      // Not into the books: whoever asks without end leaves room there for lines about coins.
      log('info', `player ${account.uin} gets nothing: his host confirms no payment`);
      return { result: -1 };
    },
    {
      asks: (visit) => {
        const { plattype, openid, receipt } = visit.object;
        return withAnswer(whoAsks(visit), (player) => {
          const host = servers.hostOf(Number(plattype));
          if (!player || !host || typeof receipt !== 'string') return undefined;
          return withAnswer(host.paidOrder(String(openid), receipt), (order) => ({ order }));
        });
      },
    },
  );
}

const orderKey = (accountType: number, id: string) => `host/order/${accountType}/${id}`;

/** Delivers what was paid for after the backup that the store has gone back to, also to who came after it. */
export function deliverMissing(servers: Servers): void {
  const { accounts, orders, store } = servers;
  const missing = orders.all().filter(({ accountType, id }) => !store.has(orderKey(accountType, id)));
  if (missing.length === 0) return;
  // One transaction, since the disk takes its time for each.
  store.transaction(() => {
    for (const { accountType, openId, ...order } of missing) {
      const { uin } = accounts.find(accountType, openId) ?? accounts.create(accountType, openId);
      deliver(servers, uin, order, true);
    }
  });
}

/**
 * Hands out what a player has paid for with real money, once, and notes it, unless that was done before. False when such
 * a thing is never sold.
 */
function deliver(servers: Servers, uin: number, { id, productId }: PaidOrder, isNoted = false): boolean {
  const { accounts, catalogue, clock, hall, log, orders, store, visits } = servers;
  const give = catalogue.paid(productId);
  const { accountType, openId } = accounts.copyOf(uin);
  if (!give) {
    const why = `has paid for "${productId}", which no table holds: order ${id}`;
    visits.books('error', `player ${uin} ${why}. With its row back he gets it at the next start.`);
    return false;
  }
  const key = orderKey(accountType, id);
  if (store.has(key)) log('info', `player ${uin} asks for order ${id}, which was delivered before`);
  else {
    accounts.change([uin], (draft) => {
      store.put(key, productId);
      give(draft);
      takePaidStep(draft, servers, productId);
    });
    const time = new Date(clock.now()).toISOString();
    if (!isNoted) orders.note({ time, uin, accountType, openId, id, productId });
    visits.books('info', `player ${uin} gets "${productId}" for order ${id}`);
  }
  hall.tellAll(uin);
  return true;
}
