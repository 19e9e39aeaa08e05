// Three small services: the ranking among friends, the player's backgrounds, and the lock that binds a player to
// the game server of a running match.
import { bytes, fixed, gbk, i16, i32, list, message, record, sub, text, u8, u32 } from '@/records';

// Ranking

export const MAX_RSP_MSG_NUM = 2;
export const MAX_TRANS_LEN = 256;
/**
 * The most rows that either ranking answer holds.
 */
export const MAX_UIN_NUM = 60;
export const MAX_OPENID_LENTH = 40;
/**
 * Bounds m_abSkey as well as the access token.
 */
export const MAX_ACCESSTOKEN_LENTH = 256;
export const MAX_NICKNAME_LENTH = 256;
export const MAX_ALBUMYRL_LENTH = 256;
export const IDENT_LENGTH = 22;
export const MAX_RELATION_ID_NUM = 10;

/**
 * The opening fields of both ranking requests. The places asked for are kept apart in rankPlaces,
 * since the extended request puts its RelationIDs between the two groups.
 */
const rankPlayer = {
  m_ucTransparent: bytes(2, MAX_TRANS_LEN),
  m_abOpenID: text(2, MAX_OPENID_LENTH),
  m_abAccessToken: text(2, MAX_ACCESSTOKEN_LENTH),
  m_unUin: u32,
  m_abSkey: text(2, MAX_ACCESSTOKEN_LENTH),
  m_iAccountType: i32,
  m_iClientType: i32,
  m_iGameID: i32,
};
const rankPlaces = { m_iRankID: i32, m_iStartIndex: i32, m_iShowNum: i32, m_iReserver: i32 };
/**
 * The opening fields of both ranking answers. m_iReserver is not among them because it follows the
 * rows, whose record differs between the two answers.
 */
const ranking = {
  m_shResultID: i16,
  m_ucTransparent: bytes(2, MAX_TRANS_LEN),
  m_unUin: u32,
  m_iAccountType: i32,
  m_iGameID: i32,
  m_iRankID: i32,
  m_iMyRank: i32,
  m_iAllFriendsCount: i32,
  m_iRankingStart: i32,
  m_iRankingEnd: i32,
};
/**
 * Used in two shapes: as the nested record TPlayerExData within TRankInfo, and spread flat into
 * TRankInfoExt. A change here alters the rows of both rankings.
 */
const rankName = {
  m_abIdent: fixed(u8, IDENT_LENGTH),
  m_abNick: text(2, MAX_NICKNAME_LENTH),
  m_abAlbumURL: text(2, MAX_ALBUMYRL_LENTH),
};

export const TPlayerExData = record('TPlayerExData', rankName);
/**
 * The nickname is reached through m_stExData here, while a TRankInfoExt has m_abNick as a member
 * of its own. Code that shows rows of both kinds has to tell them apart.
 */
export const TRankInfo = record('TRankInfo', {
  m_iRankIndex: i32,
  m_uiUin: u32,
  m_iValue: i32,
  m_abOpenID: text(2, MAX_OPENID_LENTH),
  m_stExData: sub(() => TPlayerExData),
});
export const CRequestRelationRankPara = record('CRequestRelationRankPara', { ...rankPlayer, ...rankPlaces });
export const CResponseRelationRankPara = record('CResponseRelationRankPara', {
  ...ranking,
  m_astRankInfo: list(() => TRankInfo, 4, MAX_UIN_NUM),
  m_iReserver: i32,
});

/**
 * Besides the flat name fields, each row carries an account type and a relation ID, which
 * TRankInfo lacks. The two stand before m_iValue, so the records do not share a layout beyond the
 * first two fields.
 */
export const TRankInfoExt = record('TRankInfoExt', {
  m_iRankIndex: i32,
  m_uiUin: u32,
  m_iAccountType: i32,
  m_iRelationID: i32,
  m_iValue: i32,
  m_abOpenID: text(2, MAX_OPENID_LENTH),
  ...rankName,
});
/**
 * Takes at most ten relation IDs, with their count in two bytes; the rows of the answer have a
 * count of four bytes.
 */
export const CRequestRelationRankExtPara = record('CRequestRelationRankExtPara', {
  ...rankPlayer,
  RelationIDs: list(i32, 2, MAX_RELATION_ID_NUM),
  ...rankPlaces,
});
export const CResponseRelationRankExtPara = record('CResponseRelationRankExtPara', {
  ...ranking,
  m_astRankInfo: list(() => TRankInfoExt, 4, MAX_UIN_NUM),
  m_iReserver: i32,
});

// Backgrounds

export const E_BACKGROUND_ITEM_NUM = 32;

export const TBackgroundItem = record('TBackgroundItem', { ID: u32, ValidTime: u32 });
/**
 * Request and answer carry the same number, 9907, so the number alone does not tell which of the
 * two records a body holds; the reader has to know the direction.
 */
export const CReqIOSFetchBGMsgPara = message('CReqIOSFetchBGMsgPara', 9907, {
  Transparent: bytes(2, 32),
  Uin: u32,
  GameID: i16,
});
export const CRspIOSFetchBGMsgPara = message('CRspIOSFetchBGMsgPara', 9907, {
  Transparent: bytes(2, 32),
  Uin: u32,
  /** Seconds since 1970. */
  ServerTime: u32,
  Result: i16,
  BGItems: list(() => TBackgroundItem, 2, E_BACKGROUND_ITEM_NUM),
});

// The lock

export const ID_C2S_QUERY_LOCK_INFO = 2052;
/**
 * Serves as the number of both CReqUnlock and CRspUnlock, just as 2052 serves both sides of the
 * query.
 */
export const ID_C2S_UNLOCK = 2053;
export const MAX_TRANSPARENT_DATA_LEN = 16;
export const MAX_RESULT_STR_LEN = 256;
export const ROOM_SESSION_EXTEND_BUF_MAX_LEN = 256;

/**
 * These texts say, in order: unlocked; system error; request in progress, try again later; not
 * locked; in a game; unlocking failed; system timeout. They parallel the codes of
 * enResponseResultID, except that ret_locktype_err has no text here.
 */
export const STR_UNLOCK_SUC = '解锁成功';
export const STR_SYSTEM_ERR = '系统错误';
export const STR_DUPLICATE_REQ = '请求正在处理，请稍候再试';
export const STR_UNLOCKED = '没有被锁定';
export const STR_USER_IN_GAME = '正在游戏中';
export const STR_UNLOCK_FAILED = '解锁失败';
export const STR_SYSTEM_TIMEOUT = '系统超时';

/**
 * Not to be confused with enLockTypes below, whose name differs by one letter: the values here are
 * 100 and 101, those there 0 to 2. Both are plain numbers, so a number field accepts either.
 */
export const enLockType = { en_lock_money: 100, en_lock_brimo_energy: 101 } as const;
export const enLockTypes = { lck_unlock: 0, lck_exclusive: 1, lck_sys_unlock: 2 } as const;
/**
 * The numbers are not the order of a lock's life: st_locked is 3, above st_unlocking with 2.
 * Compare for equality, not with less or greater.
 */
export const enLockStates = { st_free: 0, st_locking: 1, st_unlocking: 2, st_locked: 3 } as const;
export const enKickReason = { ekr_unlock_brimoenergy: 1 } as const;
/**
 * Only 0 is success. ret_unlocked and ret_user_in_game have codes of their own, so a caller can
 * tell a lock that is absent from one that could not be released.
 */
export const enResponseResultID = {
  ret_succeed: 0,
  ret_system_err: 1,
  ret_duplicate_request: 2,
  /** There was no lock. */
  ret_unlocked: 3,
  ret_locktype_err: 4,
  ret_user_in_game: 5,
  ret_unlock_failed: 6,
  ret_system_timeout: 7,
} as const;

/**
 * Always sixteen bytes without a length before them, unlike the Transparent of the background
 * messages, which is a bytes field with a two-byte length and at most 32 bytes.
 */
const lockHead = { Transparent: fixed(u8, MAX_TRANSPARENT_DATA_LEN) };
/**
 * The same three names and types as in CRspRecommandRoom of quick.ts, so a lock reported there can
 * be carried over field by field into a query or an unlock request.
 */
const lockPlace = { LockType: i16, LockSvrID: i16, LockRoomID: i16 };

/**
 * Names the lock by player, game and place, as the query does, and adds the account and client
 * types that CReqQueryLockInfo does not have.
 */
export const CReqUnlock = message('CReqUnlock', ID_C2S_UNLOCK, {
  ...lockHead,
  Uin: u32,
  GameID: i16,
  ...lockPlace,
  Accounttype: i32,
  Clienttype: i32,
});
/**
 * Gives back the LockType but neither server nor room, so a caller that needs the place must keep
 * it from its request. ResultStr is GBK here, where a Chinese character takes two bytes:
 * STR_UNLOCK_SUC fills 8 of the 256. CRspQueryLockInfo declares its ResultStr as text instead, so
 * the two fields are not interchangeable.
 */
export const CRspUnlock = message('CRspUnlock', ID_C2S_UNLOCK, {
  ...lockHead,
  /** One of `enResponseResultID`. */
  ResultID: i16,
  Uin: u32,
  GameID: i16,
  LockType: i16,
  ResultStr: gbk(2, MAX_RESULT_STR_LEN),
});
export const CReqQueryLockInfo = message('CReqQueryLockInfo', ID_C2S_QUERY_LOCK_INFO, {
  ...lockHead,
  Uin: u32,
  GameID: i16,
  ...lockPlace,
});
/**
 * Repeats the player, game and place fields of the query and adds the player's state. ExtBuf stays
 * raw bytes here, whereas the field of that name in CRspRecommandRoom is parsed as a
 * QvQuickExtBuf.
 */
export const CRspQueryLockInfo = message('CRspQueryLockInfo', ID_C2S_QUERY_LOCK_INFO, {
  ...lockHead,
  ResultID: i16,
  Uin: u32,
  GameID: i16,
  ...lockPlace,
  PlayerStatus: i16,
  PlayerClientType: i16,
  ClientLockedIP: u32,
  ResultStr: text(2, MAX_RESULT_STR_LEN),
  ExtBuf: bytes(2, ROOM_SESSION_EXTEND_BUF_MAX_LEN),
});

/** The platform's results. */
export const EResult = {
  Succeed: 0,
  Err_InvalidDestFE: 1,
  Err_InvalidSrcFE: 2,
  Err_MultiLogin: 3,
  Err_InvalidUin: 4,
  Err_ServerFull: 5,
  Err_NoInfo: 6,
  Err_InvalidServerID: 7,
  Err_InvalidRoomID: 8,
  Err_InvalidTableID: 9,
  Err_InvalidPlayerID: 10,
  Err_ServersOverFlow: 11,
  Err_PlayersOverFlow: 12,
  Err_InvalidCfg: 13,
  Err_StoreCfgFailed: 14,
  Err_InvalidSeat: 15,
  Err_NoSeat: 16,
  Err_InvalidTableKey: 17,
  Err_RefuseJoin_OffRate: 18,
  Err_RefuseJoin_NetSpeed: 19,
  Err_RefuseJoin_Point: 20,
  Err_RefuseJoin_PointGap: 21,
  Err_RefuseJoin_SameIP: 22,
  Err_StopJoin_OffRate: 23,
  Err_StopJoin_NetSpeed: 24,
  Err_StopJoin_Point: 25,
  Err_StopJoin_PointGap: 26,
  Err_StopJoin_SameIP: 27,
  Err_PlayRefused: 28,
  Err_InvalidAction: 29,
  Err_PermissionDeny: 30,
  Err_RoomFull: 31,
  Err_TableFull: 32,
  Err_PlayerNotOnLine: 33,
  Err_NoFreeTable: 34,
  Err_TooManyOpenRoom: 35,
  Err_TooManyOpenGame: 36,
  Err_RuleWords: 37,
  Err_CodeFailed: 38,
  Err_LockFailed: 39,
  Err_UnlockFailed: 40,
  Err_ResouceLack: 41,
  Err_TimeOut: 42,
  Err_System: 43,
  Err_NotAdmin: 44,
  Err_InvalidSysMsg: 45,
  Err_InvalidZuliClientID: 46,
  Err_GetFriendInfo: 47,
  Err_Uin: 48,
  Err_InvalidDlg: 49,
  Err_GetPlayerGameInfo: 50,
  Err_CannotFindEmptyTable: 51,
  Err_NotTableOwner: 52,
  Err_CanNotCreateChatTable: 53,
  Err_RepeateCreateChatTable: 54,
  Err_CanNotConfigChatTable: 55,
  Err_EnterNotInGameChatTable: 56,
  Err_TooManyUsersOnChatTable: 57,
  Err_SetTooManyUsersOnTable: 58,
  Err_SetSoFewUsersOnTable: 59,
  Err_CanNotEnterChatTable: 60,
  Err_CanNotCancelCreateChatTable: 61,
  Err_GetTableInfo: 62,
  Err_NotInGame: 63,
  Err_NoViewer: 64,
  Err_Unknow: 65,
  Err_InvalidGameType: 66,
  Err_InvalidRoomInfo: 67,
  Err_InBlackList: 68,
  Err_GetHideUin: 69,
  Err_InvalidCCCodeVer: 70,
  Err_InvalidHallStamp: 71,
  Err_CheckHallTimeOut: 72,
  Err_RefuseJoin_InBlackList: 75,
  Err_RefuseLogin_LimitedZuliNo: 76,
  Err_AntiBot_Internal: 77,
  Err_WaitingAssignSeatInDFRomm: 78,
  Err_AntiTheft: 80,
  Err_ChkDirtyTimeout: 81,
  Err_InterTimeOut: 82,
  Err_VC_Cancle: 83,
  Err_VC_Fail: 84,
  Err_View_SelfTable_Fail: 85,
  Err_User_In_Game: 90,
  Err_Recommend_JumpScene: 101,
  Err_Dumplicate_Lock_Fail: 102,
  Err_RoomEnterChk_NoPhoto: 401,
  Err_RoomEnterChk_ShowZuliGamePhoto: 402,
  Err_RoomEnterChk_ShowVideoCertificate: 403,
  Err_RoomEnterChk_NoVideoCertificate: 404,
  Err_MassPlayer_AssignSeatTimeOut: 501,
  Err_MassPlayer_SitSeatFailed: 502,
  Err_MassPlayer_DelFromWaitQueue: 503,
  Err_ClearIntradayLimitOnly: 1000,
  Err_ExceedSystemUplimit: 1001,
  Err_ExceedPlayerUplimit: 1002,
  Err_ExceedEcSyslimit: 1100,
  Err_QUERYLOCK_SYSERR: 2000,
  Err_QUERYLOCKSVR_TIMEOUT: 2001,
  Err_QUERYGAMESVR_SYSERR: 2002,
  Err_QUERYGAMESVR_TIMEOUT: 2003,
  Err_UNLOCK_SYSERR: 2004,
  Err_UNLOCK_TIMEOUT: 2005,
  Err_UNLOCKKICK_ERR: 2006,
  Err_UNLOCKKICK_TIMEOUT: 2007,
} as const;
