import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import type { CNotifyGiveGiftOnTableBZQPara } from '@/protocol/gamesvr';

/** A present that was given at the table. */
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

/** The presents of a table. */
export class charmModel extends DataModelBase {
  /** Why the last present was not given. */
  charmSendResult = 0;
  /** The last one that was. */
  lastGift?: Gift;

  /** Keeps a present that the server has told of. */
  AfterSend(notice: InstanceType<typeof CNotifyGiveGiftOnTableBZQPara>): Gift {
    this.lastGift = {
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
    return this.lastGift;
  }
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    charmModel: charmModel;
  }
}
DataModelManager.register('charmModel', charmModel);
