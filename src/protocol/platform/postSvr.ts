// Mail.
import { bytes, ch, fixed, i16, i32, list, record, sub, text, u16, u32 } from '@/records';

export const MAX_RSP_MSG_NUM = 2;
export const MAX_QUERYGROWTH_NUMBER = 4;
export const MAX_CHANNEL_AMOUNT = 4;
/**
 * Applies to the `transparent` fields, and through them to every message that spreads them.
 */
export const MAX_TRANS_LEN = 256;
export const MAX_MSG_PARALELEN = 4096;
/**
 * Limits lists of whole mails and of the ids to operate on; the short entries of TMsgSimple may
 * number up to MAX_MSG_NUM, which is 100.
 */
export const MAX_MSG_NUM_IN_MSG = 30;
export const MAX_MSG_NUM = 100;
export const MAX_SERVICE_NUM = 512;
export const MAX_SUBSERVICE_NUM = 32;
export const MAX_NAME_OF_TYPE = 32;
export const MAX_COM_BUFF_LEN = 2048;
export const MAX_ALL_CHANNEL_AMOUNT = 12;
export const MAX_CMD_PARALELEN = 512;
export const MAX_COM_NUM = 512;
export const MAX_LOGIN_SESSION_KEY_LEN = 128;
export const MAX_TRANSMSG_LEN = 65535;
export const MAX_CLIENT_COUNT = 32;

/** The two boxes of a player: mails of the game, and coins that friends sent. */
export const MailTag = { system: 45201, friend: 45202 } as const;
/** Why the game sends a mail of its own. It writes English; a game that knows the reason says it in its player's language. */
export const MailReason = { facebook: 'Facebook', helper: 'Helper' } as const;
/**
 * Counted from 1, so 0 is neither unread nor read.
 */
export const MsgStat = { ST_MSG_UNREAD: 1, ST_MSG_READ: 2 } as const;
/**
 * 0 covers all ways of showing a mail, so it makes sense as a filter in a request.
 */
export const ShowType = { ST_ALL: 0, ST_TIPS: 1, ST_MSGBOX: 2, ST_RUND_AD: 3 } as const;
export const GVErrorCode = {
  GV_OK: 0,
  GV_SYSTEM_CLOSE: 999,
  GV_UNKNOWN_ERR: 1000,
  GV_LOAD_CFG_ERR: 1001,
  GV_FETCH_MSG_BASE_ERR: 1002,
  GV_FETCH_MSG_ERR: 1003,
  GV_OPERATE_MSG_ERR: 1004,
  GV_ADD_MSG_ERR: 1005,
} as const;
export const OptType = { EOT_MODIFY_MSG: 1, EOT_DELETE_MSG: 2 } as const;
export const DispatchType = { DT_ONCE: 0, DT_EVERYTIME: 1, DT_ONLYONLINE: 2 } as const;
/**
 * The values skip 6: an entry added later must not renumber E_AVATAR_CHNAGE, which is 7.
 */
export const MoneyChangeType = {
  E_DIAMOND_CHANGE: 0,
  E_DONNER_CHANGE: 1,
  E_DONNERDIAMOND_CHANGE: 2,
  E_SYSTEMEMAIL_CHANGE: 3,
  E_FRIENDEMAIL_CHANGE: 4,
  E_ITEM_CHNAGE: 5,
  E_AVATAR_CHNAGE: 7,
} as const;

/**
 * The messages that spread this do so at their head, so these two fields come first in them. The
 * length must stay in front of the bytes it counts.
 */
const transparent = { m_shTransparentLen: i16, m_ucTransparent: bytes('m_shTransparentLen', MAX_TRANS_LEN) };
/**
 * m_iBeginIndividualMsgID starts at 9999, so a request that leaves it alone sends that number and
 * not 0.
 */
export const CReqFetchMsg = record('CReqFetchMsg', {
  ...transparent,
  m_unUin: u32,
  m_iClientType: i32,
  m_iMsgServiceTag: i32,
  m_iShowType: i32,
  m_uiMsgStat: u32,
  m_iSupportVersion: i32,
  m_iReserver: i32,
  m_iBeginIndividualMsgID: i32(9999),
});
/**
 * One answer holds at most 30 mails, so a reader has to gather answers until m_iReserver is no
 * longer negative. With 70 mails in full answers these are 30, 30 and 10, the first two marked
 * below 0. Treating the first list as complete would lose the rest.
 */
const mails = {
  ...transparent,
  m_iResultID: i32,
  m_unUin: u32,
  m_ushMsgNum: u16,
  m_astMsg: list(() => TMsg, 'm_ushMsgNum', MAX_MSG_NUM_IN_MSG),
  /** Below 0 when more mails follow under the same number. */
  m_iReserver: i32,
};
export const CRspFetchMsg = record('CRspFetchMsg', mails);
/**
 * Its own record with its own name, but made from the same fields: a change to `mails` alters both
 * answers.
 */
export const CRspFetchMsgByID = record('CRspFetchMsgByID', mails);
/**
 * m_shParaNum and m_iMsgParaLen measure different things: the first is a number of parameters and
 * sizes no field here, the second is the length of m_acMsgPara. Mixing them up would cut the
 * parameters short.
 */
export const TMsg = record('TMsg', {
  m_iMsgLenth: i32,
  m_iMsgID: i32,
  m_iMsgDisplayIndex: i32,
  m_iMsgDisplayVersion: i32,
  m_iMsgSrcType: i32,
  m_uiMsgSrcID: u32,
  m_iMsgServiceTag: i32,
  m_iMsgSubServiceType: i32,
  m_iShowType: i32,
  m_uiMsgStat: u32,
  m_iDisplayTime: i32,
  m_iMsgDuration: i32,
  m_shParaNum: i16,
  m_iMsgParaLen: i32,
  m_acMsgPara: bytes('m_iMsgParaLen', MAX_MSG_PARALELEN),
  iReserver: i32,
});
/**
 * A number in place of a field name means that the length is written in that many bytes right
 * before the text, so no separate length field is declared; here it takes 2 bytes.
 */
export const TParamItem = record('TParamItem', { ParamIndex: i16, ParamContent: text(2, 128) });
/**
 * The count takes 4 bytes in front of the items, of which there are at most 16.
 */
export const TParamItems = record('TParamItems', { items: list(() => TParamItem, 4, 16) });
/**
 * Brings short entries without parameters, so a reader that wants the contents of a mail still has
 * to fetch it.
 */
export const CNotifyMsgNum = record('CNotifyMsgNum', {
  m_unUin: u32,
  m_ushMsgNum: u16,
  m_astMsg: list(() => TMsgSimple, 'm_ushMsgNum', MAX_MSG_NUM),
  m_iReserver: i32,
});
/**
 * Lacks the parameters and display fields of TMsg; m_iMsgID is what links an entry to the whole
 * mail.
 */
export const TMsgSimple = record('TMsgSimple', {
  m_iMsgLenth: i32,
  m_iMsgID: i32,
  m_iMsgServiceTag: i32,
  m_iMsgSubServiceType: i32,
  m_iShowType: i32,
  m_uiMsgStat: u32,
  m_iMsgGenTime: i32,
});
/**
 * A single m_uiMsgState goes with all the ids, so mails that need different states take separate
 * requests. At 30 ids each, marking 45 mails takes two requests, of 30 and 15.
 */
export const CReqUserGroupOperateMsg = record('CReqUserGroupOperateMsg', {
  ...transparent,
  m_unUin: u32,
  m_shMsgNum: i16,
  m_aiMsgID: list(i32, 'm_shMsgNum', MAX_MSG_NUM_IN_MSG),
  m_uiMsgState: u32,
  m_iReserver: i32,
});
/**
 * m_shMsgNum counts both lists: m_auiMsgState[i] is the state of the mail m_aiMsgID[i]. m_iResult
 * stands for the operation as a whole.
 */
export const CRspUserGroupOperateMsg = record('CRspUserGroupOperateMsg', {
  ...transparent,
  m_iResult: i32,
  m_unUin: u32,
  m_shMsgNum: i16,
  m_aiMsgID: list(i32, 'm_shMsgNum', MAX_MSG_NUM_IN_MSG),
  m_auiMsgState: list(u32, 'm_shMsgNum', MAX_MSG_NUM_IN_MSG),
  m_iReserver: i32,
});
/**
 * Says what kind of holding changed but not by how much, so the new amount has to come from
 * elsewhere.
 */
export const CNtfMoneyChangeMsg = record('CNtfMoneyChangeMsg', { m_shMoneyType: i16 });

// The game neither sends nor reads what follows.

export const CRequestFetchVIPInfoPara = record('CRequestFetchVIPInfoPara', {
  m_unUin: u32,
  m_unTime: u32,
  m_ushQueryNumber: u16,
  m_atQueryTime: list(i32, 'm_ushQueryNumber', 4),
});
/**
 * The `fixed` arrays have 4 entries each and no count field; a different size would shift every
 * field behind them.
 */
export const TVIPGrowth = record('TVIPGrowth', {
  m_unUin: u32,
  m_uiGrowthPoint: u32,
  m_uiVIPLevel: u32,
  m_uiPreviousPoint: u32,
  m_tLatestRegisterDate: i32,
  m_tLatestRegisterPeriod: i32,
  m_auiCumulativePaidDay: fixed(u32, 4),
  m_uiCumulativeGrowingDay: u32,
  m_uiCumulativeSleepingPoint: u32,
  m_uiAdditionPoint: u32,
  m_tLatestCountDate: i32,
  m_uiCountPoint: u32,
  m_uiCumPaidPeriod: fixed(u32, 4),
  m_tLatestYearDate: i32,
  m_uiYearPaidPeriod: u32,
});
export const CResponseFetchVIPInfoPara = record('CResponseFetchVIPInfoPara', {
  m_shResultID: i16,
  m_ushQueryNumber: u16,
  m_astVIPGrowth: list(() => TVIPGrowth, 'm_ushQueryNumber', 4),
});
/**
 * Extends the fields of CRequestFetchVIPInfoPara by one flag at the end; the times asked for are
 * again limited to 4.
 */
export const CNewReqFetchVIPGrowthPara = record('CNewReqFetchVIPGrowthPara', {
  m_unUin: u32,
  m_unTime: u32,
  m_ushQueryNumber: u16,
  m_atQueryTime: list(i32, 'm_ushQueryNumber', 4),
  m_shFetchLevelInfoFlag: u16,
});
/**
 * Not interchangeable with TVIPGrowth: m_uiCumPaidPeriod has 12 entries here against 4 there, the
 * dates are unsigned, and the fields differ in number and order.
 */
export const TNewVIPGrowth = record('TNewVIPGrowth', {
  m_unUin: u32,
  m_uiGrowthPoint: u32,
  m_uiVIPLevel: u32,
  m_ushPrepayChannelType: i16,
  m_uiPreviousPoint: u32,
  m_uiOpenType: u32,
  m_tLatestRegisterDate: u32,
  m_tLatestRegisterPeriod: u32,
  m_tLatestSuperRegisterDate: u32,
  m_tLatestSuperRegisterPeriod: u32,
  m_uiCumulativeSleepingPoint: u32,
  m_uiAdditionPoint: u32,
  m_tLatestCountDate: u32,
  m_uiCountPoint: u32,
  m_uiCumPaidPeriod: fixed(u32, MAX_ALL_CHANNEL_AMOUNT),
  m_tLatestYearDate: u32,
  m_uiYearPaidPeriod: u32,
  m_iMonthOpen: u32,
});
export const CNewRspFetchVIPGrowthPara = record('CNewRspFetchVIPGrowthPara', {
  m_shResultID: i16,
  m_ushQueryNumber: u16,
  m_astVIPGrowth: list(() => TNewVIPGrowth, 'm_ushQueryNumber', 4),
});
export const CReqFetchMsgByID = record('CReqFetchMsgByID', {
  ...transparent,
  m_unUin: u32,
  m_iClientType: i32,
  m_shMsgNum: i16,
  m_aiMsgID: bytes('m_shMsgNum', MAX_MSG_NUM_IN_MSG),
  m_iSupportVersion: i32,
  m_iReserver: i32,
});
/**
 * Carries whole mails, unlike CNotifyMsgNum, and is therefore limited to 30 of them.
 */
export const CNotifyMsgPara = record('CNotifyMsgPara', {
  m_unUin: u32,
  m_ushMsgNum: u16,
  m_astMsg: list(() => TMsg, 'm_ushMsgNum', MAX_MSG_NUM_IN_MSG),
  m_iReserver: i32,
});
export const CReqMsgNum = record('CReqMsgNum', {
  ...transparent,
  m_unUin: u32,
  m_iMsgServiceTag: i32,
  m_iShowType: i32,
  m_uiMsgStat: u32,
  m_iClientType: i32,
  m_iSupportVersion: i32,
  m_iReserver: i32,
});
export const TMsgType = record('TMsgType', {
  m_iMsgSubServiceType: i32,
  m_shNameLength: i16,
  m_szNameOfSubServiceType: bytes('m_shNameLength', 32),
});
/**
 * Forms a small tree: a service with its name, then up to 32 sub-services, each a TMsgType with a
 * name of its own.
 */
export const TMsgServiceType = record('TMsgServiceType', {
  m_iServiceTag: i32,
  m_shNameLength: i16,
  m_szM_szNameOfServiceType: bytes('m_shNameLength', 32),
  m_shSubServiceTagNum: i32,
  m_astSubServiceTag: list(() => TMsgType, 'm_shSubServiceTagNum', 32),
});
/**
 * Two independent lists with separate counts: the known service types, up to 512, and then the
 * short entries of mails, up to 100. Either may be empty without affecting the other.
 */
export const CRspMsgNum = record('CRspMsgNum', {
  ...transparent,
  m_unUin: u32,
  m_iMsgServiceTag: i32,
  m_shMsgServiceTypeNum: i16,
  m_astMsgServiceType: list(() => TMsgServiceType, 'm_shMsgServiceTypeNum', 512),
  m_ushMsgNum: u16,
  m_astMsg: list(() => TMsgSimple, 'm_ushMsgNum', MAX_MSG_NUM),
  m_iReserver: i32,
});
/**
 * The form for one mail; CReqUserGroupOperateMsg does the same for several ids at once.
 */
export const CReqUserOperateMsg = record('CReqUserOperateMsg', {
  ...transparent,
  m_unUin: u32,
  m_iMsgID: i32,
  m_uiMsgState: u32,
  m_iReserver: i32,
});
export const CRspUserOperateMsg = record('CRspUserOperateMsg', {
  ...transparent,
  m_iResult: i32,
  m_unUin: u32,
  m_iMsgID: i32,
  m_uiMsgState: u32,
  m_iReserver: i32,
});
/**
 * Describes a mail to be added, so it has a receiver and a period of validity but no message id
 * yet. CReqAddMsg and CReqAddMsgFromClient both nest it, and a change here moves the field behind
 * it in both.
 */
export const TMsgInfo = record('TMsgInfo', {
  m_unDstUin: u32,
  m_iMsgDisplayIndex: i32,
  m_iMsgDisplayVersion: i32,
  m_iShowType: i32,
  m_iMsgServiceTag: i32,
  m_iMsgSubServiceType: i32,
  m_iMsgDuration: i32,
  m_iValidStartTime: i32,
  m_iValidEndTime: i32,
  m_iPriority: i32,
  m_shParaNum: i16,
  m_iMsgParaLen: i32,
  m_acMsgPara: bytes('m_iMsgParaLen', MAX_MSG_PARALELEN),
  m_iDipatchType: i32,
  m_iReserver: i32,
});
/**
 * The sender is named here, in m_iMsgSrcType and m_uiMsgSrcID, while the receiver is inside
 * m_stMsgInfo as m_unDstUin.
 */
export const CReqAddMsg = record('CReqAddMsg', {
  ...transparent,
  m_iMsgSrcType: i32,
  m_uiMsgSrcID: u32,
  m_stMsgInfo: sub(() => TMsgInfo),
  m_iReserver: i32,
});
export const CRspAddMsg = record('CRspAddMsg', {
  ...transparent,
  m_iResultID: i32,
  m_iMsgSrcType: i32,
  m_uiMsgSrcID: u32,
  m_uiDstUin: u32,
  m_iReserver: i32,
});
export const CReqTransToClientMsg = record('CReqTransToClientMsg', {
  ...transparent,
  m_iClientType: i32,
  m_cNeedRsp: ch,
  m_shMsgLen: i16,
  m_ucMsg: bytes('m_shMsgLen', MAX_TRANSMSG_LEN),
  m_iClientCount: u32,
  m_acUinId: list(u32, 'm_iClientCount', 32),
});
/**
 * Both lists run to m_iClientCount, so m_acCount[i] belongs to the player m_acUinId[i].
 */
export const CRspTransToClientMsg = record('CRspTransToClientMsg', {
  ...transparent,
  m_iClientCount: u32,
  m_acUinId: list(u32, 'm_iClientCount', 32),
  m_acCount: list(u32, 'm_iClientCount', 32),
});
export const CReqDelMsg = record('CReqDelMsg', {
  ...transparent,
  m_unSrcUin: u32,
  m_iMsgNum: i32,
  m_aiMsgInfo: list(i32, 'm_iMsgNum', MAX_MSG_NUM_IN_MSG),
  m_iReserver: i32,
});
/**
 * Gives a result for each mail but no ids, so a caller must keep the list it sent and match by
 * position: m_aiResultIDPerMsg[0] answers m_aiMsgInfo[0].
 */
export const CRspDelMsg = record('CRspDelMsg', {
  ...transparent,
  m_iResultID: i32,
  m_unUin: u32,
  m_iMsgNum: i32,
  m_aiResultIDPerMsg: list(i32, 'm_iMsgNum', MAX_MSG_NUM_IN_MSG),
  m_iReserver: i32,
});
export const TCmdPara = record('TCmdPara', {
  m_shCmdParaType: i16,
  m_shCmdParaLen: i16,
  m_acCmdPara: bytes('m_shCmdParaLen', 512),
});
/**
 * Parameters are typed pieces of up to 512 bytes, and up to 512 of them may follow; each TCmdPara
 * has its own length, so they need not be equally long.
 */
export const CReqSepMission = record('CReqSepMission', {
  ...transparent,
  m_unUin: u32,
  m_iCmdID: i32,
  m_shCmdParaNum: i16,
  m_astCmdPara: list(() => TCmdPara, 'm_shCmdParaNum', 512),
  m_iReserver: i32,
});
export const CRspSepMission = record('CRspSepMission', {
  ...transparent,
  m_iResultID: i32,
  m_unUin: u32,
  m_iReserver: i32,
});
export const TLoginSession = record('TLoginSession', {
  m_cKeyType: ch,
  m_uiAppID: u32,
  m_shKeyLen: i16,
  m_szKey: bytes('m_shKeyLen', MAX_LOGIN_SESSION_KEY_LEN),
});
/**
 * Holds the fields of CReqAddMsg with a login session placed before them. Despite its prefix,
 * m_szLoginSession is a nested record and not a string.
 */
export const CReqAddMsgFromClient = record('CReqAddMsgFromClient', {
  ...transparent,
  m_szLoginSession: sub(() => TLoginSession),
  m_iMsgSrcType: i32,
  m_uiMsgSrcID: u32,
  m_stMsgInfo: sub(() => TMsgInfo),
  m_iReserver: i32,
});
export const CRspAddMsgFromClient = record('CRspAddMsgFromClient', {
  ...transparent,
  m_iResultID: i32,
  m_iMsgSrcType: i32,
  m_uiMsgSrcID: u32,
  m_uiDstUin: u32,
  m_iReserver: i32,
});
/**
 * m_cNeedRsp lets the sender say whether it wants an answer, so code that waits for
 * CRspUpdateVisibleFlag depends on it.
 */
export const CReqUpdateVisibleFlag = record('CReqUpdateVisibleFlag', {
  ...transparent,
  m_iClientType: i32,
  m_unUin: u32,
  m_iShowType: i32,
  m_iMsgID: i32,
  m_iMsgServiceTag: i32,
  m_iMsgSubServiceType: i32,
  m_cVisible: ch,
  m_cNeedRsp: ch,
  m_iReserver: i32,
});
/**
 * Does not repeat the mail's id, which leaves the transparent bytes to tie it to one of several
 * requests by the same player.
 */
export const CRspUpdateVisibleFlag = record('CRspUpdateVisibleFlag', {
  ...transparent,
  m_iResultID: i32,
  m_unUin: u32,
  m_iReserver: i32,
});
