import { appendFileSync, mkdtempSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, it } from 'vitest';
import { rsaUtil } from '@/mirvo/util/QvCrypo';
import { Goods, type Offer } from '@/protocol/goods';
import { ACCOUNT_TYPE } from '@/protocol/heads';
import { CNotifyUpdatePlatFriendListMsgPara } from '@/protocol/lobby/friends';
import { countOf } from '../../server/accounts/items';
import { paths } from '../../server/http/urlConfig';
import type { WebAnswer } from '../../server/http/Web';
import { openServers } from '../../server/openServers';
import { ordersIn } from '../../server/orders';
import { Servers } from '../../server/Servers';
import { defaultSettings } from '../../server/settings';
import { signAs } from './signAs';
import { privateKey, TestPlayer, testServers } from './TestPlayer';

const secret = 'of the application';
const product = 'gems_01';
const ADDRESS = '203.0.113.7';
const sign = (content: object, key = secret) => signAs(key, content);

async function ask(servers: Servers, url: string, body: object) {
  const begun = servers.web.begin({ method: 'POST', url, headers: {}, address: ADDRESS });
  const answer =
    begun && 'answer' in begun ? begun.answer(new TextEncoder().encode(JSON.stringify(body))) : begun;
  const { status, body: text } = (await answer) as WebAnswer;
  return status === 200 ? JSON.parse(text) : { status };
}

function logIn(servers: Servers, plattype: number, openid: string, token: string) {
  const rsa = new rsaUtil();
  rsa.setPublicKey(servers.loginKey.publicKey);
  const [a1, a2, a3] = [openid, token, '0123456789abcdef'].map((text) => rsa.encrypt(text));
  return ask(servers, paths.safeLogin, { a1, a2, a3, plattype, clienttype: 64 });
}

it('lets a player of the Instant Games host in by its fresh signature, and by nothing else', async () => {
  const { servers, clock, errors, lines } = testServers({ standForHosts: false, instantGames: { secret } });
  const now = Math.floor(clock.now() / 1000);
  const ann = { player_id: 'ann', issued_at: now, request_payload: 'facebook' };
  const good = sign(ann);
  const enter = (token: string, openid = 'ann', plattype: number = ACCOUNT_TYPE.facebook) =>
    logIn(servers, plattype, openid, token);
  const first = await enter(good);
  expect(first).toMatchObject({ result: 0, isnewuser: 1 });
  expect(await enter(good)).toMatchObject({ result: 0, myuin: first.myuin });

  const [signature, content] = good.split('.');
  for (const [why, token, openid, plattype] of [
    ['another player', good, 'ben'],
    ['another secret', sign(ann, 'guessed')],
    ['no secret', sign(ann, '')],
    ['another content', `${signature}.${sign({ ...ann, issued_at: now + 1 }).split('.')[1]}`],
    ['no signature', `.${content}`],
    ['no token', 'ann'],
    ['a signature of long ago', sign({ ...ann, issued_at: now - 100_000 })],
    ['a payment in place of a login', sign({ payment_id: 'ann', product_id: product })],
    ['another host', good, 'ann', ACCOUNT_TYPE.ovra],
    ['no host', good, 'ann', ACCOUNT_TYPE.zuli],
  ] as const) {
    expect(await enter(token, openid, plattype), why).toEqual({ result: 4 });
  }
  servers.settings.instantGames = { secret: '' };
  lines.length = 0;
  expect(await enter(sign(ann, ''))).toEqual({ result: 4 });
  expect([lines, errors]).toEqual([[expect.stringContaining('the secret in settings.json')], []]);
});

it('delivers what the Instant Games host has signed as paid, once, and notes each order', async () => {
  const { servers, clock, lines } = testServers({ standForHosts: false, instantGames: { secret } });
  const token = sign({ player_id: 'ann', issued_at: clock.now() / 1000 });
  const { myuin } = await logIn(servers, ACCOUNT_TYPE.facebook, 'ann', token);
  const had = JSON.stringify(servers.accounts.get(myuin)?.items);
  const pay = (receipt: string, openid = 'ann') =>
    ask(servers, '/host/pay', { plattype: ACCOUNT_TYPE.facebook, openid, token, receipt });
  const paid = { payment_id: '1', product_id: product };
  expect([await pay(sign(paid, 'guessed')), await pay(sign(paid), 'ben')]).toEqual([
    { result: -1 },
    { result: -1 },
  ]);
  expect(JSON.stringify(servers.accounts.get(myuin)?.items)).toBe(had);
  expect(await pay(sign(paid))).toEqual({ result: 0 });
  const has = JSON.stringify(servers.accounts.get(myuin)?.items);
  expect(has).not.toBe(had);
  expect(await pay(sign(paid))).toEqual({ result: 0 });
  expect(JSON.stringify(servers.accounts.get(myuin)?.items)).toBe(has);
  expect(lines).toEqual([
    `player ${myuin} gets nothing: his host confirms no payment`,
    `player ${myuin} gets "${product}" for order 1`,
    `player ${myuin} asks for order 1, which was delivered before`,
  ]);
  // Whoever asks without end leaves room for the lines about what others behind his address have paid for.
  servers.visits.of(ADDRESS, () => {
    for (let i = 0; i < 10_000; i++) servers.log('info', 'x'.repeat(50));
  });
  lines.length = 0;
  for (const receipt of [sign(paid, 'guessed'), sign(paid), sign({ ...paid, payment_id: '2' })])
    await pay(receipt);
  expect(lines).toEqual([`player ${myuin} gets "${product}" for order 2`]);
});

it('delivers anew what was paid for after the backup that it has gone back to, but not to who was forgotten', async () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-orders-'));
  const errors: string[] = [];
  const open = () =>
    openServers(folder, (level, line) => level === 'error' && errors.push(line), {
      ...defaultSettings,
      instantGames: { secret },
    });
  const gemsOf = ({ accounts }: Servers, openid: string) => {
    const account = accounts.find(ACCOUNT_TYPE.facebook, openid);
    return account && countOf(accounts.copyOf(account.uin), Goods.gems);
  };
  const first = open();
  for (const openid of ['ann', 'ben']) {
    const token = sign({ player_id: openid, issued_at: Date.now() / 1000 });
    const { myuin } = await logIn(first.servers, ACCOUNT_TYPE.facebook, openid, token);
    const receipt = sign({ payment_id: `by ${openid}`, product_id: product });
    const order = { plattype: ACCOUNT_TYPE.facebook, openid, token, receipt };
    expect(await ask(first.servers, '/host/pay', order)).toEqual({ result: 0 });
    if (openid === 'ben') first.servers.accounts.remove(myuin);
  }
  const had = gemsOf(first.servers, 'ann');
  await first.close();
  rmSync(path.join(folder, 'players'), { recursive: true });
  const orders = path.join(folder, 'orders.txt');
  appendFileSync(orders, '\nnull\n{"time":');
  const { size } = statSync(orders);
  // The second time nothing is missing.
  for (let start = 0; start < 2; start++) {
    const { servers, close } = open();
    expect([gemsOf(servers, 'ann'), gemsOf(servers, 'ben')]).toEqual([had, undefined]);
    await close();
  }
  const damaged = ['null', '{\\"time\\":'].map((line) => expect.stringContaining(`damaged line: "${line}"`));
  expect([errors, statSync(orders).size]).toEqual([[...damaged, ...damaged], size]);
  rmSync(folder, { recursive: true });
});

it('forgets the orders of a player, and of nobody who is called alike', () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-orders-'));
  const orders = ordersIn(path.join(folder, 'orders.txt'), () => {});
  const ann = { accountType: ACCOUNT_TYPE.facebook, openId: 'ann' };
  const buyers = [ann, { ...ann, openId: 'anna' }, { ...ann, accountType: ACCOUNT_TYPE.ovra }, ann];
  for (const [index, buyer] of buyers.entries())
    orders.note({ time: '', uin: 1, ...buyer, id: `${index}`, productId: product });
  orders.forget(ann);
  expect(orders.all().map(({ id }) => id)).toEqual(['1', '2']);
  rmSync(folder, { recursive: true });
});

it('delivers what was taken out of the shop while somebody paid, once the operator has put it back as he is told', async () => {
  const { servers, clock, errors } = testServers({ standForHosts: false, instantGames: { secret } });
  const token = sign({ player_id: 'ann', issued_at: clock.now() / 1000 });
  await logIn(servers, ACCOUNT_TYPE.facebook, 'ann', token);
  const receipt = sign({ payment_id: '1', product_id: product });
  const pay = () =>
    ask(servers, '/host/pay', { plattype: ACCOUNT_TYPE.facebook, openid: 'ann', token, receipt });
  const shop = servers.tables.read<{ shopItem: { productID: string }[] }>('ShopCfg');
  servers.tables.change('ShopCfg', {
    shopItem: shop.shopItem.filter(({ productID }) => productID !== product),
  });
  expect([await pay(), errors]).toEqual([{ result: -1 }, [expect.stringContaining('With its row back')]]);
  servers.tables.change('ShopCfg', shop);
  expect(await pay()).toEqual({ result: 0 });
});

it.each([
  ['with what follows on it', 60_000, [5, 800]],
  ['and nothing else long after the week', 2 * 3_600_000, [0, 0]],
])('delivers the step of a chain that has ended while somebody paid, %s', async (_, late, expected) => {
  const { servers, clock } = testServers({ standForHosts: false, instantGames: { secret } });
  const monday = Date.UTC(2027, 0, 17, 18, 30);
  clock.advance(monday - 60_000 - clock.now());
  const token = sign({ player_id: 'ann', issued_at: clock.now() / 1000 });
  const { myuin } = await logIn(servers, ACCOUNT_TYPE.facebook, 'ann', token);
  servers.accounts.change([myuin], (account) =>
    Object.assign(account, { giftStart: servers.calendar.week, giftSteps: 1 }),
  );
  const owned = () => {
    const account = servers.accounts.copyOf(myuin);
    return [countOf(account, Goods.itemCards), account.coins] as const;
  };
  const [cards, coins] = owned();
  clock.advance(60_000 + late);
  const receipt = sign({ payment_id: '1', product_id: product });
  await ask(servers, '/host/pay', { plattype: ACCOUNT_TYPE.facebook, openid: 'ann', token, receipt });
  expect([owned()[0] - cards, owned()[1] - coins]).toEqual(expected);
});

it('adds what an offer has promised to who began to pay in its last minute', async () => {
  const { servers, clock } = testServers();
  const { uin } = new TestPlayer(servers, 'ann');
  const shop = servers.tables.read<{ shopItem: (Offer & { productID: string })[] }>('ShopCfg');
  const [offer] = shop.shopItem.filter(({ productID }) => productID === 'coins_09');
  if (offer?.extraTime) offer.extraTime.end.time_stamp = clock.now() / 1000 + 60;
  servers.tables.change('ShopCfg', shop);
  const bought = [2, 100].map((minutes) => {
    clock.advance(minutes * 60_000);
    const before = servers.accounts.get(uin)?.coins ?? 0;
    servers.accounts.change([uin], (account) => servers.catalogue.paid('coins_09')?.(account));
    return (servers.accounts.get(uin)?.coins ?? 0) - before;
  });
  expect(bought).toEqual([550_000, 500_000]);
});

it("asks the operator's own host for the application's players, and waits for its answers", async () => {
  const { servers: others, clock, errors } = testServers();
  const players: Record<string, 'guest' | 'facebook'> = { ann: 'guest', ben: 'facebook' };
  const servers = new Servers({
    ...others,
    store: others.store,
    privateKey,
    clock,
    settings: { ...defaultSettings, http: { ...defaultSettings.http, patience: 50 } },
    appHost: {
      async whoIs(openid, token) {
        if (token === 'broken') throw new Error('the account service is away');
        if (token === 'lost') await new Promise(() => {});
        const kind = players[openid];
        return kind && token === `of ${openid}` ? { kind, name: openid } : undefined;
      },
      paidOrder: async (openid, receipt) =>
        receipt === `by ${openid}` ? { id: '1', productId: product } : undefined,
      friendsOf: async (openid) => (openid === 'ben' ? ['ann'] : ['ben']),
    },
  });
  const enter = (openid: string, token = `of ${openid}`) => logIn(servers, ACCOUNT_TYPE.ovra, openid, token);
  const { myuin } = await enter('ann');
  expect(servers.accounts.get(myuin)).toMatchObject({ hostName: 'ann', isGuest: true });
  expect([await enter('ann', 'of ben'), await enter('eve')]).toEqual([{ result: 4 }, { result: 4 }]);
  expect(await enter('ann', 'broken')).toEqual({ status: 500 });
  expect(await enter('ann', 'lost')).toEqual({ status: 500 });
  const told = ['the account service is away', 'there was no answer'];
  expect(errors.splice(0)).toEqual(told.map((text) => expect.stringContaining(text)));

  // She is bound to an account.
  players.ann = 'facebook';
  const who = { plattype: ACCOUNT_TYPE.ovra, openid: 'ann', token: 'of ann' };
  expect(await ask(servers, '/host/player', { ...who, token: 'guessed' })).toEqual({ result: -1 });
  expect(await ask(servers, '/host/player', who)).toEqual({ result: 0 });
  expect(servers.accounts.get(myuin)).toMatchObject({ isGuest: false, once: { facebook: true } });
  expect(await ask(servers, '/host/pay', { ...who, receipt: 'by ben' })).toEqual({ result: -1 });
  expect(await ask(servers, '/host/pay', { ...who, receipt: 'by ann' })).toEqual({ result: 0 });

  // Their friends come from there, too.
  await enter('ben');
  for (const name of ['ann', 'ben']) {
    const notice = new CNotifyUpdatePlatFriendListMsgPara();
    new TestPlayer(servers, name).connect('/hall').send(CNotifyUpdatePlatFriendListMsgPara.MsgID, notice);
  }
  const friends = () => servers.accounts.get(myuin)?.platformFriends;
  await expect.poll(friends).toEqual([servers.accounts.uinOf(ACCOUNT_TYPE.ovra, 'ben')]);
});
