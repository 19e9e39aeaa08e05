import { loadTable } from '@/core/config/loadTable';
import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SpineManager } from '@/core/res/SpineManager';
import { resources } from '@/engine';
import type { CNotifyGiveGiftOnTableBZQPara } from '@/protocol/gamesvr';
import { gemGifts } from '@/protocol/goods';

/** Something that a player can throw at another one's seat. */
export interface CharmGift {
  id: number;
  /** Names its animation, the prefab of that, and its sound. */
  animation: string;
  /** Its picture. */
  atlasname: string;
  /** How many are thrown at once, and the seconds between them. */
  giftCount: number;
  timeInterval: number;
  /** What several at once are called on the way. */
  NewGiftId: number;
  /** Holds the digits of what it is paid with (`CharmBuyType`). */
  buyType?: string | number;
}

/** How the gifts for gems are shown: their animations and pictures. */
const looks = [
  ['matongun', 'stick'],
  ['pisa', 'pizza'],
  ['penqi', 'graffiti'],
  ['jidan', 'egg'],
] as const;

/** Tables may leave them out. */
const giftsForGems = gemGifts.map((gift, index): CharmGift => {
  const [animation, picture] = looks[index] ?? looks[0];
  const { Gem } = ConstDefine.CharmBuyType;
  return { ...gift, animation, atlasname: `img_gift_${picture}_playing`, timeInterval: 0.1, buyType: Gem };
});

/** A gift that was given at the table. */
export interface Gift {
  TableID: number;
  RoomID: number;
  SrcUin: number;
  DstUin: number;
  ItemID: number;
  /** What it has changed, and made, of the charm of both. */
  SrcCharmChg: number;
  DstCharmChg: number;
  SrcCharmChgResult: number;
  DstCharmChgResult: number;
  SrcNickName: string;
  SrcAccountType: number;
  SrcClientType: number;
}

/** The gifts that players throw at each other during an online match. */
export class charmModel extends DataModelBase {
  /** All that can be thrown, in the order of the table. */
  CharmItemsCfgData: readonly CharmGift[] = [];
  /** What the player has thrown and the server has not answered yet: the seat, and the id that was sent. */
  playerList: { id: number; itemID: number }[] = [];
  /** Why a gift was not given, the last time. */
  charmSendResult = -1;
  /** The last gift that was. */
  sendSuccObjs?: Gift;

  /** Takes the table as it stands, and has the animations ready. */
  loadCharmSetting(): void {
    loadTable<CharmGift[]>(ConstDefine.ConfigsType.CharmGiftCfg, (table) => {
      const missing = giftsForGems.filter(({ id }) => !table.some((gift) => gift.id === id));
      this.CharmItemsCfgData = [...table, ...missing];
      const prefab = ({ animation }: CharmGift) => SpineManager.getInstance().getCharmPrefabUrl(animation);
      resources.prefetch(this.CharmItemsCfgData.map((gift) => [prefab(gift), 'prefab']));
    });
  }

  getCharmData(id: number): CharmGift | undefined {
    return this.CharmItemsCfgData.find((gift) => gift.id === id);
  }

  /** The gift that an id on the way stands for, and how many are thrown. */
  thrownBy(itemId: number): { gift: CharmGift | undefined; count: number } {
    const several = this.CharmItemsCfgData.find(({ NewGiftId }) => NewGiftId === itemId);
    return several
      ? { gift: several, count: several.giftCount }
      : { gift: this.getCharmData(itemId), count: 1 };
  }

  /** Keeps a gift that the server has told of. */
  AfterSend(notice: InstanceType<typeof CNotifyGiveGiftOnTableBZQPara>): Gift {
    this.sendSuccObjs = {
      TableID: notice.TableID.tvalue,
      RoomID: notice.RoomID.tvalue,
      SrcUin: notice.SrcUin.tvalue,
      DstUin: notice.DstUin.tvalue,
      ItemID: notice.ItemID.tvalue,
      SrcCharmChg: notice.SrcCharmChg.tvalue,
      DstCharmChg: notice.DstCharmChg.tvalue,
      SrcCharmChgResult: notice.SrcCharmChgResult.tvalue,
      DstCharmChgResult: notice.DstCharmChgResult.tvalue,
      SrcNickName: notice.SrcNickName.tvalue,
      SrcAccountType: notice.SrcAccountType.tvalue,
      SrcClientType: notice.SrcClientType.tvalue,
    };
    return this.sendSuccObjs;
  }
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    charmModel: charmModel;
  }
}
DataModelManager.register('charmModel', charmModel);
