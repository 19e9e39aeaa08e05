import { bytes, i16, i32, list, message, record, str, text, u32 } from '@/records';
import { svrtype } from '@/records/svrtype';
import { request } from '../request';
import { reserves } from './reserves';

// A reward that the hall has under an id, and reports of other players.

export const TARVO_COMMON_MAX_TRANS_LEN = 128;
export const TARVO_COMMON_MAX_OPENID_LEN = 256;
export const TARVO_COMMON_MAX_ITEM_NUM = 8;
export const TARVO_COMMON_MAX_REASON_LEN = 256;
export const TARVO_COMMON_MAX_NICK_LEN = 128;

/** The kind of server that grants rewards by their id. */
export const RequestExpSurID = 371;

export const MSGID_C2S_TARVO_REQ_ADD_ITEM = 37101;
export const MSGID_C2S_TARVO_REPORT_USER = 37102;

export const E_TARVO_ITEM_TYPE = { E_TARVO_EXP_TYPE: 0 } as const;

/** For what experience is granted when the player tells others of it. */
export const RequestExpID = {
  streakID: 452001,
  pickChessID: 452002,
  noBeKickID: 452003,
  firstWinID: 452004,
  levelUpID: 452005,
} as const;

/** The result when no more experience is granted today. */
export const EXP_LIMIT_OF_TODAY = -10008;

const askTransparent = {
  TransparentLen: i16,
  Transparent: text('TransparentLen', TARVO_COMMON_MAX_TRANS_LEN),
};
const answerTail = {
  TransparentLen: i16,
  Transparent: bytes('TransparentLen', TARVO_COMMON_MAX_TRANS_LEN),
  ...reserves,
};

export const TItemConfig = record('TItemConfig', { ItemID: i32, ItemType: i32, ItemCount: i32 });

export const CRspAddItemMsgPara = record('CRspAddItemMsgPara', {
  ResultID: i32,
  ItemConfigNum: i32,
  ItemConfigList: list(() => TItemConfig, 'ItemConfigNum', TARVO_COMMON_MAX_ITEM_NUM),
  ...answerTail,
});

export const CReqAddItemMsgPara = request(
  message('CReqAddItemMsgPara', MSGID_C2S_TARVO_REQ_ADD_ITEM, {
    Uin: u32,
    OpenIDLen: i16,
    OpenID: text('OpenIDLen', TARVO_COMMON_MAX_OPENID_LEN),
    AccountType: i32,
    ClientType: i32,
    GameID: i32,
    /** A value of `RequestExpID`. */
    ConfigID: i32,
    ...askTransparent,
    ...reserves,
  }),
  { server: RequestExpSurID, answer: CRspAddItemMsgPara },
);

export const CRspReportMsgPara = record('CRspReportMsgPara', { ResultID: i32, ...answerTail });

export const CReqReportMsgPara = request(
  message('CReqReportMsgPara', MSGID_C2S_TARVO_REPORT_USER, {
    Uin: u32,
    OpenID: str(TARVO_COMMON_MAX_OPENID_LEN),
    AccountType: i16,
    ClientType: i16,
    GameID: i16,
    ReportedUin: u32,
    ReportedNick: str(TARVO_COMMON_MAX_NICK_LEN),
    Reason: str(TARVO_COMMON_MAX_REASON_LEN),
    SubReason: str(TARVO_COMMON_MAX_REASON_LEN),
    ...askTransparent,
    ...reserves,
  }),
  { server: svrtype.FE_SERVICEDISPATCHER, answer: CRspReportMsgPara },
);
