import { deployment } from '@/core/const/deployment';
import { NuboEventID } from '@/core/const/NuboEventID';
import { host } from '@/core/util/host';
import { isInApp } from '@/hosts/android/bridge';
import { OvraManager } from '@/hosts/android/OvraManager';
import { CANCELLED } from '@/hosts/purchases';
import { NuboEventTrack } from '@/login/reports/NuboEventTrack';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { PAID, type Price, VantryFbModel } from './VantryFbModel';

/** How the host lets a player pay with money. */
export interface PaymentService {
  /** Asks for the prices of these products; absent when the host has none. */
  prices(products: readonly string[], done: (prices?: readonly Price[]) => void): void;
  /**
   * Sells one; `code` is the host's own word for what came of it. False when nothing can be sold, which the player
   * has been told.
   */
  pay(product: string, done: (isPaid: boolean, code: number) => void): boolean;
}

/** The game, the player and his session, as the application's shop wants to have them. */
function customer(): Parameters<OvraManager['VantryPayAPIInit']> {
  const { offerId, openKey, sessionId, sessionType, pfKey, platform } = deployment.payment;
  const { openid, accounttype, clienttype } = MirvoFacade.getCore().playerInfo;
  const pf = `${platform}${openid}-Tarvo_${accounttype}_${clienttype}`;
  return [offerId, String(openid), openKey, sessionId, sessionType, '1', pf, pfKey];
}

function report(event: keyof typeof NuboEventID): void {
  const openid = String(MirvoFacade.getCore().playerInfo.openid);
  NuboEventTrack.eventReport(NuboEventID[event], { openid });
}

/** The application's shop. */
const inApp: PaymentService = {
  prices(products, done) {
    const shop = OvraManager.getInstance();
    shop.SetGetVantryPayInfoCallBack(({ ret, productInfo = [] }) => {
      const found = productInfo.map(({ productId, price }) => ({ productID: productId, price }));
      done(ret === '0' ? found : undefined);
    });
    shop.SetVantryInitCallBack(() => shop.GetVantryPayInifo(products.join('&')));
    shop.VantryPayAPIInit(...customer());
  },

  pay(product, done) {
    const shop = OvraManager.getInstance();
    shop.SetVantryPayCallBack((code) => {
      if (code === 0) report('purchase');
      if (code === CANCELLED) report('purchase_cancel');
      done(code === 0, code);
    });
    report('purchase_concider');
    shop.VantryPay(...customer(), product);
    return true;
  },
};

/** The Instant Games host's payments. */
const inInstantGames: PaymentService = {
  prices(_products, done) {
    VantryFbModel.vantryFbIgPayInstance(() =>
      VantryFbModel.queryProducts((status, catalogue) => done(status === PAID ? catalogue : undefined)),
    );
  },

  // What was paid for before, and never came, is delivered first.
  pay: (product, done) =>
    VantryFbModel.queryPurchases(() => {
      VantryFbModel.buyGoods(product, ({ status }) => done(status === PAID, status));
    }, true),
};

/** The host's payments; a plain page has none. */
export function paymentService(): PaymentService | undefined {
  if (host.isInstantGame()) return inInstantGames;
  return isInApp() ? inApp : undefined;
}
