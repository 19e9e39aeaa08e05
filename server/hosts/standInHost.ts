import { randomBytes, randomInt } from '@/base/random';
import { QvByteArrayToHexStr } from '@/records/codec';
import { HomeAllowances } from '../gateway/HomeAllowances';
import type { Servers } from '../Servers';
import type { Host, HostPlayer, PaidOrder } from './Host';

type Kind = HostPlayer['kind'];

/** An account of the hosts that stand here. */
interface Account {
  openid: string;
  /** Proves that he has logged in. */
  token: string;
  name: string;
  /** Name of a portrait of the game. */
  photo: string;
  kind: Kind;
}

const kinds: readonly unknown[] = ['guest', 'facebook', 'google', 'instant'] satisfies Kind[];

/** The guest's account belongs to somebody else already. */
const ALREADY_BOUND = -307;
const MOST_FRIENDS = 50;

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

/** Stands for all hosts on a developer's machine: whoever names an account is its owner, and pays without money. */
export function standInHost({ store }: Servers): Host {
  return {
    whoIs(openid, token) {
      const account = store.get<Account>(openKey(openid));
      return account?.token === token ? account : undefined;
    },
    paidOrder(_openid, receipt) {
      const { id, productId }: Partial<PaidOrder> = JSON.parse(receipt);
      return isName(id) && isName(productId) ? { id, productId } : undefined;
    },
    // At Facebook everybody here knows everybody.
    friendsOf(openid) {
      if (store.get<Account>(openKey(openid))?.kind !== 'facebook') return [];
      const friends = store.keys(accountKey('facebook', ''), MOST_FRIENDS);
      return friends.flatMap((key) => store.get<string>(key) ?? []).filter((friend) => friend !== openid);
    },
  };
}

/** What the hosts' own servers do: accounts, and prices. */
export function serveStandInHost(servers: Servers): void {
  const { web, store, tables, clock, settings } = servers;
  const newcomers = new HomeAllowances(clock, settings.newPlayer.accounts);

  const create = (kind: Kind): Account => {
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
      const known = openid === undefined ? undefined : store.get<Account>(openKey(openid));
      if (known) return known;
      if (!newcomers.take(request.address)) return { result: -1 };
      const made = create(kind);
      store.put(key, made.openid);
      return made;
    });
  });

  // From now on the account of a social network leads to the player who was a guest.
  web.serve('POST', '/host/bind', ({ object: { openid, token, account } }) => {
    const guest = isName(openid) ? store.get<Account>(openKey(openid)) : undefined;
    if (!guest || guest.token !== token || !isName(account)) return { result: -1 };
    const key = accountKey('facebook', account);
    if (store.get(key) !== undefined) return { result: ALREADY_BOUND };
    store.put(key, guest.openid);
    store.put(openKey(guest.openid), { ...guest, kind: 'facebook' });
    return { result: 0, token: guest.token, name: guest.name, photo: guest.photo };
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
      .keys(openKey('web'), MOST_FRIENDS)
      .flatMap((key) => store.get<Account>(key) ?? [])
      .map(({ openid, name, photo }) => ({ id: openid, name, photo })),
  );
}

function isKind(text: unknown): text is Kind {
  return kinds.includes(text);
}

function isName(text: unknown): text is string {
  return typeof text === 'string' && text.length > 0 && text.length <= 128;
}
