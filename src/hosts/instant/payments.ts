/// <reference types="facebook-instant-games" />
import { server } from '@/mirvo/settings';
import { ACCOUNT_TYPE } from '@/protocol/heads';
import { CANCELLED, NOT_DELIVERED_YET } from '../purchases';

type Done = (answer: { status: number } & Record<string, unknown>) => void;

const DONE = { status: 1 };
const FAILED = 0;

/** The page may name other servers than those that the game was built for. */
const { loginHost = server, forceHttps = true } = Reflect.get(window, 'mirvo-boot-settings') ?? {};
const till = `${forceHttps ? 'https' : 'http'}://${loginHost}/host/pay`;

/** Has the servers deliver what was paid for, which they do once; false when they have not. */
async function ask(signedRequest: string): Promise<boolean> {
  const { player } = FBInstant;
  const openid = player.getID();
  const token = (await player.getSignedPlayerInfoAsync('payment')).getSignature();
  const body = JSON.stringify({ plattype: ACCOUNT_TYPE.facebook, openid, token, receipt: signedRequest });
  const { result } = await (await fetch(till, { method: 'POST', body })).json();
  return result === 0;
}

/** The host names a purchase again until it has heard that it was delivered. */
async function deliver({ signedRequest, purchaseToken }: FBInstant.Purchase): Promise<object> {
  if (!(await ask(signedRequest).catch(() => false))) return { status: NOT_DELIVERED_YET };
  await FBInstant.payments.consumePurchaseAsync(purchaseToken).catch(() => {});
  return DONE;
}

/** Tells what came of it; what the host refuses has a `code`. */
function answer(done: Done, work: Promise<object>): void {
  work.then(
    (found) => done({ ...DONE, ...found }),
    ({ code, message }) => done({ status: code === 'USER_INPUT' ? CANCELLED : FAILED, code, message }),
  );
}

/** The global `VantryFbIgPay`: sells for the payments of the Instant Games host. */
export const instantPayments = (_options: object) => ({
  payOnReady: (done: () => void) => FBInstant.payments.onReady(done),
  checkPaymentEnv: () => FBInstant.getPlatform(),
  queryProducts: (done: Done) =>
    answer(
      done,
      FBInstant.payments.getCatalogAsync().then((catalog) => ({ catalog })),
    ),
  buyGoods: (productID: string, done: Done) =>
    answer(done, FBInstant.payments.purchaseAsync({ productID }).then(deliver)),
  queryPurchases: (done: Done) =>
    answer(
      done,
      FBInstant.payments.getPurchasesAsync().then((purchases) => ({ purchases })),
    ),
  resendPurchases: (purchase: FBInstant.Purchase, done: Done) => answer(done, deliver(purchase)),
});
