import { beforeAll, expect, test, vi } from 'vitest';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { OvraManager } from '@/hosts/android/OvraManager';
import { ShopBuyMode } from '@/lobby/shop/ShopBuyMode';
import { StoreCfgModel } from '@/lobby/shop/StoreCfgModel';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import '@/models';
import { payWithMoney } from '@/shop/payWithMoney';
import { textOf } from '@/text';
import { startGame, until, wait } from '../harness';
import { alertText, asGuest, enterApp, good, hostStore, person, servers, tryLogin } from '../login/hosts';

const COINS = 'coins_01';

const host = enterApp();
const windows = UIManager.getInstance();
const coins = () => servers.servers.accounts.get(MirvoFacade.getCore().playerInfo.uin)?.coins;
/** What the analytics were told of payments. */
const reported = () =>
  host.calls
    .filter(({ method, args }) => method === 'NuboEventReport' && args[1] === 'Firebase')
    .map(({ args }) => args[0])
    .filter((event) => String(event).startsWith('purchase'));

beforeAll(async () => {
  await startGame();
  await tryLogin('LoginApp', good, asGuest);
  await until(() => StoreCfgModel.getShopData(COINS)?.moneyPrice);
}, 60_000);

/** The host and the servers answer each other, and the game looks for what was delivered. */
async function settle(): Promise<void> {
  for (let times = 0; times < 40; times++) await wait(0.1);
}

/** Buys coins, and tells whether the player was told that he has failed. */
async function buy(choice?: number): Promise<boolean> {
  person.choice = choice;
  ShopBuyMode.onGoodsBuy(COINS);
  await settle();
  const hasFailed = windows.GetWindow(windowID.WindowID_Alert) !== null;
  windows.HideWindow(windowID.WindowID_Alert);
  return hasFailed;
}

test('coins are sold in the application; what was paid for comes once, at the latest with the next start', async () => {
  const had = coins() ?? 0;
  expect([await buy(), coins(), reported()]).toEqual([false, had, ['purchase_concider', 'purchase_cancel']]);
  expect([await buy(0), coins()]).toEqual([false, had + 10_000]);
  expect(reported().at(-1)).toBe('purchase');
  expect(DataModelManager.getModel('PersonalInfoModel').Bean).toBe(had + 10_000);

  // The player has paid, and then nobody delivers.
  servers.intercept = (path) => (path === '/host/pay' ? { status: 500 } : undefined);
  expect([await buy(0), coins()]).toEqual([true, had + 10_000]);
  servers.intercept = () => undefined;
  // As after every login.
  for (let start = 0; start < 2; start++) {
    StoreCfgModel.checkVantryInit();
    await settle();
  }
  expect([coins(), DataModelManager.getModel('PersonalInfoModel').Bean]).toEqual([
    had + 20_000,
    had + 20_000,
  ]);
});

test('the application answers late, or not at all: each answer is about its own product', async () => {
  const app = OvraManager.getInstance();
  const came: string[] = [];
  const want = (product: string) =>
    payWithMoney(
      product,
      () => came.push(product),
      () => came.push(`no ${product}`),
    );
  person.thinksFor = 1000;
  want('coins_01');
  want('gems_01');
  await settle();
  app.onResume();
  app.OnVantryPay(0, 'coins_01');
  await settle();
  expect(came).toEqual(['coins_01']);
  for (let times = 0; times < 8; times++) await settle();
  expect([came, alertText()]).toEqual([['coins_01', 'no gems_01'], textOf('Shop.Shop_Buy_ItemFail')]);
  app.OnVantryPay(0, 'gems_01');
  expect(came.slice(2)).toEqual(['gems_01']);
  person.thinksFor = 0;
  windows.HideWindow(windowID.WindowID_Alert);
});

test('who is back before the answer is not asked for money again', async () => {
  const call = vi.spyOn(host, 'callStaticMethod');
  const told = vi.spyOn(windows, 'showTips');
  person.thinksFor = 1000;
  ShopBuyMode.onGoodsBuy(COINS);
  await wait(40);
  OvraManager.getInstance().onResume();
  await wait(1);
  expect(windows.isShowLoaing()).toBe(false);
  ShopBuyMode.onGoodsBuy(COINS);
  await wait(1);
  expect(call.mock.calls.filter(([, name]) => name === 'VantryPay').length).toBe(1);
  OvraManager.getInstance().OnVantryPay(0, COINS);
  await settle();
  expect([told.mock.calls.length > 0, windows.isShowLoaing()]).toEqual([true, false]);
  person.thinksFor = 0;
  call.mockRestore();
  told.mockRestore();
});

test('who has changed his mind about a long payment, and touches it again before that is heard, can pay', async () => {
  const call = vi.spyOn(host, 'callStaticMethod');
  const payments = () => call.mock.calls.filter(([, name]) => name === 'VantryPay').length;
  const app = OvraManager.getInstance();
  person.thinksFor = 1000;
  ShopBuyMode.onGoodsBuy(COINS);
  app.onPause();
  await wait(40);
  app.OnVantryPay(-2, COINS);
  app.onResume();
  ShopBuyMode.onGoodsBuy(COINS);
  expect(payments()).toBe(1);
  await settle();
  expect(payments()).toBe(2);
  app.onResume();
  app.OnVantryPay(-2, COINS);
  await settle();
  expect([payments(), windows.isShowLoaing()]).toEqual([2, false]);
  person.thinksFor = 0;
  call.mockRestore();
});

test('no payment opens by itself when the application tells late that he has changed his mind', async () => {
  const call = vi.spyOn(host, 'callStaticMethod');
  const app = OvraManager.getInstance();
  person.thinksFor = 1000;
  ShopBuyMode.onGoodsBuy(COINS);
  await wait(40);
  app.onResume();
  await wait(1);
  ShopBuyMode.onGoodsBuy(COINS);
  await until(alertText, 60);
  windows.HideWindow(windowID.WindowID_Alert);
  app.OnVantryPay(-2, COINS);
  await settle();
  expect(call.mock.calls.filter(([, name]) => name === 'VantryPay').length).toBe(1);
  person.thinksFor = 0;
  call.mockRestore();
});

test('what comes later is not for sale: the application delivers it when it is wanted again', async () => {
  const call = vi.spyOn(host, 'callStaticMethod');
  const payments = () => call.mock.calls.filter(([, name]) => name === 'VantryPay').length;
  const had = coins() ?? 0;
  servers.intercept = (path) => (path === '/host/pay' ? { status: 500 } : undefined);
  await buy(0);
  MessageCenter.sendMessage('ItemsChange', undefined, false); // something else has come
  expect([await buy(0), payments(), coins()]).toEqual([true, 1, had]);
  servers.intercept = () => undefined;
  expect([await buy(0), payments(), coins()]).toEqual([false, 1, had + 10_000]);
  expect([await buy(0), payments(), coins()]).toEqual([false, 2, had + 20_000]);
});

test('nobody hears that he has bought what the application has never spoken of', async () => {
  person.thinksFor = 1000;
  const failed = vi.fn();
  payWithMoney('gems_01', () => {}, failed);
  await settle();
  OvraManager.getInstance().onResume();
  await until(() => failed.mock.calls.length > 0, 60);
  windows.HideWindow(windowID.WindowID_Alert);
  servers.servers.accounts.change([MirvoFacade.getCore().playerInfo.uin], (account) => {
    account.coins += 450; // he has won a match since
  });
  const told = vi.spyOn(windows, 'showTips');
  const asked = vi.spyOn(host, 'callStaticMethod');
  MessageCenter.sendMessage(MessageIDS.MsgID_HallIsBack, undefined, false);
  await settle();
  expect([asked.mock.calls.some(([, name]) => name === 'VantryInit'), told.mock.calls]).toEqual([true, []]);
  // Cash may be paid much later.
  OvraManager.getInstance().OnVantryPay(0, 'gems_01');
  expect(told).toHaveBeenCalledOnce();
  person.thinksFor = 0;
});

test('who has paid while the line was gone hears that it has come: he would pay again', async () => {
  person.thinksFor = 1000;
  ShopBuyMode.onGoodsBuy(COINS);
  await settle();
  OvraManager.getInstance().onResume();
  await until(alertText, 60);
  hostStore.setItem('orders', JSON.stringify([{ id: 'late', productId: COINS }]));
  const told = vi.spyOn(windows, 'showTips').mockClear();
  MessageCenter.sendMessage(MessageIDS.MsgID_HallIsBack, undefined, false);
  await settle();
  expect([told.mock.calls.length, alertText()]).toEqual([1, undefined]);
  person.thinksFor = 0;
});

test('what is still to come for one player is for sale to the next one on the device', async () => {
  servers.intercept = (path) => (path === '/host/pay' ? { status: 500 } : undefined);
  await buy(0);
  MessageCenter.sendMessage('LoggedOut', undefined, false);
  const asked = vi.spyOn(host, 'callStaticMethod').mockClear();
  await buy(0);
  expect(asked.mock.calls.filter(([, name]) => name === 'VantryPay')).toHaveLength(1);
  servers.intercept = () => undefined;
});
