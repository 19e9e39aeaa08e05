// The two hosts that the game runs in know their players themselves. On one machine this stands for them: whoever
// names an account of a host is its owner.
import { randomBytes, randomInt } from '@/base/random';
import { ACCOUNT_TYPE } from '@/protocol/heads';
import { QvByteArrayToHexStr } from '@/records/codec';
import { Allowances } from '../gateway/Allowance';
import { takePaidStep } from '../hall/endlessGifts';
import { payForFacebook } from '../hall/facebook';
import type { Servers } from '../Servers';

export interface HostAccount {
  openid: string;
  /** Proves to the login that the host has sent the player. */
  token: string;
  name: string;
  /** Name of a portrait of the game. */
  photo: string;
  /** What he logs in with. */
  kind: Kind;
}

/** Ways to log in: three of the app, one of the other host. */
const kinds = ['guest', 'facebook', 'google', 'instant'] as const;
type Kind = (typeof kinds)[number];

/** The guest's account belongs to somebody else already. */
const ALREADY_BOUND = -307;

const openKey = (openid: string) => `host/open/${openid}`;
const accountKey = (kind: Kind, owner: string) => `host/account/${kind}/${owner}`;

const portraits = [
  'european_man_1',
  'european_man_3',
  'european_women_1',
  'european_women_2',
  'indian_man_1',
  'indian_man_2',
  'indian_women_1',
  'indian_women_2',
].map((name) => `img_avatar_${name}`);

/** The account, when the token is its own. */
export function hostAccountOf(
  { store, settings }: Servers,
  openid: unknown,
  token: unknown,
): HostAccount | undefined {
  if (!settings.standForHosts) return undefined;
  const account = typeof openid === 'string' ? store.get<HostAccount>(openKey(openid)) : undefined;
  return account && account.token === token ? account : undefined;
}

export function serveHosts(servers: Servers): void {
  const { web, store, accounts, tables, clock, settings } = servers;
  if (!settings.standForHosts) return;
  const newcomers = new Allowances<string>(clock, settings.newPlayer.accounts);

  const create = (kind: Kind): HostAccount => {
    const openid = `${kind === 'instant' ? 'web' : 'app'}${QvByteArrayToHexStr(randomBytes(8))}`;
    const token = QvByteArrayToHexStr(randomBytes(16));
    const photo = portraits[randomInt(0, portraits.length - 1)] as string;
    const account = { openid, token, name: `Player ${randomInt(1000, 9999)}`, photo, kind };
    store.put(openKey(openid), account);
    return account;
  };

  // A guest is known by his device, everybody else by his account.
  web.serve('POST', '/host/login', ({ object: { kind, device, account }, request }) => {
    const owner = account ?? device;
    if (!isKind(kind) || !isName(owner)) return { result: -1 };
    return store.transaction(() => {
      const key = accountKey(kind, owner);
      const openid = store.get<string>(key);
      const known = openid === undefined ? undefined : store.get<HostAccount>(openKey(openid));
      if (known) return known;
      if (!newcomers.take(request.address)) return { result: -1 };
      const made = create(kind);
      store.put(key, made.openid);
      return made;
    });
  });

  // From now on the account of a social network leads to the player who was a guest.
  web.serve('POST', '/host/bind', ({ object: { openid, token, account } }) => {
    const guest = hostAccountOf(servers, openid, token);
    if (!guest || !isName(account)) return { result: -1 };
    const key = accountKey('facebook', account);
    if (store.get(key) !== undefined) return { result: ALREADY_BOUND };
    store.put(key, guest.openid);
    store.put(openKey(guest.openid), { ...guest, kind: 'facebook' });
    const player = accounts.find(ACCOUNT_TYPE.ovra, guest.openid);
    if (player) payForFacebook(servers, player.uin);
    return { result: 0, token: guest.token, name: guest.name, photo: guest.photo };
  });

  // The host asks again until it has heard that an order was delivered.
  web.serve('POST', '/host/pay', ({ object: { openid, token, productId, order } }) => {
    const payer = hostAccountOf(servers, openid, token);
    const isPaid =
      payer && isName(productId) && isName(order) && pay(servers, payer.openid, productId, order);
    return { result: isPaid ? 0 : -1 };
  });

  // The Instant Games host names no products: it tells the prices of all.
  web.serve('POST', '/host/prices', ({ object: { products } }) => {
    const isAsked = (id: string) => !Array.isArray(products) || products.includes(id);
    return tables
      .read<{ GoodsCash: { productID: string; price: string }[] }[]>('StoreCfg')
      .flatMap(({ GoodsCash }) => GoodsCash)
      .filter(({ productID }) => isAsked(productID))
      .map(({ productID, price }) => ({ productId: productID, price }));
  });

  web.serve('GET', '/host/friends', () =>
    store
      .keys(openKey('web'), 50)
      .flatMap((key) => store.get<HostAccount>(key) ?? [])
      .map(({ openid, name, photo }) => ({ id: openid, name, photo })),
  );
}

/** Credits what a player paid for with real money, once for each order. */
function pay(servers: Servers, openid: string, productId: string, order: string): boolean {
  const { accounts, catalogue, hall, calendar, store } = servers;
  const account = accounts.find(ACCOUNT_TYPE.ovra, openid) ?? accounts.find(ACCOUNT_TYPE.facebook, openid);
  const deliver = catalogue.paid(productId);
  if (!account || !deliver) return false;
  const key = `host/order/${openid}/${order}`;
  accounts.change([account.uin], (draft) => {
    if (store.get(key) !== undefined) return;
    store.put(key, productId);
    deliver(draft);
    takePaidStep(draft, catalogue, productId, calendar.week);
  });
  hall.tellAll(account.uin);
  return true;
}

function isKind(text: unknown): text is Kind {
  return kinds.some((kind) => kind === text);
}

function isName(text: unknown): text is string {
  return typeof text === 'string' && text.length > 0 && text.length <= 128;
}
