import { beforeAll, expect, test, vi } from 'vitest';
import { PopGiftBagSceneType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { LocalManager } from '@/core/storage/LocalManager';
import { PopupsController } from '@/core/ui/PopupsController';
import { UIManager } from '@/core/ui/UIManager';
import { UITool } from '@/core/util/UITool';
import { type GameNode, Label } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { Goods } from '@/protocol/goods';
import { GiftBagBuyInlet } from '@/rewards/inlets/GiftBagBuyInlet';
import { offerGiftPacks } from '@/shop/offerGiftPacks';
import { PopGiftBagModel } from '@/shop/PopGiftBagModel';
import { selectTable } from '@/text';
import { find, textAt, touch, until, wait } from '../harness';
import { person, servers } from '../login/hosts';
import { isShown } from '../windows';
import { enterInstantLobby, payments } from './instantLobby';
import { tap } from './visit';

const { CoinsLack, GameWin, ShopWeek } = PopGiftBagSceneType;
const { WindowID_PopGiftBagPanel, WindowID_ReceiveAward, WindowID_Alert } = windowID;
const FIRST = 'gift_1003';

const windows = UIManager.getInstance();
const account = () => servers.servers.accounts.get(MirvoFacade.getCore().playerInfo.uin);

/** The packs that have an icon in the lobby. */
const icons = () =>
  find('MainSelectPanel1')
    .getComponentsInChildren(GiftBagBuyInlet)
    .filter(({ node }) => node.active);
const offered = () => icons().map((icon) => icon.getData().aticity_type);

beforeAll(enterInstantLobby, 60_000);

test('what is on sale has an icon in the lobby', async () => {
  await until(() => offered().length === 2);
  expect(offered()).toEqual([FIRST, 'gift_1006']);
  // It may lie below the edge of the column.
  icons()[0]?.node.emit('click');
  await until(() => isShown(WindowID_PopGiftBagPanel));
  await wait(0.6);
  await tap('PopGiftBagPanel/btn_Close');
});

test('a pack opens as often as it may, on its occasion alone', async () => {
  for (const [occasion, giftID, times] of [
    [ShopWeek, 'gift_1006', 1],
    [GameWin, 'gift_1006', 1],
    [PopGiftBagSceneType.EnterRoom, '', 0],
  ] as const) {
    for (let time = 0; time < times; time++) {
      offerGiftPacks(occasion);
      await until(() => isShown(WindowID_PopGiftBagPanel));
      await wait(0.6);
      expect(textAt('PopGiftBagPanel/_Price')).toBe(PopGiftBagModel.ToShowPrice({ GiftID: giftID }));
      await tap('PopGiftBagPanel/btn_Close');
    }
    offerGiftPacks(occasion);
    await wait(1);
    expect(PopupsController.getInstance().isExistWindow(WindowID_PopGiftBagPanel)).toBe(false);
  }
  // The week's count outlives the day's.
  expect([LocalManager.getGiftBagDay(), LocalManager.getGiftBagWeek()]).toEqual([
    '[{"giftID":"gift_1006","Scene":[{"type":7,"num":1}]}]',
    '[{"giftID":"gift_1006","Scene":[{"type":3,"num":1}]}]',
  ]);
});

test('a pack is sold when its picture in the language of the player has come, or has failed', async () => {
  const pack = PopGiftBagModel.GetCurWindowInfo('gift_1006');
  if (!pack) throw new Error('there is no such pack');
  const asked = vi.spyOn(UITool, 'loadIcon').mockReturnValue();
  Object.assign(pack, { ENBgUrl: 'https://pages.example/en.png', HIBgUrl: '' });
  selectTable('Hindi');
  await wait(0.5);
  windows.ShowWindow(WindowID_PopGiftBagPanel, 'gift_1006');
  await until(() => isShown(WindowID_PopGiftBagPanel));
  const price = find('PopGiftBagPanel/_Price');
  const [address, , { failCall } = {}] = asked.mock.lastCall ?? [];
  expect([address, price.active]).toEqual(['https://pages.example/en.png', false]);
  failCall?.();
  expect([price.active, find('PopGiftBagPanel/_Rewards').active]).toEqual([true, true]);
  windows.HideWindow(WindowID_PopGiftBagPanel);
  selectTable('English');
  asked.mockRestore();
  await wait(0.5);
});

/** Reads what the player is shown that he has got, one thing after the other. */
async function seeGoods(count: number): Promise<(string | undefined)[]> {
  const seen: (string | undefined)[] = [];
  while (seen.length < count) {
    await until(() => isShown(WindowID_ReceiveAward));
    await wait(0.6);
    seen.push(textAt('ReceiveAwardPanel/_Name'));
    await touch('ReceiveAwardPanel/_BtnGreat');
  }
  return seen;
}

test('a pack that was paid for comes once, also when the purchase is interrupted', async () => {
  const had = account()?.coins ?? 0;
  // The player has paid, and then nobody delivers.
  servers.intercept = (path) => (path === '/host/pay' ? { status: 500 } : undefined);
  person.choice = 0;
  offerGiftPacks(CoinsLack);
  await until(() => isShown(WindowID_PopGiftBagPanel));
  await wait(0.6);
  const { delayOf } = servers;
  servers.delayOf = () => 3000;
  await tap('PopGiftBagPanel/_Price');
  await expect(tap('_BtnShop')).rejects.toThrow('Loading');
  servers.delayOf = delayOf;
  await until(() => isShown(WindowID_Alert));
  await wait(0.6);
  expect(textAt('Alert/_MessageLab')).toBe('Failed to send item. Please check again later.');
  await tap('Alert/_SingleBtn');
  expect([account()?.coins, isShown(WindowID_ReceiveAward)]).toEqual([had, false]);

  // The shop looks for such purchases when it opens.
  servers.intercept = () => undefined;
  await tap('_BtnShop');
  await until(() => account()?.coins === had + 10_000);
  expect(await seeGoods(3)).toEqual(['Coins x10,000', 'Gems x20', 'Item cards x10']);
  windows.HideWindow(windowID.WindowID_ShopPanel);
  await wait(1);

  // It can be bought once.
  const pack = PopGiftBagModel.GetCurWindowInfo(FIRST);
  expect(pack && PopGiftBagModel.isLimit(pack.LimitID)).toBe(false);
  expect(offered()).toEqual(['gift_1006']);
});

test('what is delivered while the hall comes back is shown once', async () => {
  const pack = PopGiftBagModel.GetCurWindowInfo('gift_1006');
  if (!pack) throw new Error('there is no such pack');
  // The host names the purchase until it has heard of its delivery.
  const purchases = [{ id: '', productId: pack.GiftID, productID: pack.GiftID }];
  const sold = vi.spyOn(payments, 'buyGoods').mockImplementation(async () => {});
  const told = vi.spyOn(payments, 'queryPurchases').mockImplementation((done) => done({ status: 1 }));
  const sent = vi.spyOn(payments, 'resendPurchases').mockImplementation(async () => {});
  PopGiftBagModel.CheckCountToBuy(pack);
  await until(() => sold.mock.lastCall);
  told.mockImplementation((done) => done({ status: 1, purchases }));
  MessageCenter.sendMessage(MessageIDS.MsgID_HallIsBack);
  for (const { mock } of [sold, sent]) mock.lastCall?.[1]({ status: 1 });
  for (const spy of [sold, told, sent]) spy.mockRestore();
  await seeGoods(3);
  await wait(2);
  expect(isShown(WindowID_ReceiveAward)).toBe(false);
});

test('what was in a pack is shown, one thing after the other', async () => {
  const pack = PopGiftBagModel.GetCurWindowInfo('gift_1006');
  if (!pack) throw new Error('there is no such pack');
  PopGiftBagModel.CheckCountToBuy(pack);
  expect(await seeGoods(3)).toEqual(['Christmas', 'Christmas', 'Christmas']);
  expect(isShown(WindowID_ReceiveAward)).toBe(false);
  // A second one is not sold, and none while the servers don't say what is left.
  const refused = vi.fn();
  const buy = () => PopGiftBagModel.CheckCountToBuy(pack, undefined, refused);
  buy();
  await until(() => refused.mock.calls.length === 1);
  const hall = MirvoFacade.getHallManager();
  vi.spyOn(hall, 'reqPopGiftBag').mockImplementationOnce((_ids, done) => done(-1));
  buy();
  expect(refused).toHaveBeenCalledTimes(2);
});

test('an item card is given for a video, and the next one has to wait', async () => {
  const prices = () =>
    find('MysteryShopPanel/_Items').children.map((offer) => [
      offer.findDeep('_GoodsName')?.getComponent(Label)?.text,
      offer.findDeep('_CurNum')?.getComponent(Label)?.text,
    ]);
  const cards = () => account()?.items.find(({ id }) => id === Goods.itemCards)?.count ?? 0;
  const had = cards();
  windows.ShowWindow(windowID.WindowID_MysteryShopPanel);
  await until(() => isShown(windowID.WindowID_MysteryShopPanel));
  await wait(1);
  expect(prices()).toEqual([
    ['Item Cards (30)', expect.stringContaining('0.99')],
    ['Item Cards (100)', expect.stringContaining('2.99')],
    ['Item Cards (1)', 'Free'],
  ]);

  const free = find('MysteryShopPanel/_Items').children[2]?.findDeep('_BuyBtn');
  await tap(free as GameNode);
  await until(() => isShown(windowID.WindowID_AdConfirmAlert));
  await wait(0.6);
  await touch('AdConfirmAlert/_ConfirmBtn');
  await until(() => isShown(WindowID_ReceiveAward), 60);
  await wait(0.6);
  expect([textAt('ReceiveAwardPanel/_Name'), cards(), isShown(windowID.WindowID_MysteryShopPanel)]).toEqual([
    '1 card',
    had + 1,
    false,
  ]);
  await touch('ReceiveAwardPanel/_BtnGreat');

  windows.ShowWindow(windowID.WindowID_MysteryShopPanel);
  await wait(1);
  expect(prices()[2]).toEqual(['Item Cards (1)', expect.stringMatching(/^00:5\d$/)]);
  await touch('MysteryShopPanel/btn_Close');
});

test('payments that never answer hold up neither the shop nor a purchase', async () => {
  const silent = vi.fn();
  payments.queryPurchases = silent;
  payments.queryProducts = silent;
  const had = account()?.coins ?? 0;
  await tap('_BtnShop');
  await tap('ShopPanel/_ConinsBtn');
  expect([silent.mock.calls.length, windows.isShowLoaing()]).toEqual([1, false]);
  await touch(find('ShopPanel/_ItemGrid').children[1]?.findDeep('_BuyBtn') as GameNode);
  await until(() => (account()?.coins ?? 0) > had);
});
