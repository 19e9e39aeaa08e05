import { deployment } from '@/core/const/deployment';
import { NuboEventID } from '@/core/const/NuboEventID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { host } from '@/core/util/host';
import { isInApp } from '@/hosts/android/bridge';
import { OvraManager } from '@/hosts/android/OvraManager';
import { CANCELLED, NOT_DELIVERED_YET } from '@/hosts/purchases';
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

/** Who waits for the application's answer about a product. */
const buyers = new Map<string, (code: number) => void>();
/** Paid for, and to be delivered later by the application: until something comes, these are not for sale. */
const coming = new Set<string>();

MessageCenter.addListen(
  coming,
  () => {
    if (coming.size === 0) return;
    coming.clear();
    MessageCenter.sendMessage(MessageIDS.MsgID_AskAnew, undefined, false);
  },
  'ItemsChange',
);
MessageCenter.addListen(coming, () => coming.clear(), 'LoggedOut');

/** The application's shop. */
const inApp: PaymentService = {
  prices(products, done) {
    const shop = OvraManager.getInstance();
    shop.SetGetVantryPayInfoCallBack(({ ret, productInfo = [] }) => {
      const found = productInfo.map(({ productId, price }) => ({ productID: productId, price }));
      done(ret === '0' ? found : undefined);
    });
    shop.SetVantryInitCallBack((result) => {
      if (result === 0) coming.clear(); // all was delivered first
      shop.GetVantryPayInifo(products.join('&'));
    });
    shop.VantryPayAPIInit(...customer());
  },

  pay(product, done) {
    if (coming.has(product)) {
      done(false, NOT_DELIVERED_YET);
      return true;
    }
    const shop = OvraManager.getInstance();
    buyers.set(product, (code) => {
      if (code === 0) report('purchase');
      if (code === CANCELLED) report('purchase_cancel');
      if (code === NOT_DELIVERED_YET) coming.add(product);
      else buyers.delete(product);
      done(code === 0, code);
    });
    // It may come late, when another product has been asked for since.
    shop.SetVantryPayCallBack((code, answered = product) => buyers.get(answered)?.(code));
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

  pay(product, done) {
    const end = (status: number) => done(status === PAID, status);
    // Nobody is asked for money, or told of a failure, while what he has paid for waits to be delivered.
    const deliverOr = (goOn: () => void) =>
      VantryFbModel.queryPurchases((status) => (status === undefined ? goOn() : end(status)), product, true);
    return deliverOr(() => {
      VantryFbModel.buyGoods(product, ({ status }) => {
        if (status === PAID || status === CANCELLED) end(status);
        else deliverOr(() => end(status));
      });
    });
  },
};

/** The host's payments; a plain page has none. */
export function paymentService(): PaymentService | undefined {
  if (host.isInstantGame()) return inInstantGames;
  return isInApp() ? inApp : undefined;
}
