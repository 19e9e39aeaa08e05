import { beforeAll, expect, test, vi } from 'vitest';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2 } from '@/core/util/amounts';
import { type GameNode, Label, Sprite } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { CNotifyGiveGiftOnTableBZQPara, CRequestGiveGiftOnTableBZQPara } from '@/protocol/gamesvr';
import { Goods } from '@/protocol/goods';
import type { Account } from '../../server/accounts/Account';
import { countOf } from '../../server/accounts/items';
import type { Table } from '../../server/game/Table';
import type { GameServers } from '../gameServers';
import { find, touch, until, wait } from '../harness';
import { game, roster } from '../match/play';
import type { TablePlayer } from '../server/TablePlayer';
import { coinsOf, leaveEarly, sitDown, startOnline } from './play';

const windows = UIManager.getInstance();

let servers: GameServers;
let other: TablePlayer;

beforeAll(async () => {
  servers = await startOnline();
  [other] = (await sitDown(servers, 1452, 1)) as [TablePlayer];
}, 60_000);

/** Who sits across; the only other player of a match for two. */
const ACROSS = 2;
const card = () => UIManager.getInstance().GetWindow(windowID.WindowID_InGamePlayerInfo);
const inTheAir = () => find('PromptBoxPanel/Gifts').children.filter(({ isValid }) => isValid).length;

async function openCard(seat = ACROSS): Promise<void> {
  UIManager.getInstance().ShowWindow(windowID.WindowID_InGamePlayerInfo, [seat, { x: 0, y: 0 }]);
  await until(() => card() && find('InGamePlayerInfo/_Card').active);
}

test('a player throws slippers at another: both see them, he pays and has to pause', async () => {
  const before = coinsOf(servers);
  await openCard();
  expect(find('_CoinGifts').children.length + find('_GemGifts').children.length).toBe(16);
  await touch(find('_CoinGifts').children[8] ?? 'slippers');
  await until(() => inTheAir() > 0);
  expect(card()).toBeNull();
  const told = other.next(CNotifyGiveGiftOnTableBZQPara.MsgID).read(CNotifyGiveGiftOnTableBZQPara);
  expect([told.SrcUin.tvalue, told.ItemID.tvalue]).toEqual([Number(game.userUin), 452011009]);
  expect(before - coinsOf(servers)).toBe(1000);
  await wait(1.3);
  expect(inTheAir()).toBeGreaterThan(5);

  await openCard();
  expect(find('_PauseLabel').getComponent(Label)?.text).toMatch(/^Take a break\. \(\ds\)$/);
  await wait(5);
  expect([find('_Pause').active, inTheAir()]).toEqual([false, 0]);
  UIManager.getInstance().HideWindow(windowID.WindowID_InGamePlayerInfo);

  await openCard(0);
  expect(find('InGamePlayerInfo/_Coins').getComponentInChildren(Label)?.text).toBe(
    FormatCoins2(coinsOf(servers)),
  );
  UIManager.getInstance().HideWindow(windowID.WindowID_InGamePlayerInfo);
}, 60_000);

test('a gift that costs more by now takes nothing: its giver hears the price, and sees it from then on', async () => {
  const { tables } = servers.servers;
  const gifts = tables.read<{ giftCount: number }[]>('CharmGift');
  const slippers = () => find('_CoinGifts').children[8] as GameNode;
  const before = coinsOf(servers);
  tables.change('CharmGift', gifts.with(8, { ...gifts[8], giftCount: 50 }));
  await openCard();
  await touch(slippers());
  await until(() => windows.isAsking);
  expect(coinsOf(servers)).toBe(before);
  windows.HideWindow(windowID.WindowID_Alert);
  await wait(5);
  await openCard();
  expect(slippers().child('Price').getComponent(Label)?.text).toBe('5,000');
  windows.HideWindow(windowID.WindowID_InGamePlayerInfo);

  // So does the first card of a match.
  windows.ClearWindow(windowID.WindowID_InGamePlayerInfo);
  tables.change('CharmGift', gifts);
  MessageCenter.sendMessage('PriceRefused', undefined, false);
  await wait(2);
  await openCard();
  expect(slippers().child('Price').getComponent(Label)?.text).toBe('1,000');
  windows.HideWindow(windowID.WindowID_InGamePlayerInfo);
}, 60_000);

test('who has thrown gems sees what he has left, also when his table cannot tell him', async () => {
  const { game: tables, accounts } = servers.servers;
  const uin = Number(game.userUin);
  const gems = () => countOf(accounts.get(uin) as Account, Goods.gems);
  const before = gems();
  const unheard = vi.spyOn(tables.tableOf(uin) as Table, 'tellAll').mockReturnValue();
  await openCard();
  await touch(find('_GemGifts').children[0] ?? 'bomb');
  await until(() => gems() < before);
  unheard.mockRestore();
  await until(() => DataModelManager.getModel('PersonalInfoModel').Gem === gems());
  // As on his return.
  DataModelManager.getModel('charmModel').playerList = [];
}, 60_000);

test('who asks a player who has asked him sees that they are friends', async () => {
  MirvoFacade.getHallManager().addFriendEventListener();
  const { accounts } = servers.servers;
  accounts.change([Number(game.userUin)], (account) => {
    account.requests = [{ uin: other.uin, time: 1, source: 1 }];
  });
  await openCard();
  await touch('InGamePlayerInfo/_BtnFriend');
  await wait(0.5);
  expect(accounts.get(other.uin)?.friends).toEqual([Number(game.userUin)]);
  expect(find('InGamePlayerInfo/_BtnFriend/Sign').part(Sprite).frame).toBe('sign_user_minus');
  UIManager.getInstance().HideWindow(windowID.WindowID_InGamePlayerInfo);
}, 60_000);

test('gifts of a blocked player are not seen', async () => {
  const give = () =>
    other.send(
      CRequestGiveGiftOnTableBZQPara.MsgID,
      new CRequestGiveGiftOnTableBZQPara().fill({ DstUin: Number(game.userUin), ItemID: 452010001 }),
    );
  give();
  await until(() => inTheAir() === 1);
  await until(() => inTheAir() === 0);
  await openCard();
  await touch('_BtnBlockGift');
  give();
  await wait(1);
  expect([inTheAir(), roster.getPlayer(ACROSS)?.isBlockGift]).toEqual([0, true]);
  await touch('_BtnBlockGift');
  UIManager.getInstance().HideWindow(windowID.WindowID_InGamePlayerInfo);
  expect(DataModelManager.getModel('charmModel').playerList).toEqual([]);
  await leaveEarly();
}, 60_000);
