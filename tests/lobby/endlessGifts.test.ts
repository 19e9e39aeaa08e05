import { beforeAll, expect, test, vi } from 'vitest';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, Label } from '@/engine';
import { ShopBuyMode } from '@/lobby/shop/ShopBuyMode';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import '@/models';
import { takePaidStep } from '../../server/hall/endlessGifts';
import type { GameServers } from '../gameServers';
import { find, textAt, until, wait } from '../harness';
import { coinsOf } from '../online/play';
import { openActivity } from './activities';
import { tap } from './visit';

const windows = UIManager.getInstance();
let net: GameServers;

beforeAll(async () => {
  net = await openActivity('EndlessGift');
}, 60_000);

/** What the gifts on screen cost, the current one first. */
const prices = () =>
  find('_Six')
    .children.filter(({ name, active }) => name === 'Gift' && active)
    .sort((a, b) => b.y - a.y || (b.y > 0 || b.y < -400 ? a.x - b.x : b.x - a.x))
    .map((gift) => gift.findDeep(gift.findDeep('_Claim')?.active ? '_ClaimText' : '_WaitText'))
    .map((label) => label?.getComponent(Label)?.text);

/** The button of the gift whose turn it is. */
const current = () =>
  find('_Six')
    .children.map((gift) => gift.findDeep('_Claim'))
    .find((button) => button?.activeInTree) as GameNode;

test('a free gift is taken: it fills the level, and the others move up', async () => {
  await tap('EndlessGiftInlet');
  await until(() => windows.GetWindow(windowID.WindowID_EndlessGiftPanel));
  await wait(1);
  expect(prices()).toEqual(['FREE', '$ 0.99', 'FREE', '$ 0.99', 'FREE', '$ 2.99']);
  await tap('_Six/Gift/_Goods/Reward');
  expect([textAt('MinutePanel/_GoodsName'), textAt('MinutePanel/_GoodsCount')]).toEqual(['Coins', 'x300']);
  await tap('MinutePanel/btn_Close');
  const had = coinsOf(net);
  await tap('_Six/Gift/_Claim');
  await until(() => windows.GetWindow(windowID.WindowID_ReceiveAward));
  expect(coinsOf(net)).toBe(had + 300);
  await tap('ReceiveAwardPanel/_BtnGreat');
  await wait(5);
  expect([textAt('_ProgressText'), prices()]).toEqual([
    '10/20',
    ['$ 0.99', 'FREE', '$ 0.99', 'FREE', '$ 2.99'],
  ]);
});

test('a gift that was paid is not for sale again until it has come; a touch on the next one waits', async () => {
  const pay = vi.spyOn(ShopBuyMode, 'moneyPay').mockImplementation((_product, paid) => paid());
  const buy = () => tap(current());
  await buy();
  await tap('ReceiveAwardPanel/_BtnGreat');
  await wait(8);
  await buy();
  await tap('EndlessGiftPanel/btn_Close');
  await tap('EndlessGiftInlet');
  await wait(1);
  await buy();
  expect([prices()[0], pay.mock.calls.length]).toEqual(['$ 0.99', 1]);

  net.servers.accounts.change([MirvoFacade.getCore().playerInfo.uin], (account) =>
    takePaidStep(account, net.servers, 'gems_01'),
  );
  // It completes a level, which pays as well.
  await until(() => windows.GetWindow(windowID.WindowID_ReceiveAward));
  await tap('ReceiveAwardPanel/_BtnGreat');
  await until(() => prices()[0] === 'FREE');
  const had = coinsOf(net);
  await buy(); // while the gifts still move
  await until(() => windows.GetWindow(windowID.WindowID_ReceiveAward));
  expect(coinsOf(net)).toBe(had + 800);
  await tap('ReceiveAwardPanel/_BtnGreat');
});

test('the next period sells the same gift again', async () => {
  const pay = vi.spyOn(ShopBuyMode, 'moneyPay').mockReset();
  await wait(8);
  net.servers.accounts.change([MirvoFacade.getCore().playerInfo.uin], (account) => {
    account.giftSteps = 1;
  });
  MessageCenter.sendMessage(MessageIDS.MsgID_AskAnew);
  await wait(8);
  await tap(current());
  expect([prices()[0], pay.mock.calls.length]).toEqual(['$ 0.99', 1]);
});

test('when the period ends, so do the gifts', async () => {
  MessageCenter.sendMessage(MessageIDS.MsgID_UpdateEndlessGiftTime, { leftTime: 0, timeStr: '0 s' });
  await wait(1);
  expect(textAt('_EndText')).toContain('Cave Treasure has ended');
  await tap('_EndOk');
  expect([windows.GetWindow(windowID.WindowID_EndlessGiftPanel), net.errors]).toEqual([null, []]);
});
