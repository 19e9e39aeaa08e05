import { within } from '@/base/within';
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
import { askBelongings, type Belongings, belongings } from './lostAnswers';
import { shopItems } from './shopItems';
import { PAID, type Price, showLate, VantryFbModel } from './VantryFbModel';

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

/** Who has asked last for a product, and hears what the application tells of it. */
const buyers = new Map<string, (code: number) => void>();
/** Products that he has gone to pay for, and what he had then: the application has not answered yet. */
const unanswered = new Map<string, Belongings>();
/**
 * Not for sale until the application has told what came of them: products that it will deliver later, or of which it has
 * said nothing; and what the player had before.
 */
const coming = new Map<string, Belongings>();
/** Ms that the application may take to deliver; those that the player takes to pay do not count. */
const PATIENCE = 15_000;

MessageCenter.addListen(coming, () => coming.clear(), 'LoggedOut');
MessageCenter.addListen(buyers, () => buyers.clear(), 'LoggedOut');
MessageCenter.addListen(unanswered, () => unanswered.clear(), 'LoggedOut');
MessageCenter.addListen(coming, () => coming.size > 0 && openShop(), MessageIDS.MsgID_HallIsBack);

/** Who waits until the application has tried to deliver. */
const waiting: (() => void)[] = [];

/** Has the application deliver what was paid for and has not come; `done` is called when it has tried. */
function openShop(done: () => void = () => {}): void {
  const shop = OvraManager.getInstance();
  waiting.push(done);
  shop.SetVantryInitCallBack((result) => {
    const tried = () => {
      for (const goOn of waiting.splice(0)) goOn();
    };
    if (result === 0 && coming.size > 0) seeWhatCame(tried);
    else tried();
  });
  shop.VantryPayAPIInit(...customer());
}

/**
 * The application has delivered all that was paid for. What the player has now tells whether that was his purchase, or he has
 * not paid: then he still hears what the application tells of it. Without the hall nobody knows.
 */
function seeWhatCame(done: () => void): void {
  askBelongings((areKnown) => {
    for (const [product, had] of areKnown ? coming : []) {
      coming.delete(product);
      if (hasCome(product, had)) {
        buyers.delete(product);
        showLate(product);
      } else MessageCenter.sendMessage(MessageIDS.MsgID_AskAnew, undefined, false);
    }
    done();
  });
}

/** Whether he has more than half of what it brings on top of what he had: he may have won or lost some since. */
function hasCome(product: string, had: Belongings): boolean {
  const now = belongings();
  const gained = (id: number) => (now.get(id) ?? 0) - (had.get(id) ?? 0);
  const row = shopItems.all().find(({ productID }) => productID === product);
  return row?.goods.some(({ id, num }) => gained(Number(id)) > num / 2) === true;
}

/** The application's shop. */
const inApp: PaymentService = {
  prices(products, done) {
    const shop = OvraManager.getInstance();
    shop.SetGetVantryPayInfoCallBack(({ ret, productInfo = [] }) => {
      const found = productInfo.map(({ productId, price }) => ({ productID: productId, price }));
      done(ret === '0' ? found : undefined);
    });
    openShop(() => shop.GetVantryPayInifo(products.join('&')));
  },

  pay(product, done) {
    if (coming.has(product)) {
      // When it comes now, the player is told so.
      const end = () => done(false, coming.has(product) ? NOT_DELIVERED_YET : CANCELLED);
      openShop(within(PATIENCE, end, end));
      return true;
    }
    const shop = OvraManager.getInstance();
    const isInTime = within(
      PATIENCE,
      () => {},
      () => buyers.get(product) === hear && hear(NOT_DELIVERED_YET),
      () => shop.wasAway(PATIENCE),
    );
    const had = unanswered.get(product) ?? belongings();
    const ask = () => {
      unanswered.set(product, had);
      report('purchase_concider');
      shop.VantryPay(...customer(), product);
    };
    // He is back before the answer, and touches it again.
    let isAgain = unanswered.has(product);
    const hear = (code: number) => {
      if (code === CANCELLED) report('purchase_cancel');
      if (code === CANCELLED && isAgain) {
        // That was about the first time.
        isAgain = false;
        ask();
        return;
      }
      isAgain = false; // he has been told how it ended
      isInTime();
      unanswered.delete(product);
      if (code === 0) report('purchase');
      if (code === NOT_DELIVERED_YET) coming.set(product, had);
      else coming.delete(product);
      done(code === 0, code);
    };
    buyers.set(product, hear);
    // It may come late, when another product has been asked for since.
    shop.SetVantryPayCallBack((code, answered = product) => buyers.get(answered)?.(code));
    if (!isAgain) ask();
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
