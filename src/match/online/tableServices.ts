import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { getNextUniqID } from '@/mirvo/head';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import * as svr from '@/protocol/gamesvr';
import { MsgHead, msgtype } from '@/protocol/heads';
import type { QvBuffer } from '@/records';
import '../gifts/charmModel';
import { tellNewPrice } from '@/shop/newPrice';
import type { Gift } from '../gifts/charmModel';
import { isHeard } from './seatNotices';

// Presents and talk at a table.

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** Why a present was not given. */
    charmResult: number;
    /** Somebody at the table has given a present. */
    Updatecharm: Gift;
  }
}

/** A message of the game server that the connection leaves to the game; its body begins at `pos`. */
export interface UnreadMessage {
  msgid: number;
  buffer: QvBuffer;
  pos: number;
}

/** UTF-16 units of the giver's name. */
const NAME_LENGTH = 16;

/** Gives 0 when the request has left. */
export function sendCharmGift(toUin: number, tableId: number, itemId: number, Price = -1): number {
  const { nickname } = MirvoFacade.getCore().getSelfInfoData();
  const request = new svr.CRequestGiveGiftOnTableBZQPara().fill({
    DstUin: toUin,
    TableID: tableId,
    ItemID: itemId,
    // An emoji that the cut would halve is left out.
    SrcNickName: nickname.slice(0, NAME_LENGTH).replace(/[\uD800-\uDBFF]$/, ''),
    Price,
  });
  const head = new MsgHead().fill({
    MsgID: request.msgid,
    MsgType: msgtype.Request,
    MsgSeq: getNextUniqID(),
    DstFE: svr.CRequestGiveGiftOnTableBZQPara.server,
  });
  return MirvoFacade.getCore().sendMessageToMainSvr(head, request);
}

export function sendGiftMass({ msgid, buffer, pos }: UnreadMessage): void {
  const charm = DataModelManager.getModel('charmModel');
  if (msgid === svr.MSGID_C2S_BZQ_GIVE_GIFT_ONTABLE) {
    const reply = new svr.CReponseGiveGiftOnTableBZQPara();
    reply.safeDecodeFromBuffer(buffer, pos);
    const code = reply.Result.tvalue;
    if (code === 0) return;
    charm.charmSendResult = code;
    if (code === svr.ERR_GIVEGIFT_OTHER_PRICE) tellNewPrice(reply.Price.tvalue);
    MessageCenter.sendMessage(MessageIDS.MsgID_charmResult, code);
  } else if (msgid === svr.MSGID_S2C_BZQ_NOTIFY_GIVE_GIFT_ONTABLE) {
    const notice = new svr.CNotifyGiveGiftOnTableBZQPara();
    if (notice.safeDecodeFromBuffer(buffer, pos) === undefined) return;
    MessageCenter.sendMessage(MessageIDS.MsgID_Updatecharm, charm.AfterSend(notice));
    DataModelManager.getModel('BackpackDataModel').getBackpackData();
  }
}

/** Somebody at the table says something. */
export function onHandleInGameTalk(talk: InstanceType<typeof svr.CNotifyTableMsgsParaBZQ>): void {
  const players = DataModelManager.getModel('PlayerInfoModel');
  const localSeatId = players.getSeatIdByChatId(talk.SrcPlayerId.tvalue);
  if (localSeatId === undefined || !isHeard(localSeatId)) return;
  MessageCenter.sendMessage(MessageIDS.MsgID_NotifyChat, {
    TalkType: talk.Type.tvalue,
    TalkID: talk.TalkID.tvalue,
    Msg: talk.Msg.tvalue,
    msgType: 'Response',
    localSeatId,
  });
}
