import { ConstDefine } from '@/core/const/ConstDefine';
import { GoodsCfgId } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS, type PayloadOf } from '@/core/event/MessageIDS';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import {
  BUBBLE_DEFAULT_SKIN_ID,
  DICE_DEFAULT_SKIN_ID,
  THEME_DEFAULT_SKIN_ID,
} from '@/core/session/PersonalInfoModel';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { toast } from '@/core/ui/toast';
import { ServerTime } from '@/core/util/ServerTime';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { consumeType, Goods } from '@/protocol/goods';
import type {
  CRspDispatchTreasureMsgPara,
  CRspFetchTreasureMsgPara,
  CRspOpenTreasureMsgPara,
  TRewardInfo,
} from '@/protocol/lobby/treasureChest';
import type { CRspGetItemInfo } from '@/protocol/platform/dbAssist';
import { textOf } from '@/text';
import { showInTurn } from './winnings';

const { goodsType, LUCKY_BOX_ID, THEME_EMOJI_ID } = ConstDefine;
/** The end of what lasts for ever. */
const FOREVERTYPE = -1;

/** Something that the player owns. Times are seconds since 1970 on the server's clock. */
export interface BackpackItemInfo {
  /** The hall's number of this entry; 0 for what everybody owns. */
  seq: number;
  name: string;
  num: number;
  itemID: number;
  /** A value of `goodsType`. */
  itemType: number;
  /** When the hall told of it. */
  serverTime: number;
  startTime: number;
  /** -1: for ever. */
  validTime: number;
  /** When a chest can be opened. */
  openTime?: number;
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The player puts on dice, a theme or a bubble; a tip may tell him so. */
    UseSkin: [skinId: number, isTold: boolean];
    /** He has put on other dice or another bubble. */
    RequestUpdateSkinInfo: undefined;
    /** The player got lucky boxes for staying. */
    DispatchTreasureMsgPara: [count: number];
    /** The player has got goods of these ids. */
    GoodsReceived: readonly (number | string)[];
    /** A chest was opened; its rewards are shown one after the other. */
    OpenTreasureMsgPara: [answer: InstanceType<typeof CRspOpenTreasureMsgPara>];
  }
}

const inBackpack = () => ({
  [goodsType.Dice]: [] as BackpackItemInfo[],
  [goodsType.Bubble]: [] as BackpackItemInfo[],
  [goodsType.Theme]: [] as BackpackItemInfo[],
  [goodsType.Prop]: [] as BackpackItemInfo[],
  [goodsType.ThemeEmoji]: [] as BackpackItemInfo[],
  [goodsType.LimitEmoji]: [] as BackpackItemInfo[],
  [goodsType.Gift]: [] as BackpackItemInfo[],
});
type Lists = { readonly [type: number]: BackpackItemInfo[] | undefined };

/** Kinds that vanish when their time is over; items stay and cannot be used. */
const vanishing: readonly number[] = [
  GoodsCfgId.Skin,
  GoodsCfgId.ThemeEmoji,
  GoodsCfgId.LimitEmoji,
  GoodsCfgId.Gift,
];

const goods = () => DataModelManager.getModel('GoodsModel');
const profile = () => DataModelManager.getModel('PersonalInfoModel');
const vanishes = ({ itemID }: BackpackItemInfo) =>
  vanishing.some((group) => goods().isGoodsType(itemID, group));

/** What the player owns and has put on. The hall holds it: without it he has the skins that everybody has. */
export class BackpackDataModel extends DataModelBase {
  /** The gems, as the profile has them. */
  readonly gemObj = {
    get num() {
      return profile().Gem;
    },
    set num(gems: number) {
      profile().Gem = gems;
    },
  };
  /** The chest that lies here; 0 when there is none. */
  treasureID = 0;
  /** What is in it, or what came out and has not been shown yet. */
  rewardInfoList: InstanceType<typeof TRewardInfo>[] = [];
  rewardInfoNum = 0;
  /** Games towards the chest for staying: played, and needed. */
  progress = 0;
  condition = 0;

  private lists: Lists = inBackpack();
  private itemMap = new Map<number, BackpackItemInfo>();

  /** Asks the hall for everything; calls back when it has answered. */
  getBackpackData(done?: (result: number, answer?: InstanceType<typeof CRspGetItemInfo>) => void): void {
    MirvoFacade.getHallManager().getBackpackItemInfo((result, answer) => {
      if (answer?.Result.tvalue === 0) this.take(answer);
      done?.(result, answer);
    });
  }

  /** Asks anew for what goods of these ids have changed: the coins, the backpack or both. */
  refreshProp(ids: readonly (number | string)[]): void {
    const areCoins = ids.map((id) => goods().isGoodsType(id, GoodsCfgId.Gold));
    if (areCoins.includes(true)) OnOnlyRefreshCoins();
    if (areCoins.includes(false)) this.getBackpackData();
  }

  /** All of a kind, or only what can be used now. */
  getDesignateList(type: number, onlyValid = false): BackpackItemInfo[] | null {
    const list = this.lists[type] ?? null;
    const now = ServerTime.now() / 1000;
    return onlyValid && list ? list.filter(({ validTime }) => validTime > now) : list;
  }

  /** What can be used of an id. Only gifts have several entries. */
  getItemDataById(type: number, id: number): BackpackItemInfo[] {
    const found = (this.getDesignateList(type, true) ?? []).filter(({ itemID }) => itemID === id);
    return type === goodsType.Gift ? found : found.slice(0, 1);
  }

  getItemNumById(type: number, id: number): number {
    return this.getItemDataById(type, id).reduce((sum, { num }) => sum + num, 0);
  }

  /** Of an id, what is to be used up first. */
  getFastestExpiredItemById(type: number, id: number): BackpackItemInfo | null {
    const [first, ...others] = this.getItemDataById(type, id);
    return (
      others.reduce(
        (soonest, item) => (item.validTime < soonest.validTime ? item : soonest),
        first as BackpackItemInfo,
      ) ?? null
    );
  }

  /** Everything that the hall told of, one entry an id. */
  getAll(): readonly BackpackItemInfo[] {
    return [...this.itemMap.values()];
  }

  /** Asks anew when the time of something is over: a skin that the player has on comes off. */
  dropExpired(): void {
    const now = ServerTime.now() / 1000;
    const isOver = (item: BackpackItemInfo) => item.validTime > 0 && item.validTime <= now && vanishes(item);
    if (this.getAll().some(isOver)) this.getBackpackData();
  }

  /** The entry of an id, whatever kind it is. */
  getItem(id: number): BackpackItemInfo | null {
    return this.itemMap.get(id) ?? null;
  }

  /** Cards that pay for items during a match. */
  get cardNum(): number {
    return this.getItem(Goods.itemCards)?.num ?? 0;
  }
  set cardNum(count: number) {
    const cards = this.getItem(Goods.itemCards);
    if (cards) cards.num = count;
  }

  // Skins

  constructor() {
    super();
    MessageCenter.addListen(this, this.onUseSkin, MessageIDS.MsgID_UseSkin);
    MessageCenter.addListen(this, this.forget, 'LoggedOut');
  }

  /** Who plays next on this device owns nothing of it. */
  private forget(): void {
    this.lists = inBackpack();
    this.itemMap = new Map();
    this.treasureID = 0;
    this.bubbleSkinId = BUBBLE_DEFAULT_SKIN_ID;
    this.diceSkinId = DICE_DEFAULT_SKIN_ID;
    this.themeSkinId = THEME_DEFAULT_SKIN_ID;
  }

  get bubbleSkinId(): number {
    return profile().skins.bubble;
  }
  set bubbleSkinId(id: number) {
    profile().skins.bubble = id;
  }

  get diceSkinId(): number {
    return profile().skins.dice;
  }
  set diceSkinId(id: number) {
    profile().skins.dice = id;
  }

  get themeSkinId(): number {
    return profile().skins.theme;
  }
  set themeSkinId(id: number) {
    profile().skins.theme = id;
  }

  /** The skin that is on of an item's kind. */
  getUsingSkinId({ itemType }: Pick<BackpackItemInfo, 'itemType'>): number | undefined {
    const { Dice, Bubble, Theme } = goodsType;
    if (itemType === Dice) return this.diceSkinId;
    return itemType === Bubble ? this.bubbleSkinId : itemType === Theme ? this.themeSkinId : undefined;
  }

  /** Puts a skin on, here and at the table. */
  private onUseSkin([skinId, isTold]: PayloadOf<'UseSkin'>): void {
    const style = goods().getGoodsStyle(GoodsCfgId.Skin, skinId);
    if (!style) {
      MirvoFacade.getLogger().info(`onUseSkin there is no skin ${skinId}`);
      return;
    }
    const kind = Number(style.type);
    if (kind === goodsType.Dice) this.diceSkinId = skinId;
    if (kind === goodsType.Bubble) this.bubbleSkinId = skinId;
    if (kind === goodsType.Theme) this.themeSkinId = skinId;
    if (isTold) {
      const hintText = textOf('Tips.Item_Use_Success', { skin: textOf(style.name) });
      toast(hintText);
    }
    DataModelManager.getModel('GameLocalRecordModel').reportClientBuff();
    if (kind !== goodsType.Theme) MessageCenter.sendMessage(MessageIDS.MsgID_RequestUpdateSkinInfo);
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdateBackpackItemList);
  }

  // Chests

  /** Asks for a chest for staying. */
  requestChest(): void {
    MirvoFacade.getHallManager().reqDispatchTreasureMsgPara((_, answer) =>
      this.rsqDispatchTreasureMsgPara(answer),
    );
  }

  /** Opens the chest that lies here, once: a slow answer has the player touch it again. */
  openChest(): void {
    const { treasureID } = this;
    if (treasureID === 0) return;
    this.treasureID = 0;
    MirvoFacade.getHallManager().reqOpenTreasureMsgPara(treasureID, (_, answer) => {
      if (answer?.ResultID.tvalue !== 0) this.treasureID ||= treasureID;
      this.rsqOpenTreasureMsgPara(answer);
    });
  }

  /** Takes the chests that the player has. The first one is on offer. */
  rsqFetchTreasureMsgPara(answer?: InstanceType<typeof CRspFetchTreasureMsgPara>): void {
    const [chest] = answer?.ResultID.tvalue === 0 ? answer.TreasureInfos.tvalue : [];
    const style = goods().getGoodsStyle(LUCKY_BOX_ID);
    if (!answer || !chest || answer.TreasureTotalNum.tvalue === 0) return;
    this.rewardInfoList = chest.RewardInfoList.tvalue;
    this.treasureID = chest.TreasureID.tvalue;
    if (this.treasureID === 0 || !style) return;
    this.add({
      seq: 0,
      name: textOf(style.name),
      num: answer.TreasureTotalNum.tvalue,
      itemID: LUCKY_BOX_ID,
      itemType: Number(style.type),
      serverTime: answer.ServerTime.tvalue,
      startTime: chest.StartTime.tvalue,
      validTime: chest.ExpireTime.tvalue,
      openTime: chest.OpenTime.tvalue,
    });
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdateBackpackItemList);
  }

  /** Takes a chest that was given for staying. */
  rsqDispatchTreasureMsgPara(answer?: InstanceType<typeof CRspDispatchTreasureMsgPara>): void {
    if (answer?.ResultID.tvalue !== 0) return;
    const { TreasureID, RewardInfoNum } = answer.TreasureInfo;
    this.treasureID = TreasureID.tvalue;
    this.rewardInfoNum = RewardInfoNum.tvalue;
    if (!this.treasureID || !this.rewardInfoNum) return;
    DataModelManager.getModel('GameLocalRecordModel').setRetainUserTreasureChest();
    MessageCenter.sendMessage(MessageIDS.MsgID_DispatchTreasureMsgPara, [this.rewardInfoNum], false);
  }

  /** Takes what was in the chest. */
  rsqOpenTreasureMsgPara(answer?: InstanceType<typeof CRspOpenTreasureMsgPara>): void {
    if (!answer) return; // the line was lost: the player hears what has become of it
    const rewards = answer.ResultID.tvalue === 0 ? answer.RewardInfoList.tvalue : [];
    if (rewards.length === 0) {
      const hintText = textOf('RetainUser.newsuserB_tips_getluckybox_openfail');
      toast(hintText);
      return;
    }
    this.rewardInfoList = rewards;
    MessageCenter.sendMessage(MessageIDS.MsgID_OpenTreasureMsgPara, [answer], false);
  }

  private take({ Item, ServerTime }: InstanceType<typeof CRspGetItemInfo>): void {
    this.lists = inBackpack();
    this.itemMap = new Map();
    let gems = 0;
    for (const { Seq, ID, Count, StartTime, ValidTime } of Item.tvalue) {
      const style = goods().getGoodsStyle(ID.tvalue);
      if (ID.tvalue === Goods.gems) gems = Count.tvalue;
      else if (!style) MirvoFacade.getLogger().info(`backpack: unknown goods ${ID.tvalue}`);
      else {
        const isForever = style.consumeType === consumeType.Perpetual;
        const item: BackpackItemInfo = {
          seq: Seq.tvalue,
          name: textOf(style.name),
          num: Count.tvalue,
          itemID: ID.tvalue,
          itemType: Number(style.type),
          serverTime: ServerTime.tvalue,
          startTime: StartTime.tvalue,
          validTime: isForever ? FOREVERTYPE : ValidTime.tvalue,
        };
        const isOver = style.consumeType === consumeType.Time && item.validTime <= item.serverTime;
        if (!isOver || !vanishes(item)) this.add(item);
      }
    }
    this.gemObj.num = gems;

    const worn = (id: number, usual: number) => (this.itemMap.has(id) ? id : usual);
    this.bubbleSkinId = worn(this.bubbleSkinId, BUBBLE_DEFAULT_SKIN_ID);
    this.diceSkinId = worn(this.diceSkinId, DICE_DEFAULT_SKIN_ID);
    this.themeSkinId = worn(this.themeSkinId, THEME_DEFAULT_SKIN_ID);
    this.addDefaultSkinItem();
    const { lists } = this;
    MirvoFacade.getHallManager().reqFetchTreasureMsgPara((_, answer) => {
      // Otherwise everything has been asked for anew meanwhile, these chests, too.
      if (lists === this.lists) this.rsqFetchTreasureMsgPara(answer);
    });
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdateBackpackItemList);
  }

  private add(item: BackpackItemInfo): void {
    this.lists[item.itemType]?.push(item);
    this.itemMap.set(item.itemID, item);
  }

  /** Adds what everybody owns. */
  private addDefaultSkinItem(): void {
    const own = (itemID: number, itemType: number, name: string) =>
      this.lists[itemType]?.push({
        ...{ seq: 0, name, num: 1, itemID, itemType, serverTime: 0, startTime: 0, validTime: FOREVERTYPE },
      });
    for (const id of [BUBBLE_DEFAULT_SKIN_ID, DICE_DEFAULT_SKIN_ID, THEME_DEFAULT_SKIN_ID]) {
      const style = goods().getGoodsStyle(GoodsCfgId.Skin, id);
      if (style) own(id, Number(style.type), textOf(style.name));
    }
    own(THEME_EMOJI_ID, goodsType.ThemeEmoji, textOf('GoodsName.GoodsName_Default'));
  }
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    BackpackDataModel: BackpackDataModel;
  }
}
DataModelManager.register('BackpackDataModel', BackpackDataModel);

const backpack = () => DataModelManager.getModel('BackpackDataModel');
MessageCenter.addListen(BackpackDataModel, () => backpack().getBackpackData(), 'ItemsChange');
MessageCenter.addListen(BackpackDataModel, (ids) => backpack().refreshProp(ids), 'GoodsReceived');

/** Shows what was in a chest, one thing after the other; who has begun to play meanwhile sees it when he is back. */
function showOpened(): void {
  const won = backpack().rewardInfoList.map(({ ItemID, ItemCount }) => ({
    id: ItemID.tvalue,
    count: ItemCount.tvalue,
  }));
  backpack().rewardInfoList = [];
  SceneManager.whenInLobby(() => showInTurn(won, OnOnlyRefreshCoins));
}
MessageCenter.addListen(BackpackDataModel, showOpened, MessageIDS.MsgID_OpenTreasureMsgPara);
