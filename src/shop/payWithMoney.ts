import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { tell } from '@/core/ui/tell';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { after } from '@/core/util/after';
import { CANCELLED, NOT_DELIVERED_YET } from '@/hosts/purchases';
import { textOf } from '@/text';
import { paymentService } from './payments';

/** The payment service delivers a moment after it was paid: the seconds after which the game looks for it. */
const LOOKS = [1, 2, 3];

/** Sells a product for money, and tells the player what came of it. `failed` is called when he has got nothing. */
export function payWithMoney(productID: string, paid: () => void, failed: () => void = () => {}): void {
  const windows = UIManager.getInstance();
  const service = paymentService();
  if (!service) {
    toast(textOf('AlertText.Store_Open_Failed'));
    failed();
    return;
  }
  const isThere = SceneManager.noteScene();
  // Nobody pays twice because the answer takes long.
  windows.showLoading({ showDelay: 1, closeTime: 30 });
  const isAsked = service.pay(productID, (isPaid, code) => {
    windows.hideLoading();
    if (!isPaid) {
      if (code === NOT_DELIVERED_YET) tell(textOf('Shop.Shop_Buy_ItemFail'));
      else if (code !== CANCELLED) tell(`${textOf('Shop.Shop_Buy_Fail')} (${code})`);
      failed();
      return;
    }
    // The application may have said first that it comes later.
    windows.takeBack(textOf('Shop.Shop_Buy_ItemFail'));
    MessageCenter.sendMessage(MessageIDS.MsgID_CloseMysteryShopPanel);
    toast(textOf('Shop.Shop_Buy_Success_Prop'));
    for (const seconds of LOOKS) after(seconds, fetchBelongings);
    if (isThere()) paid();
    // He may have begun to play since, and what he wanted to go on to would take him away.
    else SceneManager.whenInLobby(paid);
  });
  if (isAsked) return;
  windows.hideLoading();
  failed();
}

/** Asks for what the player owns now; a match then shows how many item cards he has. */
export function fetchBelongings(): void {
  OnOnlyRefreshCoins();
  DataModelManager.getModel('BackpackDataModel').getBackpackData(() =>
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePropBuyInfo),
  );
}

// What was paid for may have come while the line was gone.
MessageCenter.addListen(payWithMoney, fetchBelongings, MessageIDS.MsgID_HallIsBack);
