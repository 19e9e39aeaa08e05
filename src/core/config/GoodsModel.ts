import { isShowVersion } from '@/core/util/Version';
import { ConstDefine } from '../const/ConstDefine';
import { GoodsCfgId } from '../const/PublicEnum';
import { DataModelBase } from '../model/DataModelBase';
import { DataModelManager } from '../model/DataModelManager';
import { loadTable } from './loadTable';

type Id = number | string;

/** One kind of goods, as it is shown. */
export interface GoodsStyle {
  id: Id;
  /** Language keys. */
  name: string;
  describe?: string;
  /** A value of `goodsType`; of coins, the place where they are shown. */
  type: Id;
  /** Its picture in the atlas "goods". */
  localUrl?: string;
  /** The address of another one. */
  serverUrl?: string;
  /** Names what it is given as. */
  awardName?: string;
  /** Names the pictures of a skin. */
  animationName?: string;
  /** Text colour of a chat bubble. */
  color?: string;
  /** The counts that it stands for: from `min`, up to but without `max`; no end when that is -1. */
  min?: number;
  max?: number;
  /** How it is used up: a value of `consumeType`. */
  consumeType?: number;
  /** The versions that show it. */
  version?: string;
  /** Of a gift for the chat: its price in gems, its shelf in the shop, and 1 where its giver's name runs across. */
  price?: number;
  tabType?: number;
  marqueeType?: number;
}

interface Group {
  id: number;
  itemStyle: { style: GoodsStyle[] };
}

/** The catalogue of everything that the player can own. */
export class GoodsModel extends DataModelBase {
  private groups: Group[] = [];

  loadGoodsSetting(done?: () => void): void {
    loadTable<Group[]>(ConstDefine.ConfigsType.GoodsCfg, (groups) => {
      this.groups = Object.values(groups);
      done?.();
    });
  }

  /** The goods of an id, or a group's goods of a style id; absent when this version does not show them. */
  getGoodsStyle(id: Id, styleId: Id = 0): GoodsStyle | undefined {
    const group = this.groupOf(id);
    if (group) return shown(withId(group, styleId) ?? withId(group, 0));
    // The coins' own ids are only numbers in their group.
    const others = this.groups.filter((other) => other.id !== GoodsCfgId.Gold);
    return shown(others.flatMap(({ itemStyle }) => itemStyle.style).findLast((style) => same(style.id, id)));
  }

  /** The goods of an id, or those of a group that stand for so many. */
  CountGetStyle(id: Id, count: number): GoodsStyle | undefined {
    const group = this.groupOf(id);
    if (!group) return this.getGoodsStyle(id);
    return shown(group.find(({ min = 0, max = 0 }) => min <= count && (count < max || max === -1)));
  }

  /** The first of a group's goods that is of a type, or the goods of an id. */
  typeGetStyle(id: Id, type: Id): GoodsStyle | undefined {
    const group = this.groupOf(id);
    return group ? shown(group.find((style) => same(style.type, type))) : this.getGoodsStyle(id);
  }

  /** Whether an id is that of a group or of something in it. */
  isGoodsType(id: Id, group: Id): boolean {
    return same(id, group) || withId(this.groupOf(group) ?? [], id) !== undefined;
  }

  /** The gifts that are sold, by their shelf. */
  getGiftList(): Map<number, GoodsStyle[]> {
    const shelves = new Map<number, GoodsStyle[]>();
    for (const gift of this.groupOf(GoodsCfgId.Gift) ?? []) {
      const { tabType = 1, price = 0 } = gift;
      if (price > 0 && shown(gift)) shelves.set(tabType, [...(shelves.get(tabType) ?? []), gift]);
    }
    return shelves;
  }

  private groupOf(id: Id): GoodsStyle[] | undefined {
    return this.groups.find((group) => same(group.id, id))?.itemStyle.style;
  }
}

/** Ids come as numbers and as texts. */
const same = (one: Id, other: Id) => String(one) === String(other);
const withId = (styles: GoodsStyle[], id: Id) => styles.find((style) => same(style.id, id));
const shown = (style?: GoodsStyle) => (style && isShowVersion(style.version) ? style : undefined);

declare module '../model/DataModelManager' {
  interface DataModels {
    GoodsModel: GoodsModel;
  }
}
DataModelManager.register('GoodsModel', GoodsModel);
