import { bytes, ch, i16, i32, i64, list, message, record, str, sub, u32, u64 } from '@/records';
import { svrtype } from '@/records/svrtype';
import { request } from '../request';
import { reserves } from './reserves';

// The chat of the lobby. Players send texts as they are, and receive them in Base64.

export const TARVO_CHAT_MAX_TRANS_LEN = 128;
export const TARVO_CHAT_MAX_OPENID_LEN = 256;
export const TARVO_CHAT_MAX_NICK_LEN = 128;
export const TARVO_CHAT_MAX_HEAD_LEN = 512;
export const TARVO_CHAT_MAX_MSG_LEN = 1024;
export const TARVO_CHAT_MAX_MSG_PRE_PKG = 20;

export const MSGID_C2S_PART_IN_CHAT_MSG = 37601;
export const MSGID_C2S_TARVO_SEND_MSG = 37602;
export const MSGID_C2S_TARVO_FETCH_MSG = 37603;
export const MSGID_S2C_TARVO_NOTIFY_MSG = 37610;

export const CHATSVR_CHANNEL_TYPE = {
  E_CHATSVR_CHANNEL_TYPE_P2P: 1,
  E_CHATSVR_CHANNEL_TYPE_WORLD: 2,
  /** Where players look for partners. */
  E_CHATSVR_CHANNEL_TYPE_TEAM: 3,
  /** Never sent: messages to the world from the player's own region. */
  E_CHATSVR_CHANNEL_TYPE_REGION: 4,
} as const;

export const CHATSVR_MSG_TYPE = {
  E_CHATSVR_MSG_TYPE_TEXT: 1,
  E_CHATSVR_MSG_TYPE_EMOJI: 2,
  E_CHATSVR_MSG_TYPE_VOICE: 3,
  E_CHATSVR_MSG_TYPE_DYNAMICS_EMOJI: 4,
  E_CHATSVR_MSG_TYPE_GIFT: 5,
} as const;

/** What the service says to a message. One that only its sender sees counts as sent for him. */
export const SEND_RESULT = {
  ACCEPTED: 0,
  MUTED: -10004,
  SHOWN_ONLY: -10006,
  TOO_FAST: -10010,
  NOT_SENT: -10020,
  NO_GIFT: -10021,
  /** `Reserve1` tells what the gift costs now. */
  OTHER_PRICE: -10022,
} as const;

/** How a gift is paid: out of the backpack, with coins, with gems. */
export const ITEM_DEDUCTION_MODE = {
  E_ITEM_DEDUCTION_MODE_SEQ_ITEM: 0,
  E_ITEM_DEDUCTION_MODE_GOLD: 1,
  E_ITEM_DEDUCTION_MODE_GEM: 2,
} as const;

/** Stands between the parts of a message's content. */
export const ChatMessageLinkSymbol = '|';
/** The third part of a gift that is bought while it is sent. */
export const BuyGiftSendSign = 'BuyGiftSendSign';

const server = svrtype.FE_SERVICEDISPATCHER;

const tail = {
  ...reserves,
  TransparentLen: i16,
  Transparent: bytes('TransparentLen', TARVO_CHAT_MAX_TRANS_LEN),
};

/** Who sends. */
export const TChatPlayerInfo = record('TChatPlayerInfo', {
  Uin: u32,
  GameID: i32,
  AccountType: i32,
  ClientType: i32,
  HeadFrameID: i32,
  Nick: str(TARVO_CHAT_MAX_NICK_LEN),
  /** An address, or the key of a built-in picture. */
  Head: str(TARVO_CHAT_MAX_HEAD_LEN),
  OpenID: str(TARVO_CHAT_MAX_OPENID_LEN),
  /** His region; 0 for none. */
  ZoneID: i32,
  /** The look of his speech bubbles. */
  BubbleID: i32,
  ...reserves,
});

export const TChatMsgInfo = record('TChatMsgInfo', {
  SrcUin: u32,
  /** Another player, or the world's channel. */
  DstUin: u32,
  /** Milliseconds since 1970 on the sender's clock. */
  TimeStamp: u64,
  /** A value of `CHATSVR_CHANNEL_TYPE`. */
  ChannelType: i32,
  /** A value of `CHATSVR_MSG_TYPE`. */
  MessageType: i32,
  MessageContent: str(TARVO_CHAT_MAX_MSG_LEN),
});

const who = { UserInfo: sub(() => TChatPlayerInfo) };

export const CRspPartInChatMsg = record('CRspPartInChatMsg', {
  ResultID: i32,
  WorldChannelID: i32,
  ...tail,
});

export const CReqPartInChatMsg = request(
  message('CReqPartInChatMsg', MSGID_C2S_PART_IN_CHAT_MSG, { ...who, ...tail }),
  { server, answer: CRspPartInChatMsg },
);

export const CRspSendChatMsg = record('CRspSendChatMsg', {
  ResultID: i32,
  Message: sub(() => TChatMsgInfo),
  /** From when to when the sender must be silent, in milliseconds since 1970. */
  BegPunishTime: i64,
  EndPunishTime: i64,
  ...tail,
});

/** `Reserve0` is a value of `ITEM_DEDUCTION_MODE`, `Reserve1` the price that the player has seen. */
export const CReqSendChatMsg = request(
  message('CReqSendChatMsg', MSGID_C2S_TARVO_SEND_MSG, { ...who, Message: sub(() => TChatMsgInfo), ...tail }),
  { server, answer: CRspSendChatMsg },
);

export const CRspFetchChatMsg = record('CRspFetchChatMsg', {
  ResultID: i32,
  MoreMessage: ch,
  MessageListLen: i32,
  MessageList: list(() => TChatMsgInfo, 'MessageListLen', TARVO_CHAT_MAX_MSG_PRE_PKG),
  UserInfoListLen: i32,
  /** Who sent each of them. */
  UserInfoList: list(() => TChatPlayerInfo, 'UserInfoListLen', TARVO_CHAT_MAX_MSG_PRE_PKG),
  ...tail,
});

/** Asks for what friends wrote while the player was away. */
export const CReqFetchChatMsg = request(
  message('CReqFetchChatMsg', MSGID_C2S_TARVO_FETCH_MSG, { ...who, LoginTimestamp: i32, ...tail }),
  { server, answer: CRspFetchChatMsg },
);

export const CNotifyChatMsg = message('CNotifyChatMsg', MSGID_S2C_TARVO_NOTIFY_MSG, {
  ...who,
  Message: sub(() => TChatMsgInfo),
  ...tail,
});
