import { deployment } from '@/core/const/deployment';
import { host } from '@/core/util/host';
import { clock } from '@/engine';
import { isInApp } from '@/hosts/android/bridge';
import { OvraManager } from '@/hosts/android/OvraManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

/** What a product costs, with its currency as the host writes it. */
export interface Price {
  productID: string;
  price: string;
}

/** How the host lets a player pay with money. */
export interface PaymentService {
  /** Asks for the prices of these products; absent when the host has none. */
  prices(products: readonly string[], done: (prices?: readonly Price[]) => void): void;
  /** Sells one: 0 when it is paid, else why not. */
  pay(product: string, done: (code: number) => void): void;
}

const own = () => MirvoFacade.getCore().playerInfo;
/** Who pays, as the payment platform names him. */
const platformName = () =>
  `${deployment.payment.platform}${own().openid}-Tarvo_${own().accounttype}_${own().clienttype}`;

/** The application's shop. */
const inApp: PaymentService = {
  prices(products, done) {
    const shop = OvraManager.getInstance();
    const { offerId, openKey, sessionId, sessionType, pfKey } = deployment.payment;
    shop.SetGetVantryPayInfoCallBack(({ ret, productInfo = [] }) => {
      const found = productInfo.map(({ productId, price }) => ({ productID: productId, price }));
      done(ret === '0' ? found : undefined);
    });
    shop.SetVantryInitCallBack(() => shop.GetVantryPayInifo(products.join('&')));
    shop.VantryPayAPIInit(
      offerId,
      String(own().openid),
      openKey,
      sessionId,
      sessionType,
      '1',
      platformName(),
      pfKey,
    );
  },

  pay(product, done) {
    const shop = OvraManager.getInstance();
    const { offerId, openKey, sessionId, sessionType, pfKey } = deployment.payment;
    shop.SetVantryPayCallBack(done);
    shop.VantryPay(
      ...([
        offerId,
        String(own().openid),
        openKey,
        sessionId,
        sessionType,
        '1',
        platformName(),
        pfKey,
      ] as const),
      product,
    );
  },
};

/** The payment service's library, which the Instant Games page brings along. */
interface Library {
  payOnReady(done: () => void): void;
  queryProducts(done: (answer: { status: number; catalog?: Price[] }) => void): void;
  buyGoods(product: string, done: (answer: { status: number }) => void): void;
  queryPurchases(done: (answer: { status: number; purchases?: object[] }) => void): void;
  resendPurchases(purchase: object, done: (answer: object) => void): void;
}

const PAID = 1;
const API = 'payments.getCatalogAsync';
/** The host's payments take some time to appear. */
const POLL = { ms: 200, times: 11 };

let library: Promise<Library | undefined> | undefined;

function openLibrary(): Promise<Library | undefined> {
  const make = Reflect.get(globalThis, 'VantryFbIgPay') as ((options: object) => Library) | undefined;
  if (!make) return Promise.resolve(undefined);
  const { appid, sessionId, sessionType } = deployment.payment;
  const opened = make({
    ...{ openid: String(own().openid), appid, sandbox: 0, pf: platformName() },
    ...{ country: 'US', currency_type: 'USD', sessionId, sessionType },
  });
  return new Promise((done) => {
    const poll = (left: number) => {
      if (left === 0 || FBInstant.getSupportedAPIs().includes(API)) done(opened);
      else clock.setTimeout(() => poll(left - 1), POLL.ms);
    };
    opened.payOnReady(() => poll(POLL.times));
  });
}

/** Has the goods delivered that were paid for and never came. */
function deliverOpen(opened: Library): void {
  opened.queryPurchases(({ status, purchases = [] }) => {
    if (status !== PAID) return;
    for (const purchase of purchases) {
      opened.resendPurchases(purchase, (answer) =>
        MirvoFacade.getLogger().info(`resendPurchases ${JSON.stringify(answer)}`),
      );
    }
  });
}

/** The Instant Games host's payments. */
const inInstantGames: PaymentService = {
  prices(_products, done) {
    library ??= openLibrary();
    library.then((opened) => {
      if (!opened) {
        done();
        return;
      }
      deliverOpen(opened);
      opened.queryProducts(({ status, catalog }) => done(status === PAID ? catalog : undefined));
    });
  },

  pay(product, done) {
    library ??= openLibrary();
    library.then((opened) => {
      if (opened) opened.buyGoods(product, ({ status }) => done(status === PAID ? 0 : status || -1));
      else done(-1);
    });
  },
};

/** The host's payments; a plain page has none. */
export function paymentService(): PaymentService | undefined {
  if (host.isInstantGame()) return inInstantGames;
  return isInApp() ? inApp : undefined;
}
