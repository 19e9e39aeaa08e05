import { expect, test } from 'vitest';
import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { Goods } from '@/protocol/goods';
import type { Account } from '../../server/accounts/Account';
import { addItem, countOf } from '../../server/accounts/items';
import { touch, until, wait } from '../harness';
import { game } from '../match/play';
import { sitDown, startOnline } from './play';

const POWER_FOR_TWO = 28452;
const { ControlCastData } = ConstDefine.PropsType;

test('an item is bought for item cards; who has too few is offered more', async () => {
  const servers = await startOnline();
  servers.servers.accounts.change([Number(game.userUin)], (account) => addItem(account, Goods.itemCards, 50));
  await sitDown(servers, POWER_FOR_TWO, 1);
  const windows = UIManager.getInstance();
  const backpack = DataModelManager.getModel('BackpackDataModel');
  const owned = () => countOf(servers.servers.accounts.get(Number(game.userUin)) as Account, Goods.itemCards);
  backpack.getBackpackData();
  await until(() => backpack.cardNum > 0);
  const had = backpack.cardNum;
  const price = DataModelManager.getModel('GamePropsModel').getPropsInfo(ControlCastData)?.getPrice() ?? 0;
  const buy = async () => {
    windows.ShowWindow(windowID.WindowID_PropsUsedExplainPanel, [ControlCastData, 0, { x: 0, y: 0 }]);
    await until(() => windows.GetWindow(windowID.WindowID_PropsUsedExplainPanel));
    await wait(0.5);
    await touch('PropsUsedExplainPanel/_BuyProp');
  };
  // Somebody's die still rolls.
  const release = MessageCenter.hold();
  await buy();
  await until(() => backpack.cardNum < had);
  expect(windows.GetWindow(windowID.WindowID_PropsUsedExplainPanel)).toBeNull();
  release();
  expect([price > 0, backpack.cardNum, owned()]).toEqual([true, had - price, had - price]);

  // The answer was lost: the game still shows the first price.
  const entry = DataModelManager.getModel('GamePropsModel').getPropsInfo(ControlCastData);
  if (entry) entry.remainNum++;
  await buy();
  await until(() => entry?.getPrice() !== price);
  expect(owned()).toBe(had - price);

  // And so is this one, with the line.
  servers.lineDelay = 300;
  await buy();
  await until(() => owned() < had - price);
  for (const socket of servers.sockets) socket.lose();
  await wait(5);
  servers.lineDelay = 10;
  expect(backpack.cardNum).toBe(owned());

  backpack.cardNum = 0;
  await buy();
  await until(() => windows.GetWindow(windowID.WindowID_MysteryShopPanel));
}, 60_000);
