import { beforeAll, expect, test, vi } from 'vitest';
import { ConstDefine } from '@/core/const/ConstDefine';
import { GameTypes, LoginType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { DICE_DEFAULT_SKIN_ID } from '@/core/session/PersonalInfoModel';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { world } from '@/engine';
import { StoreCfgModel } from '@/lobby/shop/StoreCfgModel';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { Goods } from '@/protocol/goods';
import '@/models';
import { addItem, countOf } from '../../server/accounts/items';
import { secondsOf } from '../../server/times';
import type { GameServers } from '../gameServers';
import { textAt, touch, until, wait } from '../harness';
import { openMatch } from '../match/play';
import { coinsOf, startOnline } from '../online/play';
import { tap } from './visit';

// What operators change while somebody plays.

const windows = UIManager.getInstance();
const session = DataModelManager.getModel('GameInfoModel');
const { WindowID_Alert: ALERT, WindowID_AnnouncementPanel: NOTICE } = windowID;
const AIRDROP = 452022001;
const isInLobby = () => world.sceneName === SceneManager.getSelectScene() && !world.changing;

let net: GameServers;
const uin = () => MirvoFacade.getCore().playerInfo.uin;

/** Changes every row of a table of the servers. `isTold` says so to who is there. */
function change<Row>(name: string, list: (table: never) => Row[], work: (row: Row) => void, isTold = false) {
  const table = net.servers.tables.read<never>(name);
  for (const row of list(table)) work(row);
  net.servers.tables.change(name, table);
  if (isTold) net.servers.hall.tellNews();
}
const changeStakes = (times: number, isTold?: boolean) =>
  change<{ minbean: number }>(
    'RoomCfg_1.6.7',
    (table) => table,
    (row) => {
      row.minbean *= times;
    },
    isTold,
  );
const changePrices = (changed: (price: number) => number, isTold?: boolean) =>
  change<{ price: number }>(
    'ShopCfg',
    ({ shopItem }: { shopItem: { price: number }[] }) => shopItem,
    (row) => {
      row.price = changed(row.price);
    },
    isTold,
  );
const changeGifts = (times: number, isTold?: boolean) =>
  change<{ price?: number }>(
    'GoodsCfg',
    (groups: { itemStyle: { style: { price?: number }[] } }[]) =>
      groups.flatMap(({ itemStyle }) => itemStyle.style),
    (row) => {
      if (row.price) row.price *= times;
    },
    isTold,
  );

beforeAll(async () => {
  net = await startOnline();
  session.userLoginType = LoginType.GuestLogin;
  net.servers.settings.shop.adsPerDay = 0; // nothing is given for videos
  net.servers.accounts.change([uin()], (account) => {
    account.coins = 60_000;
  });
  MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
  await wait(2);
}, 60_000);

test('nobody plays for a stake that he has not seen', async () => {
  await tap('InentClasslc/_BtnBg');
  expect(textAt('OnlineSelectPanel/_EntryGold')).toBe('10,000');
  changeStakes(2);
  await touch('OnlineSelectPanel/_BtnStart');
  await until(() => windows.GetWindow(ALERT));
  expect(textAt('Alert/_MessageLab')).toContain('20,000');
  await tap('Alert/_SingleBtn');
  await until(isInLobby);
  await until(() => textAt('OnlineSelectPanel/_EntryGold') === '20,000');
  expect(coinsOf(net)).toBe(60_000);

  // Who is told before he starts sees it change.
  changeStakes(0.5, true);
  await until(() => textAt('OnlineSelectPanel/_EntryGold') === '10,000');
  await tap('OnlineSelectPanel/_BtnReturn');
});

test('nobody buys for a price that he has not seen', async () => {
  await tap('_BtnShop');
  const price = () => textAt('ShopPanel/ShopGoodsItem/_CurNum');
  expect(price()).toBe('1,500');
  changePrices((before) => 6 * before);
  await touch('ShopPanel/ShopGoodsItem/_BuyBtn');
  await until(() => windows.GetWindow(ALERT));
  expect(textAt('Alert/_MessageLab')).toContain('9,000');
  await tap('Alert/_SingleBtn');
  await until(() => price() === '9,000');

  // Nor for one when he has seen that it is free.
  changePrices(() => 0, true);
  await until(() => price() === '0');
  changePrices(() => 700);
  await touch('ShopPanel/ShopGoodsItem/_BuyBtn');
  await until(() => windows.GetWindow(ALERT));
  expect(textAt('Alert/_MessageLab')).toContain('700');
  await tap('Alert/_SingleBtn');
  expect(coinsOf(net)).toBe(60_000);
});

test('what is given for a video since today is free in an open game, too', async () => {
  const { AD, Coins } = ConstDefine.ShopBuyType;
  const wayToPay = () => StoreCfgModel.getShopData('dice_31')?.getBuyType();
  expect(wayToPay()).toBe(Coins);
  net.servers.settings.shop.adsPerDay = 5;
  change<{ productID: string }>(
    'ShopCfg',
    ({ shopItem }: { shopItem: { productID: string }[] }) => shopItem,
    (row) => row.productID === 'dice_31' && Object.assign(row, { buyType: [AD, Coins], adId: 'store' }),
    true,
  );
  await until(() => wayToPay() === AD);
});

test('a skin comes off when its time is over', async () => {
  const { accounts, hall, clock } = net.servers;
  const now = secondsOf(clock);
  accounts.change([uin()], (account) => {
    account.items.push({ seq: ++account.itemSeq, id: AIRDROP, count: 1, start: now, end: now + 300 });
  });
  hall.tellItems(uin());
  await wait(1);
  MessageCenter.sendMessage(MessageIDS.MsgID_UseSkin, [AIRDROP, false]);
  const backpack = DataModelManager.getModel('BackpackDataModel');
  expect(backpack.diceSkinId).toBe(AIRDROP);
  await wait(400, 1);
  expect(backpack.diceSkinId).toBe(DICE_DEFAULT_SKIN_ID);
});

test('a gift of the chat costs what its picker shows', async () => {
  windows.HideWindow(windowID.WindowID_ShopPanel);
  net.servers.accounts.change([uin()], (account) => {
    account.experience = 100_000;
    addItem(account, Goods.gems, 10_000);
  });
  const gems = () => countOf(net.servers.accounts.copyOf(uin()), Goods.gems);
  const begun = gems();
  Object.assign(DataModelManager.getModel('PersonalInfoModel'), { Score: 100_000, Gem: begun });
  windows.ShowWindow(windowID.WindowID_MainChatPanel, [2, 0]);
  await until(() => windows.GetWindow(windowID.WindowID_MainChatPanel));
  await wait(1);
  const shown = () => Number(textAt('_ChatGiftPanel/_Price'));
  await tap('MainChatPanel/_GiftBtn');
  const price = shown();
  changeGifts(2);
  await touch('_SendGift');
  await until(() => windows.GetWindow(ALERT));
  expect([textAt('Alert/_MessageLab'), gems()]).toEqual([expect.stringContaining(`${2 * price}`), begun]);
  await tap('Alert/_SingleBtn');

  await tap('MainChatPanel/_GiftBtn');
  await until(() => shown() === 2 * price, 60);
  // The picker is open meanwhile.
  changeGifts(2, true);
  await until(() => shown() === 4 * price, 60);
  await tap('_SendGift');
  expect(gems()).toBe(begun - 4 * price);
  windows.HideWindow(windowID.WindowID_MainChatPanel);
});

test('who is in a game that is closed reads why, and nothing leads on', async () => {
  const { entrance } = net.servers.settings;
  entrance.notice = { title: 'Closed', text: 'We are back at noon.', button: 'OK' };
  net.servers.hall.tellNews();
  await until(() => windows.GetWindow(NOTICE));
  expect(textAt('AnnouncementPanel/_Text')).toBe('We are back at noon.');
  // The shop is still open.
  const quit = vi.spyOn(host, 'quit').mockReturnValue();
  await tap('AnnouncementPanel/_Confirm');
  windows.GetWindow(NOTICE)?.onBackKey();
  expect(quit).toHaveBeenCalledTimes(2);

  entrance.notice.text = '';
  net.servers.hall.tellNews();
  await until(() => !windows.GetWindow(NOTICE));
});

test('who has played while the game was closed, and open again, goes on after his match', async () => {
  const { hall, settings } = net.servers;
  await openMatch({ gameType: GameTypes.GT_Computer, playerNum: 2 });
  for (const text of ['We are back at noon.', '']) {
    settings.entrance.notice.text = text;
    hall.tellNews();
    await wait(60);
  }
  SceneManager.returnSelectScene();
  await until(isInLobby);
  await wait(5);
  expect(windows.GetWindow(NOTICE)).toBeNull();
});
