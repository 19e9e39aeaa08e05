import { cpSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, expect, it } from 'vitest';
import { msgid } from '@/protocol/msgid';
import { CNotifyLogin } from '@/protocol/platform/appStatus';
import { ConfigTables } from '../../server/config/ConfigTables';
import { followOperator } from '../../server/operator';
import { secondsOf } from '../../server/times';
import { TestPlayer, testServers } from './TestPlayer';

const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-operator-'));
afterAll(() => rmSync(folder, { recursive: true }));

it('takes new prices while it runs; a table that would take or give wrong amounts is refused', () => {
  const { tables, catalogue, game } = testServers().servers;
  const { shopItem } = tables.read<{ shopItem: [{ productID: string; price: number }] }>('ShopCfg');
  const rooms = tables.read<[Record<string, number>, { id: number }]>('RoomCfg_1.6.7');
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

  for (const [name, damaged] of [
    ['ShopCfg', { shopItem: [{ ...item, price: 'cheap' }] }],
    ['ShopCfg', {}],
    ['RoomCfg_1.6.7', [{ ...room, minbean: undefined }]],
    ['GoodsCfg', [{}]],
  ] as const) {
    expect(() => tables.change(name, damaged), name).toThrow();
  }
  expect([bubble(), stake()]).toEqual([900, 700]);
});

it('follows the files of the tables, and names one that is damaged', () => {
  const shipped = path.join(folder, 'tables');
  cpSync('assets/config', shipped, { recursive: true });
  const lines: string[] = [];
  const tables = new ConfigTables((_, line) => lines.push(line), [shipped]);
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
  ] as const) {
    write(text);
    expect(errors.pop()).toContain(reason);
    expect(servers.settings.entrance.notice.text).toBe(closed.notice.text);
  }
  write({});
  expect(servers.settings.entrance.notice.text).toBe('');
  expect(errors).toEqual([]);
});
