import { beforeAll, expect, test } from 'vitest';
import { ConstDefine } from '@/core/const/ConstDefine';
import { LoginType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { Label } from '@/engine';
import { isLuckyBox } from '@/lobby/backpack/ownedItems';
import { dividedPrice } from '@/lobby/shop/dividedPrice';
import { StoreCfgModel } from '@/lobby/shop/StoreCfgModel';
import '@/models';
import { DICE_DEFAULT_SKIN_ID } from '@/core/session/PersonalInfoModel';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { Goods, labelType } from '@/protocol/goods';
import type { Account } from '../../server/accounts/Account';
import { addItem, countOf } from '../../server/accounts/items';
import type { GameServers } from '../gameServers';
import { find, textAt, time, touch, until, wait } from '../harness';
import { coinsOf, startOnline } from '../online/play';
import { tap } from './visit';

const { Dice, Coins, ThemeEmoji } = ConstDefine.goodsType;
const AIRDROP = 452022001;
const BOMB = 452024200;

const period = (begin: number, end: number) => ({ begin: { time_stamp: begin }, end: { time_stamp: end } });

const windows = UIManager.getInstance();
const backpack = DataModelManager.getModel('BackpackDataModel');
let net: GameServers;

beforeAll(async () => {
  net = await startOnline();
  // Nothing is given for videos.
  net.servers.settings.shop.adsPerDay = 0;
  DataModelManager.getModel('GameInfoModel').userLoginType = LoginType.GuestLogin;
  MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
  await wait(2);
}, 60_000);

test('a skin is bought for coins, put on at once and found in the backpack', async () => {
  await tap('_BtnShop');
  const had = coinsOf(net);
  const [airdrop] = StoreCfgModel.getShopItems(Dice);
  expect([airdrop?.row.minuteKey, airdrop?.price]).toEqual([String(AIRDROP), 1500]);
  await touch('ShopPanel/ShopGoodsItem/_BuyBtn');
  await until(() => windows.GetWindow(windowID.WindowID_ReceiveAward));
  expect(coinsOf(net)).toBe(had - 1500);
  await until(() => backpack.diceSkinId === AIRDROP);
  await wait(1);
  await touch('ReceiveAwardPanel/_BtnGreat');
  await tap('ShopPanel/_BackpackBtn');
  const first = find('BackpackPanel/BackpackItem');
  expect([
    first.findDeep('_Name')?.getComponent(Label)?.text,
    first.findDeep('_Using')?.active,
    windows.GetWindow(windowID.WindowID_BackpackPanel) !== null,
  ]).toEqual(['Airdrop', true, true]);
});

test('things are looked at one after the other, and put on', async () => {
  // The skin that everybody has comes last.
  await tap(find('BackpackPanel/BackpackItem/_Ground'));
  expect(['_GoodsName', '_GoodsCount'].map((name) => textAt(`MinutePanel/${name}`))).toEqual([
    'Airdrop',
    expect.stringMatching(/^Duration: (23h|1d)/),
  ]);
  expect([find('_LeftBtn').active, find('MinutePanel/_UseBtn').active]).toEqual([false, false]);

  // A die rolls in its skin, and lies there again.
  const picture = find('MinutePanel/_Goods');
  const stage = find('MinutePanel/_SkinStage/_Die');
  await touch('MinutePanel/_PlayBtn');
  expect([picture.active, stage.active]).toEqual([false, true]);
  await wait(2);
  expect([picture.active, stage.active]).toEqual([true, false]);
  await tap('MinutePanel/_RightBtn');
  await tap('MinutePanel/_UseBtn');
  expect([backpack.diceSkinId, windows.GetWindow(windowID.WindowID_MinutePanel)]).toEqual([
    DICE_DEFAULT_SKIN_ID,
    null,
  ]);
  const cells = find('BackpackPanel/_ItemGrid').children.filter(({ active }) => active);
  expect(cells.map((cell) => cell.findDeep('_Using')?.active)).toEqual([false, true]);
  await tap('BackpackPanel/btn_Close');

  // A pack of emoji is bought after a look at it.
  await tap('ShopPanel/_EmojiBtn');
  await touch('ShopPanel/ShopGoodsItem/_BuyBtn');
  await until(() => windows.GetWindow(windowID.WindowID_MinutePanel));
  await wait(0.6);
  const previews = find('MinutePanel/_EmojiList').findDeep('Content')?.children.length ?? 0;
  expect([find('MinutePanel/_Goods').active, previews > 4]).toEqual([false, true]);
  await tap('MinutePanel/btn_Close');
});

test('gifts are counted, and lead to the chat, which may still be off', async () => {
  const { accounts, catalogue, hall } = net.servers;
  const uin = MirvoFacade.getCore().playerInfo.uin;
  accounts.change([uin], (account) => catalogue.give(account, BOMB, 3));
  hall.tellItems(uin);
  DataModelManager.getModel('SessionModel').isOpenChat = false;
  await tap('ShopPanel/_BackpackBtn');
  await tap('BackpackPanel/_GiftBtn');
  expect(find('BackpackPanel/_NumLab').getComponent(Label)?.text).toBe('3');
  await touch('BackpackPanel/BackpackItem/_GoBtn');
  await until(() => windows.GetWindow(windowID.WindowID_Alert));
  await touch('Alert/_ConfirmBtn');
  await until(() => windows.GetWindow(windowID.WindowID_MainChatPanel));
  windows.HideWindow(windowID.WindowID_MainChatPanel);
  windows.openShop(ThemeEmoji);
  await until(() => windows.GetWindow(windowID.WindowID_ShopPanel));
});

test('a sale that begins while the shop is open asks what it shows', async () => {
  const uin = Number(DataModelManager.getModel('GameInfoModel').userUin);
  const gems = () => countOf(net.servers.accounts.get(uin) as Account, Goods.gems);
  net.servers.accounts.change([uin], (account) => addItem(account, Goods.gems, 1000 - gems()));
  DataModelManager.getModel('PersonalInfoModel').Gem = 1000;

  const begin = Math.round(time.now() / 1000) + 3;
  const sale = { labelType: labelType.Sale, labelNum: 0.5, discountTime: period(begin, begin + 60) };
  const pack = 'themeEmoji_01';
  for (const row of [StoreCfgModel.getShopData(pack)?.row, net.servers.catalogue.find(pack)]) {
    Object.assign(row as object, sale);
  }
  const shown = () => find('ShopPanel/ShopGoodsItem/_CurNum').getComponentInChildren(Label)?.text;
  const set = DataModelManager.getModel('EmojiModel').getEmojiDataById(452024000);
  expect([shown(), set]).toEqual(['599', expect.objectContaining({ EmoPrice: 599 })]);
  await wait(5);
  expect([shown(), set]).toEqual(['300', expect.objectContaining({ EmoPrice: 300 })]);
  await tap('ShopPanel/ShopGoodsItem/_BuyBtn');
  await tap('MinutePanel/_BuyBtn');
  await until(() => windows.GetWindow(windowID.WindowID_ReceiveAward));
  expect(gems()).toBe(700);

  // On a slow line the next one is bought before the game knows what is left.
  await touch('ReceiveAwardPanel/_BtnGreat');
  net.servers.accounts.change([uin], (account) => addItem(account, Goods.gems, -gems()));
  const item = StoreCfgModel.getShopData(pack);
  if (item) StoreCfgModel.reqBuyItem(item, ConstDefine.ShopBuyType.Gem, () => {});
  await until(() => windows.GetWindow(windowID.WindowID_Alert));
  expect(
    find('Alert')
      .getComponentsInChildren(Label)
      .map(({ text }) => text),
  ).toContain('Not enough gem. Get more from the Shop?');
  await wait(0.5);
  expect(DataModelManager.getModel('PersonalInfoModel').Gem).toBe(0);
});

test.each([
  ['$3.99', '$4.99'],
  ['3,99\u00a0€', '4,99\u00a0€'],
  ['Rp 65.000', 'Rp 81.250'],
  ['₹ 1,299.00', '₹ 1,623.75'],
  ['1 299,00 ₽', '1 623,75 ₽'],
  ['¥900', '¥1,125'],
  ['free', ''],
])('before a sale of 20%% %s was %s', (price, before) => {
  expect(dividedPrice(price, 0.8)).toBe(before);
});

test('without a payment service nothing is for sale for money', () => {
  expect(StoreCfgModel.getShopItems(Coins)).toEqual([]);
});

test('what the servers give no more for a video is not offered again', async () => {
  const item = StoreCfgModel.getShopData('dice_30');
  Object.assign(item ?? {}, { adItems: { lookGapSecond: [0], lookedNum: 0, leftLookNum: 5 } });
  if (item) StoreCfgModel.reqBuyItem(item, ConstDefine.ShopBuyType.AD, () => {});
  await wait(0.5);
  expect(item?.videosLeft).toBe(0);
});

test('only what has a video of its own is given for videos', () => {
  const given = net.servers.catalogue.forAds.map(({ productID }) => productID);
  expect(given).toEqual(['buble_25', 'dice_30', 'coins_07', 'itemcard_01']);
});

test('a lucky box lies in the backpack once, also when that was asked for twice', async () => {
  const uin = Number(DataModelManager.getModel('GameInfoModel').userUin);
  net.servers.accounts.change([uin], (account) => {
    account.chest = { id: 1, start: Math.round(time.now() / 1000) };
  });
  backpack.getBackpackData();
  backpack.getBackpackData();
  await wait(1);
  expect(backpack.getDesignateList(ConstDefine.goodsType.Prop)?.filter(isLuckyBox)).toHaveLength(1);
});

test('who plays next on the device finds nothing of the last player', () => {
  DataModelManager.getModel('SessionModel').clearUserInfo();
  expect([backpack.getAll(), backpack.getDesignateList(Dice), backpack.diceSkinId]).toEqual([
    [],
    [],
    DICE_DEFAULT_SKIN_ID,
  ]);
});
