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
import { textOf } from '@/text';
import type { GameServers } from '../gameServers';
import { find, touch, until, wait } from '../harness';
import { coinsOf, startOnline } from '../online/play';
import { tap } from './visit';

const windows = UIManager.getInstance();
let net: GameServers;

beforeAll(async () => {
  net = await startOnline();
  net.servers.settings.shop.adsPerDay = 0; // nothing is given for videos
  DataModelManager.getModel('GameInfoModel').userLoginType = LoginType.GuestLogin;
  MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
  await wait(2);
}, 60_000);

test('who buys while the line breaks pays once, and sees what he has bought when it is back', async () => {
  await tap('_BtnShop');
  const had = coinsOf(net);
  const [skin] = StoreCfgModel.getShopItems(ConstDefine.goodsType.Dice);
  const hall = net.sockets.findLast((socket) => socket.isOpen());
  if (hall) hall.isDeaf = true;
  await touch('ShopPanel/ShopGoodsItem/_BuyBtn');
  await wait(1);
  expect(coinsOf(net)).toBe(had - (skin?.price ?? 0));
  net.disconnect();
  await wait(1);
  const hint = find('Tips').getComponentInChildren(Label)?.text;
  expect(hint).toBe(textOf('Tips.Tips_Netword_Fail_TryReconnect'));
  expect(windows.GetWindow(windowID.WindowID_Alert)).toBeNull();

  net.isOnline = true;
  await until(() => windows.GetWindow(windowID.WindowID_ReceiveAward));
  const shown = find('ReceiveAwardPanel')
    .getComponentsInChildren(Label)
    .map(({ text }) => text);
  expect(shown.join()).toContain('Airdrop (1d)');
  expect([coinsOf(net), DataModelManager.getModel('PersonalInfoModel').Bean]).toEqual([
    had - (skin?.price ?? 0),
    had - (skin?.price ?? 0),
  ]);
});
