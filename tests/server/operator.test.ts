import { randomBytes } from 'node:crypto';
import { cpSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, expect, it } from 'vitest';
import { GameSvrErrorCode } from '@/protocol/GameSvrErrorCode';
import { CRequestReadyBZQPara, CResponseReadyBZQPara } from '@/protocol/gamesvr';
import { Goods } from '@/protocol/goods';
import { msgid } from '@/protocol/msgid';
import { CNotifyLogin } from '@/protocol/platform/appStatus';
import { CNotifyClientExeCommond } from '@/protocol/platform/clientCommand';
import { CNotifyMsgNum } from '@/protocol/platform/postSvr';
import { configTables } from '@/protocol/tables';
import { addCoins, addItem } from '../../server/accounts/items';
import { ConfigTables } from '../../server/config/ConfigTables';
import { cellsOf, numberKinds } from '../../server/config/numbers';
import { Rooms } from '../../server/game/rooms';
import { noteHostPlayer } from '../../server/http/hosts';
import { mailsBeside } from '../../server/mails';
import { followOperator } from '../../server/operator';
import { memoryStore } from '../../server/store/memoryStore';
import { secondsOf } from '../../server/times';
import { TablePlayer } from './TablePlayer';
import { TestPlayer, testServers } from './TestPlayer';

const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-operator-'));
afterAll(() => rmSync(folder, { recursive: true }));

it('takes new prices while it runs; a table that would take or give wrong amounts is refused', () => {
  const { tables, catalogue, game } = testServers().servers;
  const { shopItem } = tables.read<{ shopItem: [{ productID: string; price: number }] }>('ShopCfg');
  const rooms = tables.read<[Record<string, number>, { id: number }]>('RoomCfg_1.6.7');
  const [common] = tables.read<[object]>('TarvoCommonCfg');
  const gifts = tables.read<object[]>('CharmGift');
  const [item] = shopItem;
  const [room, other] = rooms;
  const bubble = () => catalogue.find(item.productID)?.price;
  const stake = () => game.roomOf(Number(room.id))?.stake;
  const before = { digest: tables.serve(1011)?.digest, other: game.roomOf(other.id) };
  expect([bubble(), stake()]).toEqual([800, 500]);
  item.price = 900;
  room.minbean = 700;
  tables.change('ShopCfg', { shopItem });
  tables.change('RoomCfg_1.6.7', rooms);
  expect([bubble(), stake()]).toEqual([900, 700]);
  expect(tables.serve(1011)?.digest).not.toEqual(before.digest);
  // Players who wait for each other in a room that has not changed still meet.
  expect(game.roomOf(other.id)).toBe(before.other);

  for (const [name, damaged, reason] of [
    ['ShopCfg', { shopItem: [{ ...item, price: 'cheap' }] }, 'no whole number'],
    [
      'ShopCfg',
      { shopItem: [...shopItem, { ...item, buyType: undefined }] },
      '/shopItem/74 has no "buyType"',
    ],
    // A sale and a gift that would pay who takes them.
    ['ShopCfg', { shopItem: [{ ...item, labelNum: -0.5 }] }, 'below 0'],
    ['CharmGift', gifts.map((gift) => ({ ...gift, giftCount: -10 })), 'no whole number'],
    ['ShopCfg', {}, 'form'],
    ['RoomCfg_1.6.7', [{ ...room, minbean: undefined }], 'form'],
    ['RoomCfg_1.6.7', [...rooms, { ...room, firstWin: undefined }], '/34 has no "firstWin"'],
    ['GoodsCfg', [{}], 'form'],
    ['TarvoCommonCfg', [{ ...common, diBao: undefined }], '/0/diBao is missing'],
    // Announcements of years.
    ['AnnouncementCfg', { announcement_info: {}, texts: randomBytes(70_000).toString('hex') }, 'too long'],
  ] as const) {
    // As it comes out of a file.
    expect(() => tables.change(name, JSON.parse(JSON.stringify(damaged))), name).toThrow(reason);
  }
  expect([bubble(), stake()]).toEqual([900, 700]);
});

it('follows the files of the tables, names one that is damaged, and starts with the last good one', () => {
  const shipped = path.join(folder, 'tables');
  cpSync('assets/config', shipped, { recursive: true });
  const lines: string[] = [];
  const store = memoryStore();
  const open = () => new ConfigTables((_, line) => lines.push(line), store, [shipped]);
  const tables = open();
  const file = path.join(shipped, 'AdCfg.json');
  const write = (text: string) => {
    writeFileSync(file, text);
    return tables.renew();
  };
  expect(tables.renew()).toBe(false);
  expect(write('[{ "own": 1 }]')).toBe(true);
  expect(write('[{ "own": 2')).toBe(false);
  expect(lines.at(-1)).toContain(file);
  expect(tables.read('AdCfg')).toEqual([{ own: 1 }]);

  const expectLastGood = () => {
    expect(open().read('AdCfg')).toEqual([{ own: 1 }]);
    expect(lines.pop()).toContain('the last good table AdCfg is used');
  };
  expectLastGood();
  rmSync(file);
  expectLastGood();
  // It reads well, but who needs it can make nothing of it.
  writeFileSync(file, '[{ "own": -1 }]');
  const own = open().view((read) => {
    const [{ own }] = read<[{ own: number }]>('AdCfg');
    if (own < 0) throw new Error('too little');
    return own;
  });
  expect(own()).toBe(1);
  expect(lines.pop()).toContain('the last good table AdCfg is used: too little');
});

it('knows each room by the same id when a new table has come while it was closed', () => {
  const config = path.join(folder, 'rooms');
  cpSync('assets/config', config, { recursive: true });
  const store = memoryStore();
  const open = () => new Rooms(new ConfigTables(() => {}, store, [config]), store);
  const file = path.join(config, 'RoomCfg_1.6.7.json');
  const rows = JSON.parse(readFileSync(file, 'utf8'));
  const before = open().all();
  writeFileSync(file, JSON.stringify([{ ...rows[0], id: 99_452 }, ...rows]));
  const [added, ...others] = open().all();
  expect(others).toEqual(before);
  expect(before.map(({ id }) => id)).not.toContain(added?.id);
});

it('lets players in also when what it promises them for that is written as a number', () => {
  const { servers } = testServers();
  const { uin } = new TestPlayer(servers, 'ann');
  const [common] = servers.tables.read<[object]>('TarvoCommonCfg');
  servers.tables.change('TarvoCommonCfg', [{ ...common, NewLoginFbAward: { isOpen: 1, coins: 5000 } }]);
  noteHostPlayer(servers, uin, { kind: 'facebook' });
  expect(servers.mails.of(uin)[0]?.goods).toEqual([{ id: Goods.coins, num: 5000 }]);
});

/** The columns of a table that hold numbers alone. One text of digits may be any text. */
function numbersIn(name: string, content: unknown): string[] {
  const cells = cellsOf(content);
  return [...new Set(cells.map(({ column }) => column))].flatMap((column) => {
    const values = cells.filter((cell) => cell.column === column).map(({ value }) => value);
    if (values.every(numberKinds.number.isOne)) return `${name}${column} number`;
    return values.length > 1 && values.every(numberKinds.digits.isOne) ? `${name}${column} digits` : [];
  });
}

it('knows which columns of the released tables are numbers, and refuses anything else there', async () => {
  const { tables } = testServers().servers;
  const names = Object.values(configTables).map(({ cfg }) => cfg);
  const columns = names.flatMap((name) => (tables.has(name) ? numbersIn(name, tables.read(name)) : []));
  // `npx vitest run -u tests/server/operator.test.ts` writes it anew when a table has another column.
  await expect(`${columns.join('\n')}\n`).toMatchFileSnapshot('../../server/config/numbers.txt');

  const slips = path.join(folder, 'slips');
  cpSync('assets/config', slips, { recursive: true });
  const lines: string[] = [];
  const slipped = new ConfigTables((_, line) => lines.push(line), memoryStore(), [slips]);
  for (const [name, right, wrong, place] of [
    ['RoomCfg_1.6.7', /"minbean": ?(\d+)/, '"minbean": "$1"', '/0/minbean is "500"'],
    ['ShopCfg', /"num": ?(\d+)/, '"num": "$1"', '/shopItem/0/goods/0/num is "'],
    ['ShopCfg', /"price": ?(\d+)/, '"price": null', '/shopItem/0/price is null'],
    [
      'ShopCfg',
      /2038-01-01/,
      '2027-02-01',
      '/shopItem/0/putawayTime/end/time_stamp is 2145916800, but 2027-02-01 00:00:00 in UTC is 1801440000',
    ],
    ['PopGiftBagCfg', /"ItemCount": ?"(\d+)"/, '"ItemCount": "$1O"', '/Gift/0/Reward/0/ItemCount is "'],
  ] as const) {
    const file = path.join(slips, `${name}.json`);
    const text = readFileSync(file, 'utf8');
    writeFileSync(file, text.replace(right, wrong));
    expect(slipped.renew(), name).toBe(false);
    expect(lines.pop()).toContain(`${file} is damaged (${place}`);
    writeFileSync(file, text);
    slipped.renew();
  }
});

it('adds whole numbers only', () => {
  const { accounts } = testServers().servers;
  const { uin, coins } = accounts.create(8, 'ann');
  for (const amount of ['500', 0.5, Number.NaN] as number[]) {
    expect(() => accounts.change([uin], (ann) => addCoins(ann, amount))).toThrow('no whole number');
    expect(() => accounts.change([uin], (ann) => addItem(ann, Goods.gems, amount))).toThrow(
      'no whole number',
    );
  }
  expect(accounts.get(uin)?.coins).toBe(coins);
});

it('closes the game and bans players by a file, and tells those who are there', () => {
  const { servers, clock, errors } = testServers();
  const file = path.join(folder, 'settings.json');
  followOperator(servers, file);
  const [ann, ben] = ['ann', 'ben'].map((name) => new TestPlayer(servers, name).connect('/hall'));
  for (const player of [ann, ben]) player?.send(CNotifyLogin.MsgID, new CNotifyLogin());
  const write = (settings: object | string) => {
    writeFileSync(file, typeof settings === 'string' ? settings : JSON.stringify(settings));
    clock.advance(10_000);
  };
  const closed = { notice: { text: 'We are back at ten.' } };
  const tomorrow = secondsOf(clock) + 86_400;
  write({ entrance: closed, bans: { game: { [ben?.uin ?? 0]: tomorrow } } });
  expect(servers.settings.entrance).toMatchObject({
    canLogin: true,
    notice: { title: '', ...closed.notice },
  });
  expect(ann?.next(msgid.ID_S2C_NOTIFE_CLIENT_EXE_COMMOND)).toBeDefined();
  expect([ann?.closeCode, ben?.closeCode]).toEqual([undefined, expect.any(Number)]);

  for (const [text, reason] of [
    ['{ "entrance": ', 'JSON'],
    [{ entrance: { canLogin: 'no' } }, '"/entrance/canLogin" must be a boolean'],
    [{ bans: { game: { 7: '2027-02-01' } } }, '"/bans/game/7" must be a number'],
    [{ band: {} }, 'there is no setting "/band"'],
    [{ entrance: { closedTo: ['UK'] } }, 'there is no country "UK"'],
    [{ proxies: ['localhost'] }, '"localhost" is no address'],
    [{ versions: { oldest: 'v2' } }, '"v2" is no version'],
    [{ versions: { denied: [1.5] } }, '"/versions/denied" must hold texts'],
    [{ bans: { game: { 7: 1830297600000 } } }, '1830297600000 is no time in seconds'],
    [{ bans: { chat: { 7: 20280101 } } }, '"/bans/chat/7": 20280101 is no time in seconds'],
    [{ bans: { matches: { ann: 1830297600 } } }, '"ann" is no user id'],
  ] as const) {
    write(text);
    expect(errors.pop()).toContain(reason);
    expect(servers.settings.entrance.notice.text).toBe(closed.notice.text);
  }
  write({});
  expect(servers.settings.entrance.notice.text).toBe('');
  expect(errors).toEqual([]);
});

it('tells who is banned for ever a day that is still to come', () => {
  const { servers, clock } = testServers();
  const ann = new TestPlayer(servers, 'ann').connect('/hall');
  servers.settings.bans = { game: { [ann.uin]: 9_999_999_999 }, matches: {}, chat: {} };
  ann.send(CNotifyLogin.MsgID, new CNotifyLogin());
  const { Value } = ann.next(msgid.ID_S2C_NOTIFE_CLIENT_EXE_COMMOND).read(CNotifyClientExeCommond);
  expect(Value.ReLoginSpecInfo.PunishEndTimestamp.tvalue).toBeGreaterThan(secondsOf(clock));
});

it('tells a player who is there of the mail that the operator writes meanwhile, once', () => {
  const { servers, clock } = testServers();
  followOperator(servers, path.join(folder, 'none.json'));
  const ann = new TestPlayer(servers, 'ann').connect('/hall');
  ann.send(CNotifyLogin.MsgID, new CNotifyLogin());
  mailsBeside(servers).sendNews(ann.uin, 'A gift', 'We are sorry.', []);
  clock.advance(11_000);
  const told = ann.told.filter(({ id }) => id === msgid.ID_S2C_NOTIFE_MSGNUM);
  expect(told.map(({ read }) => read(CNotifyMsgNum).m_astMsg.tvalue.length)).toEqual([1]);
});

it('lets who is banned play his match to its end, and no other', () => {
  const { servers, clock, errors } = testServers();
  const file = path.join(folder, 'bans.json');
  followOperator(servers, file);
  const [ann, ben, cem] = ['ann', 'ben', 'cem'].map((name) => new TablePlayer(servers, name).enter(1452)) as [
    TablePlayer,
    TablePlayer,
    TablePlayer,
  ];
  for (const player of [ann, ben]) player.sitDown();
  clock.advance(4000);
  const until = secondsOf(clock) + 86_400;
  writeFileSync(
    file,
    JSON.stringify({ bans: { matches: { [ann.uin]: until }, game: { [cem.uin]: until } } }),
  );
  clock.advance(5000);
  expect([ann, ben, cem].map(({ closeCode }) => closeCode !== undefined)).toEqual([true, false, true]);
  ann.enter(1452).restore();
  while (!ann.result) {
    clock.advance(100);
    for (const player of [ann, ben]) player.step();
  }
  const banned = GameSvrErrorCode.ERR_LOGIN_PLAY_PUNISH;
  const again = ann.ask(15810, new CRequestReadyBZQPara(), CResponseReadyBZQPara);
  expect(again.ResultID.tvalue).toBe(banned);
  ann.sitDown().step();
  cem.enter(1452);
  expect([ann.faults, cem.faults]).toEqual([[`no seat: ${banned}`], [`login refused: ${banned}`]]);
  expect(errors).toEqual([]);
});
