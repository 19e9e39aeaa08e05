import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import {
  BuyGiftSendSign,
  CHATSVR_MSG_TYPE,
  ChatMessageLinkSymbol,
  CReqFetchChatMsg,
  CReqPartInChatMsg,
  CReqSendChatMsg,
  type CRspPartInChatMsg,
  ITEM_DEDUCTION_MODE,
  type TChatPlayerInfo,
} from '@/protocol/lobby/chat';
import { claim } from './claims';
import { ask, type DoneOf } from './send';
import { getPlayerInfo, signed } from './signed';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The player is in the chat, or why not. */
    MsgID_onPartInChatRsp: [result: number, answer?: InstanceType<typeof CRspPartInChatMsg>];
  }
}

/** What a player says. */
export interface ChatMessage {
  /** The world's channel, or another player. */
  DstUin: number;
  /** ms */
  TimeStamp: number;
  /** A value of `CHATSVR_CHANNEL_TYPE`. */
  ChannelType: number;
  /** A value of `CHATSVR_MSG_TYPE`. */
  MessageType: number;
  MessageContent: string;
  /** The player's speech bubble. */
  BubbleID: number;
}

/** The chat of the lobby. */
export const chat = {
  /** Comes into the chat; the answer is told to all. */
  reqPartInChat() {
    const request = new CReqPartInChatMsg();
    introduce(request.UserInfo);
    ask(request, (result, answer) => {
      MessageCenter.sendMessage(MessageIDS.MsgID_onPartInChatRsp, [result, answer]);
    });
  },

  reqSendChatMsg(
    { DstUin, TimeStamp, ChannelType, MessageType, MessageContent, BubbleID }: ChatMessage,
    done: DoneOf<typeof CReqSendChatMsg>,
  ) {
    const request = new CReqSendChatMsg();
    introduce(request.UserInfo);
    request.UserInfo.BubbleID.tvalue = BubbleID;
    request.Message.fill({ DstUin, TimeStamp, ChannelType, MessageType, MessageContent });
    request.Message.SrcUin.tvalue = getPlayerInfo().uin;
    const isGift = MessageType === CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_GIFT;
    const [id = '', , source] = MessageContent.split(ChatMessageLinkSymbol);
    // It is paid with gems while it is sent, in place of one out of the backpack.
    if (isGift && source === BuyGiftSendSign) {
      request.Reserve0.tvalue = ITEM_DEDUCTION_MODE.E_ITEM_DEDUCTION_MODE_GEM;
      request.Reserve1.tvalue = DataModelManager.getModel('GoodsModel').getGoodsStyle(id)?.price ?? 0;
    }
    (isGift ? claim : ask)(request, done);
  },

  /** Asks for what friends wrote while the player was away. */
  reqFetchChatMsg(done: DoneOf<typeof CReqFetchChatMsg>) {
    const request = new CReqFetchChatMsg();
    introduce(request.UserInfo);
    ask(request, done);
  },
};

function introduce(info: InstanceType<typeof TChatPlayerInfo>): void {
  const { NickName: Nick, Profile: Head } = DataModelManager.getModel('PersonalInfoModel');
  signed(info).fill({ Nick, Head, ZoneID: DataModelManager.getModel('SessionModel').CustomCountryID });
}
