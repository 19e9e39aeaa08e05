import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { sellsItems } from '@/core/const/gameModes';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { SelfMap } from '@/core/util/SelfMap';
import { clock } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';

/** What the game server offers of one kind, in the shape of its record. */
interface StoreItem {
  ID: { tvalue: number };
  Num: { tvalue: number };
  PayType: { tvalue: number };
  RemainNum: { tvalue: number };
  LimitNum: { tvalue: number };
  PriceLen: { tvalue: number };
  PriceList: { tvalue: ArrayLike<number> };
}

/** The server's offer for a match. */
export interface StoreOffer {
  ItemNum: { tvalue: number };
  StoreItems: { tvalue: readonly StoreItem[] };
}

/** One kind of item in the store of a match. Every purchase in a match has its own price. */
export class StoreEntry {
  readonly id: number;
  /** Items that one purchase brings. */
  readonly num: number;
  readonly payType: number;
  /** Purchases left, and allowed, in this match. */
  remainNum: number;
  readonly limitNum: number;
  readonly priceLen: number;
  /** In item cards, by purchase. */
  readonly priceList: readonly number[];

  constructor(item: StoreItem) {
    this.id = item.ID.tvalue;
    this.num = item.Num.tvalue;
    this.payType = item.PayType.tvalue;
    this.remainNum = item.RemainNum.tvalue;
    this.limitNum = item.LimitNum.tvalue;
    this.priceLen = item.PriceLen.tvalue;
    this.priceList = Array.from(item.PriceList.tvalue).slice(0, this.priceLen);
  }

  /** Of the next purchase; of the last one when none is left. */
  getPrice(): number {
    const next = this.remainNum > 0 ? this.limitNum - this.remainNum : this.priceList.length - 1;
    return this.priceList[next] ?? 0;
  }
}

/** The store in which items are bought during an online match. */
export class GamePropsModel extends DataModelBase {
  readonly storeMap = new SelfMap<number, StoreEntry>();
  /** Kind of the last purchase; 0 none. */
  buyID = 0;
  /** A purchase waits for the server's answer. */
  isRequesting = false;
  /** How often a day the player is told that he can buy. */
  propBuyHint: { ShowNum: number } | null = null;

  private readonly game = DataModelManager.getModel('GameInfoModel');

  /** Takes the server's offer. An answer that was waited for does not come any more. */
  init(offer: StoreOffer): void {
    for (const item of offer.StoreItems.tvalue.slice(0, offer.ItemNum.tvalue)) {
      const entry = new StoreEntry(item);
      this.storeMap.set(entry.id, entry);
    }
    this.propBuyHint = CommonCfgModel.getCommonDataByKey('PropBuyHint');
    this.isRequesting = false;
  }

  getPropsInfo(id: number): StoreEntry | null {
    return this.storeMap.get(id);
  }

  buyItemInStore(id: number): void {
    const entry = this.getPropsInfo(id);
    if (!entry || this.isRequesting || this.game.isServerBreak) return;
    if (DataModelManager.getModel('BackpackDataModel').cardNum < entry.getPrice()) {
      this.offerCards();
      return;
    }
    this.buyID = id;
    this.isRequesting = true;
    MirvoFacade.getGameSoManager().requestBuyItemInStore(id, entry.num, entry.getPrice());
  }

  private offerCards(): void {
    const windows = UIManager.getInstance();
    if (this.game.gameStartTime !== 0) {
      windows.ShowWindow(windowID.WindowID_MysteryShopPanel);
      return;
    }
    windows.CommonOpenShopAlert({
      tipContent: textOf('label_text.Common_Game_itemcard_notenought'),
      selectGoodType: ConstDefine.goodsType.Prop,
    });
  }

  /** Tells the player that he can buy, some times a day. Beginners have other things to learn. */
  showHint(): void {
    const { propBuyHint, game } = this;
    const isBeginner = DataModelManager.getModel('ClassicGuideModel').isNeedPrompt;
    if (!sellsItems(game.mode) || !propBuyHint || isBeginner) return;
    const now = new Date(clock.now());
    // The month counts from 0.
    const today = [now.getFullYear(), now.getMonth(), now.getDate()].join('/');
    const key = `PropBuyHint,${game.userUin}`;
    const [day, count] = (LocalManager.getString(key) ?? '').split(',');
    const shown = day === today ? Number(count) || 0 : 0;
    if (shown >= propBuyHint.ShowNum) return;
    LocalManager.setString(key, [today, shown + 1].join(','));
    MessageCenter.sendMessage(MessageIDS.MsgID_ShowPropBuyHint, this.getHintText());
  }

  getHintText(): string {
    return textOf('label_text.Game_Common_Tip3');
  }
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    GamePropsModel: GamePropsModel;
  }
}
DataModelManager.register('GamePropsModel', GamePropsModel);
