import { beforeAll, expect, test } from 'vitest';
import { ConstDefine } from '@/core/const/ConstDefine';
import { LoginType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { Label } from '@/engine';
import { StoreCfgModel } from '@/lobby/shop/StoreCfgModel';
import '@/models';
import type { GameServers } from '../gameServers';
import { find, touch, until, wait } from '../harness';
import { coinsOf, startOnline } from '../online/play';
import { tap } from './visit';

const { Dice, Coins } = ConstDefine.goodsType;
const AIRDROP = 452022001;

const windows = UIManager.getInstance();
const backpack = DataModelManager.getModel('BackpackDataModel');
let net: GameServers;

beforeAll(async () => {
  net = await startOnline();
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

test('without a payment service nothing is for sale for money', () => {
  expect(StoreCfgModel.getShopItems(Coins)).toEqual([]);
});
