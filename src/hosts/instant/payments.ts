/// <reference types="facebook-instant-games" />
import { promisedWithin } from '@/base/within';
import { server } from '@/mirvo/settings';
import { ACCOUNT_TYPE } from '@/protocol/heads';
import { CANCELLED, NOT_DELIVERED_YET } from '../purchases';

type Done = (answer: { status: number } & Record<string, unknown>) => void;

const DONE = { status: 1 };
const FAILED = 0;
/** Ms that the servers may take to deliver, and the host to hear so. */
const PATIENCE = 5000;

/** What was delivered. The host names it again when it has not heard so. */
const delivered = new Set<string>();
/** Settled when the host has taken note of the last delivery, or does not answer. */
let noted: Promise<void> | undefined;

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
  if (await promisedWithin(PATIENCE, ask(signedRequest)).catch(() => false)) delivered.add(purchaseToken);
  // Another look for it may have had it delivered meanwhile.
  if (!delivered.has(purchaseToken)) return { status: NOT_DELIVERED_YET };
  // The player hears of it first: who waits for the host's answer touches "Buy" again, and pays again.
  noted = consume(purchaseToken);
  return DONE;
}

const consume = (token: string) =>
  promisedWithin(PATIENCE, FBInstant.payments.consumePurchaseAsync(token)).catch(() => {});

/** What still waits to be delivered. */
async function openPurchases(): Promise<FBInstant.Purchase[]> {
  await noted;
  const purchases = await FBInstant.payments.getPurchasesAsync();
  const isDelivered = ({ purchaseToken }: FBInstant.Purchase) => delivered.has(purchaseToken);
  // The host may sell no second one before.
  await Promise.all(purchases.filter(isDelivered).map(({ purchaseToken }) => consume(purchaseToken)));
  return purchases.filter((purchase) => !isDelivered(purchase));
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
      openPurchases().then((purchases) => ({ purchases })),
    ),
  resendPurchases: (purchase: FBInstant.Purchase, done: Done) => answer(done, deliver(purchase)),
});
