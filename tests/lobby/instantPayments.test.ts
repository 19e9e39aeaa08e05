import { expect, test, vi } from 'vitest';
import { NOT_DELIVERED_YET } from '@/hosts/purchases';
import { wait } from '../harness';

const purchase = { productID: 'coins_01', purchaseToken: 't1', signedRequest: 'receipt' };

test('silent servers are not waited for; what was delivered is not new, though the host names it again', async () => {
  const fetch = vi.fn(() => new Promise(() => {}));
  const consumePurchaseAsync = vi.fn(async () => Promise.reject(new Error('no network')));
  const player = {
    getID: () => '1',
    getSignedPlayerInfoAsync: async () => ({ getSignature: () => 'token' }),
  };
  const getPurchasesAsync = async () => [purchase];
  vi.stubGlobal('window', globalThis);
  vi.stubGlobal('fetch', fetch);
  vi.stubGlobal('FBInstant', {
    player,
    payments: { purchaseAsync: async () => purchase, getPurchasesAsync, consumePurchaseAsync },
  });
  const { instantPayments } = await import('@/hosts/instant/payments');
  const library = instantPayments({});
  const told = vi.fn();
  library.buyGoods('coins_01', told);
  for (let times = 0; times < 60; times++) await wait(0.1);
  expect(told.mock.calls).toEqual([[{ status: NOT_DELIVERED_YET }]]);

  fetch.mockImplementation(async () => ({ json: async () => ({ result: 0 }) }));
  const open = async () => {
    const heard = await new Promise<object>((done) => library.queryPurchases(done));
    return Reflect.get(heard, 'purchases');
  };
  expect(await open()).toEqual([purchase]);
  await new Promise((done) => library.resendPurchases(purchase as FBInstant.Purchase, done));
  expect([await open(), consumePurchaseAsync.mock.calls.length]).toEqual([[], 2]);

  // Nor is the host, which may never say that it has heard of the delivery.
  consumePurchaseAsync.mockImplementationOnce(() => new Promise(() => {}));
  told.mockClear();
  library.buyGoods('coins_01', told);
  await wait(0.1);
  expect(told.mock.calls).toEqual([[{ status: 1 }]]);
  // Until then it sells no second one, and may refuse to hear it twice.
  library.queryPurchases(told);
  await wait(0.1);
  expect(told).toHaveBeenCalledOnce();
});
