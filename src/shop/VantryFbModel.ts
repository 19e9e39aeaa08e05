/// <reference types="facebook-instant-games" />

import { within } from '@/base/within';
import { deployment } from '@/core/const/deployment';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { LocalKey, LocalManager } from '@/core/storage/LocalManager';
import { tell } from '@/core/ui/tell';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { attempt, clock } from '@/engine';
import { CANCELLED, NOT_DELIVERED_YET } from '@/hosts/purchases';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The player has got a product for which he no longer waited. */
    CameLate: string;
  }
}

/** What a product costs, with its currency as the host writes it. */
export interface Price {
  productID: string;
  price: string;
}

/** How an answer of the library begins: 1 is success. */
interface Answer {
  status: number;
}

/** What was paid for, as the library names it. */
interface Purchase {
  productID: string;
}

/** The payment service's library, which the Instant Games page brings along. */
interface Library {
  payOnReady(done: () => void): void;
  checkPaymentEnv(): unknown;
  queryProducts(done: (answer: Answer & { catalog?: Price[] }) => void): void;
  buyGoods(product: string, done: (answer: Answer) => void): void;
  /** Tells of what was paid for and never came. */
  queryPurchases(done: (answer: Answer & { purchases?: Purchase[] }) => void): void;
  resendPurchases(purchase: Purchase, done: (answer: Answer) => void): void;
}

export const PAID = 1;
const API = 'payments.getCatalogAsync';
/** The host's payments take some time to appear. */
const POLL = { ms: 200, times: 11 };
/** Ms for which a purchase waits for those before it. */
const PATIENCE = 3000;

let library: Library | undefined;
let isReady = false;
let catalogue: readonly Price[] = [];
/** Products that the player has paid for and not got, as far as the game has heard. */
const awaited = new Set<string>();
/** Who is buying a product now. He hears of it once, whoever has had it delivered: the host may never answer him. */
const buyers = new Map<string, (answer: Answer) => void>();

const log = (text: string) => MirvoFacade.getLogger().info(`VantryFbModel ${text}`);

/** Payments with money in the Instant Games host. */
export const VantryFbModel = {
  /** Has the payments ready; nobody is called back outside the host. */
  vantryFbIgPayInstance(done: () => void): void {
    if (!host.isInstantGame()) return;
    if (library) {
      done();
      return;
    }
    const make = Reflect.get(globalThis, 'VantryFbIgPay') as ((options: object) => Library) | undefined;
    library = make?.(VantryFbModel.iPayOptions());
    if (!library) {
      log('the page has no payment library');
      done();
      return;
    }
    library.payOnReady(() => {
      isReady = true;
      awaitPayments(POLL.times, done);
    });
  },

  /** Whether something can be bought; if not, the player is told. */
  isPayOnReady(): boolean {
    if (!isReady) tell(textOf('AlertText.Store_Open_Failed'));
    return isReady;
  },

  iPayOptions(): object {
    const { appid, platform, sessionId, sessionType } = deployment.payment;
    const { openid, accounttype, clienttype } = MirvoFacade.getCore().playerInfo;
    return {
      openid: String(openid),
      appid,
      sandbox: Number(LocalManager.getLocalData(LocalKey.UzpjdqCctfllw)) || 0,
      pf: `${platform}${openid}-Tarvo_${accounttype}_${clienttype}`,
      country: 'US',
      currency_type: 'USD',
      sessionId,
      sessionType,
    };
  },

  /** Whether the host takes money on this device at all. */
  canPay: (): boolean => isReady && hasPayments(),

  /** Asks for what everything costs. */
  queryProducts(done: (status: number, catalogue?: readonly Price[]) => void): void {
    if (!library) {
      done(0);
      return;
    }
    log(`environment ${JSON.stringify(library.checkPaymentEnv())}`);
    library.queryProducts(({ status, catalog }) => {
      if (status === PAID) catalogue = catalog ?? [];
      attempt(() => done(status, catalog));
    });
  },

  /** Sells a product. False when that is not possible, which the player is told. */
  buyGoods(productID: string, done: (answer: Answer) => void): boolean {
    if (!VantryFbModel.isPayOnReady()) return false;
    const hear = awaitProduct(productID, done);
    library?.buyGoods(productID, (answer) => {
      log(`buyGoods ${productID} ${JSON.stringify(answer)}`);
      note(productID, answer.status);
      hear(answer);
    });
    return true;
  },

  /**
   * Has everything delivered that was paid for and never came. `done` hears what came of the `wanted` product, or
   * nothing when that is not among it. False, and nobody is called back, while there are no payments; `alerts` has the
   * player told so.
   */
  queryPurchases(done: (status?: number) => void = () => {}, wanted = '', alerts = false): boolean {
    if (!library || !isReady) {
      if (alerts) tell(textOf('AlertText.Store_Support'));
      return false;
    }
    let hear: typeof done | undefined = done;
    // Nobody pays again for what he waits for because the host does not tell of it.
    const isOpen = () => awaited.has(wanted) || buyers.has(wanted);
    // When it has come meanwhile he has been told so, and wants no second one.
    const wasOpen = isOpen();
    const guess = () => hear?.(isOpen() ? NOT_DELIVERED_YET : wasOpen ? CANCELLED : undefined);
    const isInTime = within(
      PATIENCE,
      () => {},
      () => {
        guess();
        hear = undefined;
      },
    );
    library.queryPurchases(({ status, purchases = [] }) => {
      isInTime();
      log(`${purchases.length} purchases were not delivered`);
      const found = purchases.find(({ productID }) => productID === wanted);
      for (const purchase of purchases) resend(purchase, purchase === found ? hear : undefined);
      if (found) return;
      const isForSale = status === PAID && wasOpen === isOpen();
      if (status === PAID) awaited.delete(wanted);
      attempt(() => (isForSale ? hear?.() : guess()));
    });
    return true;
  },

  /** What the host sells; empty until it has told it, and outside of it. */
  getProductData: (): readonly Price[] => catalogue,

  /** The price of a product; absent when the host does not sell it. */
  priceOf: (product: string): string | undefined =>
    catalogue.find(({ productID }) => productID === product)?.price,
};

/** Takes what came of a purchase. */
function note(productID: string, status: number): void {
  if (status === PAID) awaited.delete(productID);
  if (status === NOT_DELIVERED_YET) awaited.add(productID);
}

function awaitProduct(productID: string, done: (answer: Answer) => void): (answer: Answer) => void {
  let isHeard = false;
  const hear = (answer: Answer) => {
    if (buyers.get(productID) === hear) buyers.delete(productID);
    if (isHeard) return;
    isHeard = true;
    attempt(() => done(answer));
  };
  buyers.set(productID, hear);
  return hear;
}

function resend(purchase: Purchase, done?: (status: number) => void): void {
  const { productID } = purchase;
  awaited.add(productID);
  const hear = done && awaitProduct(productID, ({ status }) => done(status));
  // One that fails must not keep the others back.
  attempt(() =>
    library?.resendPurchases(purchase, (answer) => {
      log(`resendPurchases ${JSON.stringify(answer)}`);
      // It may have been asked for several times.
      const isNews = awaited.has(productID);
      note(productID, answer.status);
      if (hear) hear(answer);
      else if (answer.status === PAID && isNews) {
        const buyer = buyers.get(productID);
        if (buyer) buyer(answer);
        else showLate(productID);
      }
    }),
  );
}

/** Tells the player that something has come for which he no longer waited. */
export function showLate(productID: string): void {
  UIManager.getInstance().takeBack(textOf('Shop.Shop_Buy_ItemFail'));
  toast(textOf('Shop.Shop_Buy_Success_Prop'));
  MessageCenter.sendMessage('CameLate', productID, false);
  MessageCenter.sendMessage(MessageIDS.MsgID_AskAnew, undefined, false);
}

MessageCenter.addListen(VantryFbModel, () => VantryFbModel.queryPurchases(), MessageIDS.MsgID_HallIsBack);

const hasPayments = () => FBInstant.getSupportedAPIs().includes(API);

/** Goes on without the host's payments when they don't appear. */
function awaitPayments(timesLeft: number, done: () => void): void {
  clock.setTimeout(() => {
    const isThere = hasPayments();
    if (!isThere && timesLeft > 1) {
      awaitPayments(timesLeft - 1, done);
      return;
    }
    log(`payments ${isThere ? 'are' : 'are not'} there after ${(POLL.times - timesLeft + 1) * POLL.ms} ms`);
    done();
    if (isThere) VantryFbModel.queryPurchases();
  }, POLL.ms);
}
