import { loadTable } from '@/core/config/loadTable';
import { ConstDefine } from '@/core/const/ConstDefine';
import type { PopGiftBagSceneType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { SceneManager } from '@/core/scene/SceneManager';
import { PopupsController } from '@/core/ui/PopupsController';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { ServerTime } from '@/core/util/ServerTime';
import { environment } from '@/engine';
import type { PurchaseLimitsReply } from '@/hall/webServices';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';
import { packCounts } from './packCounts';
import { payWithMoney } from './payWithMoney';
import { VantryFbModel } from './VantryFbModel';
import { showInTurn } from './winnings';

/** Where a pack opens by itself. */
interface PackScene {
  Type: PopGiftBagSceneType;
  /** The room that it is bound to; -1 for any. */
  SceneID: number;
  /** How often a day it opens there, or a week in the week's scene; -1 without an end. */
  Num: number;
}

/** Several goods that are sold together, for money. */
export interface GiftPack {
  /** Also its product at the payment service. */
  GiftID: string;
  /** Names how often it can be bought; -1 for as often as the player likes. */
  LimitID: number;
  /** Addresses of its picture, by language. */
  ENBgUrl?: string;
  HIBgUrl?: string;
  INBgUrl?: string;
  FRBgUrl?: string;
  ARBgUrl?: string;
  LASBgUrl?: string;
  BPHIBgUrl?: string;
  /** Seconds since 1970; -1 for no bound. */
  BeginTime: number;
  EndTime: number;
  /** Whether the player sees how many hours are left. */
  IsShowTime: boolean;
  Reward: { ItemID: string; ItemCount: string }[];
  Scene: PackScene[];
}

type PurchaseLimit = NonNullable<PurchaseLimitsReply['limit_info']>[number];

const NONE = -1;

let packs: readonly GiftPack[] = [];
const limits = new Map<number, PurchaseLimit>();

const seconds = () => ServerTime.now() / 1000;
const log = (text: string) => MirvoFacade.getLogger().info(`PopGiftBagModel ${text}`);

/** The gift packs. They are sold by the Instant Games host alone, and open by themselves on some occasions. */
export const PopGiftBagModel = {
  InitDataModel(): void {
    loadTable<{ Gift: GiftPack[] }>(ConstDefine.ConfigsType.PopGiftBagCfg, ({ Gift }) => {
      packs = Gift;
      PopGiftBagModel.InitLimit();
    });
  },

  /** Asks how often each pack can still be bought. */
  InitLimit(): void {
    if (packs.length === 0) return;
    askLimits(
      packs.map(({ LimitID }) => LimitID),
      (records) => {
        for (const record of records) limits.set(record.limit_id, record);
      },
    );
  },

  /** Has the packs open that are due on an occasion, one after the other; `room` is the row of the player's room. */
  ShowPanel(occasion: PopGiftBagSceneType, room = NONE): void {
    if (environment.system === 'ios' || VantryFbModel.getProductData().length === 0) return;
    const counts = packCounts(occasion);
    for (const pack of packs) {
      for (const scene of pack.Scene.filter(({ Type }) => Type === occasion)) {
        if (!isDue(pack, scene, room, counts.get(pack.GiftID))) continue;
        if (scene.Num !== NONE) counts.add(pack.GiftID);
        PopupsController.getInstance().addShowPopup({
          windowId: windowID.WindowID_PopGiftBagPanel,
          arg: pack.GiftID,
        });
      }
    }
  },

  GetCurWindowInfo: (giftID: string): GiftPack | undefined =>
    packs.findLast(({ GiftID }) => GiftID === giftID),

  GetGiftBagLimitInfo: (limitID: number): PurchaseLimit | undefined => limits.get(limitID),

  /** Whether what has this limit can still be bought; what the servers have not told of cannot. */
  isLimit: (limitID: number): boolean => purchasesLeft(limits.get(limitID)) > 0,

  /** Whether now lies between two times, in seconds since 1970. */
  IsShowTime(begin: number, end: number): boolean {
    const now = seconds();
    return (begin === NONE || begin <= now) && (end === NONE || end > now);
  },

  /** Hours until a time: whole ones, and parts of the last. */
  TimeFormat(end: number): number {
    const hours = Math.max(0, (end - seconds()) / 3600);
    return hours < 1 ? Math.round(hours * 1000) / 1000 : Math.floor(hours);
  },

  /** Absent when the host does not sell it. */
  ToShowPrice: ({ GiftID }: Pick<GiftPack, 'GiftID'>): string | undefined => VantryFbModel.priceOf(GiftID),

  /** Asks whether a pack can be bought now; `failed` is called when the servers don't tell. */
  CheckBuyCount({ LimitID }: GiftPack, done: (isAllowed: boolean) => void, failed?: () => void): void {
    if (LimitID === NONE) {
      done(true);
      return;
    }
    const decide = ([record]: readonly PurchaseLimit[]) => {
      const known = limits.get(LimitID);
      log(`limit ${LimitID}: ${purchasesLeft(record)} left, ${purchasesLeft(known)} known`);
      const isAllowed = purchasesLeft(record) > 0 && purchasesLeft(known) > 0;
      const [rule] = known?.rule_info ?? [];
      if (!isAllowed && rule) rule.limit_data = 0;
      done(isAllowed);
    };
    askLimits([LimitID], decide, failed);
  },

  /** Sells a pack, if it can still be bought, and shows what was in it. */
  CheckCountToBuy(pack: GiftPack, paid: () => void = () => {}, failed: () => void = () => {}): void {
    const windows = UIManager.getInstance();
    const refuse = (reason: string) => {
      windows.hideLoading();
      toast(textOf(reason));
      failed();
    };
    const sell = (isAllowed: boolean) => {
      if (!isAllowed || PopGiftBagModel.ToShowPrice(pack) === undefined) {
        refuse('Shop.Shop_Buy_Fail');
        return;
      }
      const ended = () => {
        // Until the servers say what came of it, it counts as bought.
        const [rule] = limits.get(pack.LimitID)?.rule_info ?? [];
        if (rule) rule.cur_data++;
        PopGiftBagModel.InitLimit();
      };
      payWithMoney(
        pack.GiftID,
        () => {
          ended();
          showContents(pack);
          paid();
        },
        () => {
          ended();
          failed();
        },
      );
    };
    // Its window is gone: without this he would play on, and be asked for money in his match.
    windows.showLoading({ showDelay: 1, closeTime: 30 });
    PopGiftBagModel.CheckBuyCount(pack, sell, () => refuse('AlertText.Common_Netword_Fail'));
  },
};

function showContents({ Reward }: GiftPack): void {
  showInTurn(Reward.map(({ ItemID, ItemCount }) => ({ id: Number(ItemID), count: Number(ItemCount) })));
}

MessageCenter.addListen(
  PopGiftBagModel,
  (product) => {
    const pack = PopGiftBagModel.GetCurWindowInfo(product);
    if (!pack) return;
    PopGiftBagModel.InitLimit();
    SceneManager.whenInLobby(() => showContents(pack));
  },
  'CameLate',
);

function askLimits(
  ids: readonly number[],
  done: (records: readonly PurchaseLimit[]) => void,
  failed?: () => void,
): void {
  MirvoFacade.getHallManager().reqPopGiftBag(ids.join(';'), (result, answer) => {
    if (result === 0 && answer?.result === 0) done(answer.limit_info ?? []);
    else failed?.();
  });
}

/** Only the first rule counts. */
function purchasesLeft(record?: PurchaseLimit): number {
  const [rule] = record?.rule_info ?? [];
  return rule ? rule.limit_data - rule.cur_data : 0;
}

function isDue(
  { GiftID, LimitID, BeginTime, EndTime }: GiftPack,
  scene: PackScene,
  room: number,
  count: number,
): boolean {
  const isFresh = scene.Num === NONE || count < scene.Num;
  const isHere = scene.SceneID === NONE || scene.SceneID === room;
  const isOnSale = PopGiftBagModel.IsShowTime(BeginTime, EndTime);
  const isLeft = PopGiftBagModel.isLimit(LimitID);
  log(`${GiftID}: shown ${count} times, due ${[isFresh, isHere, isOnSale, isLeft]}`);
  return isFresh && isHere && isOnSale && isLeft;
}
