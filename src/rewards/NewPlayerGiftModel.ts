import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type {
  CRspGetNewPlayerGiftMsgPara,
  CRspQueryNewPlayerGiftMsgPara,
} from '@/protocol/lobby/activityCenter';
import { POWER_GIFT_ID } from '@/protocol/lobby/activityCenter';

type Reply<Class extends new () => unknown> = InstanceType<Class>;

/** A gift that a new player can earn once. */
export interface NewPlayerGift {
  giftID: number;
  /** 1 not earned yet, 2 earned and not taken. */
  status: number;
  itemNum: number;
  /** By item: its type, its id and how many. */
  type: number[];
  iD: number[];
  num: number[];
}

const Status = { notEarned: 1, notTaken: 2 };

/** The gifts that a new player can earn; the hall knows them. */
export class NewPlayerGiftModel extends DataModelBase {
  readonly GiftNewID = 10000;
  /** For the tutorial of power games. */
  readonly GiftPropsID = POWER_GIFT_ID;

  private readonly gifts = new Map<number, NewPlayerGift>();

  constructor() {
    super();
    MessageCenter.addListen(this, this.dataClear, MessageIDS.MsgID_MirvoLoginInfo);
    MessageCenter.addListen(this, this.refresh, MessageIDS.MsgID_AskAnew);
  }

  /** Asks whether the gift for the tutorial of power games has been earned and taken. */
  refresh(): void {
    MirvoFacade.getHallManager().reqQueryNewPlayerGiftMsgPara([this.GiftPropsID], (result, answer) => {
      if (answer) this.setServerQueryData(result, answer);
    });
  }

  /** Takes the hall's answer to a query. */
  setServerQueryData(result: number, reply: Reply<typeof CRspQueryNewPlayerGiftMsgPara>): void {
    if (result !== 0 || reply.ResultID.tvalue !== 0) this.refuse('query', result);
    else for (const gift of reply.GiftInfo.tvalue) this.take(gift);
  }

  /** Takes the state of a gift that was asked for. */
  setServerGetData(result: number, reply: Reply<typeof CRspGetNewPlayerGiftMsgPara>): void {
    if (result !== 0 || reply.ResultID.tvalue !== 0) this.refuse('get', result);
    else this.take(reply.GiftInfo);
  }

  getGiftData(giftId: number): NewPlayerGift | undefined {
    return this.gifts.get(giftId);
  }
  isGiftNoFinish(giftId: number): boolean {
    return this.getGiftData(giftId)?.status === Status.notEarned;
  }
  isGiftNoGet(giftId: number): boolean {
    return this.getGiftData(giftId)?.status === Status.notTaken;
  }

  /** Another account may have logged in. */
  dataClear(): void {
    this.gifts.clear();
  }

  private take(gift: Reply<typeof CRspGetNewPlayerGiftMsgPara>['GiftInfo']): void {
    const { GiftID, Status: status, ItemNum, Type, ID, Num } = gift;
    this.gifts.set(GiftID.tvalue, {
      giftID: GiftID.tvalue,
      status: status.tvalue,
      itemNum: ItemNum.tvalue,
      type: Array.from(Type.tvalue),
      iD: Array.from(ID.tvalue),
      num: Array.from(Num.tvalue),
    });
  }

  private refuse(request: string, result: number): void {
    MirvoFacade.getLogger().info(`NewPlayerGiftModel ${request} result = ${result}`);
  }
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    NewPlayerGiftModel: NewPlayerGiftModel;
  }
}
DataModelManager.register('NewPlayerGiftModel', NewPlayerGiftModel);
