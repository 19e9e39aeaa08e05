import { beforeAll, expect, test, vi } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { clock } from '@/engine';
import { startLocalGame } from '@/lobby/notice/localGames';
import { ShopBuyMode } from '@/lobby/shop/ShopBuyMode';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { payWithMoney } from '@/shop/payWithMoney';
import { textOf } from '@/text';
import { until, wait } from '../harness';
import { alertText, person, servers } from '../login/hosts';
import { enterInstantLobby, payments } from './instantLobby';

beforeAll(enterInstantLobby, 60_000);

const coins = () => servers.servers.accounts.get(MirvoFacade.getCore().playerInfo.uin)?.coins ?? 0;

/** Wants coins while the servers answer the host with this status. */
async function buy(status: number): Promise<void> {
  person.choice = 0;
  servers.intercept = (path) => (path === '/host/pay' && status !== 200 ? { status } : undefined);
  ShopBuyMode.onGoodsBuy('coins_01');
  for (let times = 0; times < 40; times++) await wait(0.1);
  UIManager.getInstance().HideWindow(windowID.WindowID_Alert);
}

test('who tries again what he has paid for gets it, and is not asked for money again', async () => {
  const had = coins();
  const asked = vi.spyOn(payments, 'buyGoods');
  await buy(500);
  await buy(200);
  expect([asked.mock.calls.length, coins() - had]).toEqual([1, 10_000]);
  await buy(200);
  expect([asked.mock.calls.length, coins() - had]).toEqual([2, 20_000]);
});

test('he is not asked for money either while the host does not tell what he has paid for', async () => {
  const had = coins();
  await buy(500);
  const asked = vi.spyOn(payments, 'buyGoods').mockClear();
  const silent = vi.spyOn(payments, 'queryPurchases').mockImplementation(() => {});
  await buy(200);
  silent.mockImplementation((done) => done({ status: 0 }));
  await buy(200);
  silent.mockRestore();
  expect([asked.mock.calls.length, coins() - had]).toEqual([0, 0]);
  await buy(200);
  expect([asked.mock.calls.length, coins() - had]).toEqual([0, 10_000]);
});

test('nor while it says nothing of a payment that has not been answered yet', async () => {
  const asked = vi.spyOn(payments, 'buyGoods').mockImplementation(async () => {});
  const silent = vi.spyOn(payments, 'queryPurchases');
  await buy(200);
  silent.mockImplementation(() => {});
  await buy(200);
  expect(asked).toHaveBeenCalledOnce();
  // He has changed his mind: there is nothing to be delivered.
  silent.mockRestore();
  await buy(200);
  expect(asked).toHaveBeenCalledTimes(2);
  asked.mockRestore();
});

test.each([
  ['says nothing', () => {}],
  [
    'has nothing left to deliver',
    (done: (answer: object) => void) => void clock.setTimeout(() => done({ status: 1 }), 2000),
  ],
])('nor when it comes just after he has touched it again, and the host %s', async (_what, query) => {
  const { buyGoods } = payments;
  let answerLate = () => {};
  const asked = vi.spyOn(payments, 'buyGoods').mockImplementation((product, done) =>
    buyGoods(product, (answer) => {
      answerLate = () => done(answer);
    }),
  );
  await buy(200);
  const slow = vi.spyOn(payments, 'queryPurchases').mockImplementation(query);
  ShopBuyMode.onGoodsBuy('coins_01');
  await wait(0.6);
  answerLate();
  for (let times = 0; times < 40; times++) await wait(0.1);
  expect([asked.mock.calls.length, alertText()]).toEqual([1, undefined]);
  slow.mockRestore();
  asked.mockRestore();
});

test('what was paid for comes when the hall is back, and the player is told', async () => {
  const had = coins();
  await buy(500);
  servers.intercept = () => undefined;
  const told = vi.spyOn(UIManager.getInstance(), 'showTips');
  MessageCenter.sendMessage(MessageIDS.MsgID_HallIsBack);
  for (let times = 0; times < 10; times++) await wait(0.1);
  const success = expect.objectContaining({ hintText: textOf('Shop.Shop_Buy_Success_Prop') });
  expect([coins() - had, told.mock.calls]).toEqual([10_000, [[success]]]);
});

test.each([
  ['in the lobby', async () => {}],
  [
    'in his match',
    async () => {
      startLocalGame(GameTypes.GT_Computer, 2);
      await until(() => SceneManager.isInMatch() && !SceneManager.isChanging());
    },
  ],
])('whose payment the host never speaks of hears once that it has come, %s', async (_where, go) => {
  vi.restoreAllMocks();
  servers.intercept = () => undefined;
  await go();
  const had = coins();
  person.choice = 0;
  const { buyGoods, resendPurchases } = payments;
  vi.spyOn(payments, 'buyGoods').mockImplementation((product) => buyGoods(product, () => {}));
  servers.intercept = (path) => (path === '/host/pay' ? { status: 500 } : undefined);
  const paid = vi.fn();
  payWithMoney('coins_01', paid);
  await wait(1);
  servers.intercept = () => undefined;
  // The servers take their time.
  vi.spyOn(payments, 'resendPurchases').mockImplementation(async (purchase, done) => {
    await new Promise<void>((goOn) => void clock.setTimeout(goOn, 1000));
    await resendPurchases(purchase, done);
  });
  const told = vi.spyOn(UIManager.getInstance(), 'showTips');
  for (let times = 0; times < 2; times++) MessageCenter.sendMessage(MessageIDS.MsgID_HallIsBack);
  for (let times = 0; times < 20; times++) await wait(0.1);
  expect([coins() - had, paid.mock.calls.length, told.mock.calls.length]).toEqual([10_000, 1, 1]);
});

test('who has begun to play since he paid hears that it has come, and is not led out of his match', async () => {
  vi.restoreAllMocks();
  SceneManager.returnSelectScene();
  await until(() => !SceneManager.isInMatch() && !SceneManager.isChanging());
  const { buyGoods } = payments;
  let answerLate = () => {};
  vi.spyOn(payments, 'buyGoods').mockImplementation((product, done) =>
    buyGoods(product, (answer) => {
      answerLate = () => done(answer);
    }),
  );
  const paid = vi.fn();
  payWithMoney('coins_01', paid);
  await wait(1);
  startLocalGame(GameTypes.GT_Computer, 2);
  await until(() => SceneManager.isInMatch() && !SceneManager.isChanging());
  const told = vi.spyOn(UIManager.getInstance(), 'showTips');
  answerLate();
  await wait(1);
  expect([told.mock.calls.length, paid.mock.calls.length]).toEqual([1, 0]);
  SceneManager.returnSelectScene();
  await until(() => paid.mock.calls.length > 0);
});
