import { ConstDefine } from '@/core/const/ConstDefine';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { resources } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { BackpackItemInfo } from '@/shop/BackpackDataModel';
import {
  EmojiID,
  EmojiLocalConfig,
  GiftLocalConfig,
  limitedEmoji,
  limitedEmojiFrame,
  type Offset,
  type PackConfig,
} from '@/shop/emojiTables';
import { type ShopItem, shopItems } from '@/shop/shopItems';

const { EmojiType, goodsType } = ConstDefine;
const DAY = 86_400_000;

interface CommonSet {
  EmoType: typeof EmojiType.Common;
  EmoId: number;
}

/** Eight emoji that are sold together, for a time. */
export interface ThemePack {
  EmoType: typeof EmojiType.Dynamic;
  EmoId: number;
  EmoNum: number;
  EmoTalkIDs: readonly number[];
  /** Its row in the shop. */
  EmoProductID: string;
  readonly EmoPrice: number;
  /** A value of `ShopBuyType`. */
  EmoBuyType: number;
  /** How long one purchase lasts, in ms. */
  EmoUseTime: number;
  /** What the player has of it. */
  EmoBackPackData?: BackpackItemInfo;
}

export interface LimitedEmojiEntry {
  SpecialId: number;
  SpecialBackPackData: BackpackItemInfo;
  SprcialTalkID: number;
}

/** The emoji that the player was given for a time. */
export interface LimitedSet {
  EmoType: typeof EmojiType.Special;
  EmoId: number;
  EmoNum: number;
  EmoSpecialIdList: LimitedEmojiEntry[];
}

export type EmojiSetEntry = CommonSet | ThemePack | LimitedSet;
export type MovingSet = ThemePack | LimitedSet;

/** An animation: its prefab, the clip, and where it plays. */
export interface EmojiAnimation {
  aniName: string;
  emoUrl: string;
  emoPos: Offset;
}

export interface GiftAnimation {
  aniName: string;
  /** s */
  aniTime?: number;
  giftUrl: string;
  giftPos: Offset;
  soundName: string;
}

/** What a number of the table talk stands for. */
export interface TalkEmoji {
  isThemeEmoji: boolean;
  isLimitEmoji: boolean;
  /** Its place in the pack. */
  index: number;
  /** The pack, or the limited emoji. */
  itemId: number;
}

const backpack = () => DataModelManager.getModel('BackpackDataModel');

function packConfig(id: number): PackConfig | null {
  const config = EmojiLocalConfig[id];
  if (config?.Type === EmojiType.Dynamic) return config;
  MirvoFacade.getLogger().info(`EmojiModel: there is no pack ${id}`);
  return null;
}

/** Everything besides text that can be said in the chats: emoji and gifts. */
export class EmojiModel extends DataModelBase {
  /** In the order of the pickers. An entry stays the same object for the whole run. */
  readonly ChatEmojiList: EmojiSetEntry[] = [];
  /** The animations are on their way, or here. */
  private InitPrefab = false;

  constructor() {
    super();
    MessageCenter.addListen(this, this.HandleEmoji, MessageIDS.MsgID_UpdateBackpackItemList);
  }

  getEmojiData(): readonly EmojiSetEntry[] {
    if (this.ChatEmojiList.length === 0) this.HandleEmoji();
    return this.ChatEmojiList;
  }

  getEmojiDataById(id: number | string): EmojiSetEntry | null {
    return this.ChatEmojiList.find(({ EmoId }) => EmoId === Number(id)) ?? null;
  }

  /** Takes what the shop sells and what the player has now. */
  HandleEmoji(): void {
    const list = this.ChatEmojiList;
    if (!this.getEmojiDataById(EmojiID.Common)) {
      list.push({ EmoType: EmojiType.Common, EmoId: EmojiID.Common });
    }
    for (const item of shopItems.onSale(goodsType.ThemeEmoji)) this.takePack(item);
    this.takeLimited();
    this.preload();
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdateEmojiData);
  }

  private takePack(item: ShopItem): void {
    const id = Number(item.minuteKey);
    const config = packConfig(id);
    if (!config) return;
    let pack = this.getEmojiDataById(id) as ThemePack | null;
    if (!pack) {
      pack = {
        EmoType: EmojiType.Dynamic,
        EmoId: id,
        EmoNum: config.PrefabName.length,
        EmoTalkIDs: config.TalkIDs,
        EmoProductID: item.productID,
        get EmoPrice() {
          return shopItems.priceOf(item.productID);
        },
        EmoBuyType: item.buyType[0] ?? ConstDefine.ShopBuyType.Gem,
        EmoUseTime: DAY * item.curNum,
      };
      this.ChatEmojiList.push(pack);
    }
    pack.EmoBackPackData = backpack().getItemDataById(goodsType.ThemeEmoji, id)[0];
  }

  private takeLimited(): void {
    let set = this.getEmojiDataById(EmojiID.SpecialLimit) as LimitedSet | null;
    if (!set) {
      set = { EmoType: EmojiType.Special, EmoId: EmojiID.SpecialLimit, EmoNum: 0, EmoSpecialIdList: [] };
      this.ChatEmojiList.push(set);
    }
    const held = backpack().getDesignateList(goodsType.LimitEmoji, true) ?? [];
    set.EmoSpecialIdList = held.flatMap((item) => {
      const emoji = limitedEmoji.AnimationInfo[item.itemID];
      if (!emoji) return [];
      return { SpecialId: item.itemID, SpecialBackPackData: item, SprcialTalkID: emoji.TalkID };
    });
    set.EmoNum = set.EmoSpecialIdList.length;
  }

  /** Has all animations ready, once, behind everything that is needed sooner. */
  private preload(): void {
    if (this.InitPrefab) return;
    this.InitPrefab = true;
    const configs = Object.values(EmojiLocalConfig);
    const paths = configs.flatMap((config) => {
      if (config.Type === EmojiType.Common) return [];
      const names =
        config.Type === EmojiType.Dynamic
          ? config.PrefabName
          : Object.values(config.AnimationInfo).map(({ PrefabName }) => PrefabName);
      return names.map((name) => `${config.PrefabPath}/${name}`);
    });
    const gifts = Object.values(GiftLocalConfig.AnimationInfo);
    paths.push(...gifts.map(({ PrefabName }) => `${GiftLocalConfig.PrefabPath}/${PrefabName}`));
    resources.prefetch(paths.map((path) => [path, 'prefab']));
  }

  // What others have sent

  checkEmojiByTalkId(talkId: number): TalkEmoji {
    for (const [id, config] of Object.entries(EmojiLocalConfig)) {
      if (config.Type === EmojiType.Dynamic && config.TalkIDs.includes(talkId)) {
        const index = config.TalkIDs.indexOf(talkId);
        return { isThemeEmoji: true, isLimitEmoji: false, index, itemId: Number(id) };
      }
    }
    const emoji = Object.entries(limitedEmoji.AnimationInfo).find(([, { TalkID }]) => TalkID === talkId);
    return { isThemeEmoji: false, isLimitEmoji: !!emoji, index: 0, itemId: Number(emoji?.[0] ?? 0) };
  }

  getThemeEmojiAnimationInfo(id: number, index: number): EmojiAnimation | null {
    const config = packConfig(id);
    const name = config?.PrefabName[index];
    if (!config || !name) return null;
    const { AnimationName, AnimationPos, PrefabPath } = config;
    return {
      aniName: AnimationName[index] ?? AnimationName[0] ?? '',
      emoUrl: `${PrefabPath}/${name}`,
      emoPos: AnimationPos[index] ?? AnimationPos[0] ?? [0, 0],
    };
  }

  getLimitEmojiAnimationInfo(id: number): EmojiAnimation | null {
    const emoji = limitedEmoji.AnimationInfo[id];
    if (!emoji) return null;
    const { AnimationName, AnimationPos, PrefabName } = emoji;
    return {
      aniName: AnimationName,
      emoUrl: `${limitedEmoji.PrefabPath}/${PrefabName}`,
      emoPos: AnimationPos,
    };
  }

  getGiftAnimationInfo(id: number): GiftAnimation | null {
    const gift = GiftLocalConfig.AnimationInfo[id];
    if (!gift) return null;
    const { AnimationName, AnimationTime, AnimationPos, PrefabName } = gift;
    return {
      aniName: AnimationName,
      aniTime: AnimationTime,
      giftUrl: `${GiftLocalConfig.PrefabPath}/${PrefabName}`,
      giftPos: AnimationPos,
      soundName: PrefabName,
    };
  }

  // Names of pictures; null where there is none

  /** An emoji of a pack; without an index, the one that stands for the pack. */
  getThemeEmojiSprite(id: number, index?: number): string | null {
    const config = packConfig(id);
    const name = config?.PrefabName[index ?? config.DefaultSpr];
    return config && name ? `${config.AtlasPath}/${name}` : null;
  }

  /** A limited emoji; without an id, the one that stands for all. */
  getLimitEmojiSprite(id = limitedEmoji.DefaultSpecialId): string | null {
    return limitedEmojiFrame(id);
  }

  getGiftSprite(id: number): string | null {
    const gift = GiftLocalConfig.AnimationInfo[id];
    return gift ? `${GiftLocalConfig.AtlasPath}/${gift.PrefabName}` : null;
  }
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    EmojiModel: EmojiModel;
  }
}
DataModelManager.register('EmojiModel', EmojiModel);
