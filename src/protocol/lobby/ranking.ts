import { i16, i32, list, message, record, secret, str, u32 } from '@/records';
import { svrtype } from '@/records/svrtype';
import { request } from '../request';

// Rankings of friends and of everybody, and coins as presents among friends.

export const TARVO_RANK_MAX_FETCH_PLAYER_NUM = 400;
export const TARVO_RANK_MAX_RSP_PLAYER_NUM = 80;
export const MAX_BATCH_PRESENT_NUM = 32;
export const MAX_GET_MAIL_NUM = 100;

export const MSGID_C2S_TARVO_FETCH_RANK_DATA = 18227;
export const MSGID_C2S_TARVO_FETCH_TERMINAL_RANK_DATA = 18255;
export const MSGID_C2S_TARVO_PRESENT_BEAN = 18257;
export const MSGID_C2S_TARVO_GET_PRESENT_BEAN = 18258;
export const MSGID_C2S_TARVO_FETCH_GLOBAL_RANK_DATA = 18281;
export const MSGID_C2S_TARVO_BATCH_PRESENT_BEAN = 18390;

export const EM_DATA_BIT_FLAG = { EM_DATA_WEEK_WIN: 1, EM_DATA_PRESENT_BEAN: 2 } as const;

/** The ranking of everybody. */
export const GLOBAL_RANK_ID = 10000;

/** Why a present is refused. */
export const PRESENT_RESULT = { LIMIT_OF_TODAY: -20003, FAILED: -20004 } as const;

const server = svrtype.FE_SERVICEDISPATCHER;
const identity = { GameUin: u32, GameID: i16, AccountType: i16, ClientType: i16 };
const most = TARVO_RANK_MAX_RSP_PLAYER_NUM;

/** Presents that the player can still send today, and those that he can still take. */
const left = { LeftPresentNum: i16, LeftGetMailNum: i16 };

/** A page of friends; places count from 0. */
const friendsPage = {
  Result: i32,
  MyRank: i32,
  MyWeekWin: i32,
  StartIndex: i16,
  /** 0 behind the last one. */
  RspPlayerNum: i16,
  Uin: list(u32, 'RspPlayerNum', most),
  AccountType: list(i16, 'RspPlayerNum', most),
  OpenID: list(str(128), 'RspPlayerNum', most),
  NickName: list(str(128), 'RspPlayerNum', most),
  Profile: list(str(512), 'RspPlayerNum', most),
  WeekWin: list(i32, 'RspPlayerNum', most),
  ...left,
  PresentBeanNum: i16,
  /** Who was sent coins already. */
  PresentBean: list(i32, 'PresentBeanNum', most),
};

export const CRspFetchRankDataMsgPara = record('CRspFetchRankDataMsgPara', friendsPage);

/** The ranking of the given players. */
export const CReqFetchRankDataMsgPara = request(
  message('CReqFetchRankDataMsgPara', MSGID_C2S_TARVO_FETCH_RANK_DATA, {
    ...identity,
    /** Values of `EM_DATA_BIT_FLAG`. */
    DataBitFlag: u32,
    StartIndex: i16,
    RspPlayerNum: i16,
    PlayerNum: i16,
    RankPlayerAccountType: list(i16, 'PlayerNum', TARVO_RANK_MAX_FETCH_PLAYER_NUM),
    RankPlayerOpenID: list(str(128), 'PlayerNum', TARVO_RANK_MAX_FETCH_PLAYER_NUM),
  }),
  { server, answer: CRspFetchRankDataMsgPara },
);

export const CRspFetchTerminalRankDataMsgPara = record('CRspFetchTerminalRankDataMsgPara', friendsPage);

/** The ranking of the friends that the login platform knows. */
export const CReqFetchTerminalRankDataMsgPara = request(
  message('CReqFetchTerminalRankDataMsgPara', MSGID_C2S_TARVO_FETCH_TERMINAL_RANK_DATA, {
    ...identity,
    /** How the player logged in: 1 Facebook, 3 Google, 5 as a guest. */
    Channel: i16,
    OpenID: str(128),
    InnerToken: secret(str(256)),
    DataBitFlag: u32,
    StartIndex: i16,
    RspPlayerNum: i16,
  }),
  { server, answer: CRspFetchTerminalRankDataMsgPara },
);

/** A page of everybody; places count from 1. */
export const CRspFetchGlobalRankDataMsgPara = record('CRspFetchGlobalRankDataMsgPara', {
  Result: i32,
  /** 0 for a player without a place. */
  MyRank: i32,
  MyValue: i32,
  StartIndex: i16,
  RspPlayerNum: i16,
  Uin: list(u32, 'RspPlayerNum', most),
  NickName: list(str(128), 'RspPlayerNum', most),
  Profile: list(str(512), 'RspPlayerNum', most),
  Value: list(i32, 'RspPlayerNum', most),
});

export const CReqFetchGlobalRankDataMsgPara = request(
  message('CReqFetchGlobalRankDataMsgPara', MSGID_C2S_TARVO_FETCH_GLOBAL_RANK_DATA, {
    ...identity,
    RankID: i32,
    StartIndex: i16,
    RspPlayerNum: i16,
  }),
  { server, answer: CRspFetchGlobalRankDataMsgPara },
);

/** The sender as the receiver will see him. */
const sender = { NickName: str(128), Profile: str(512) };

export const CRspPresentBeanMsgPara = record('CRspPresentBeanMsgPara', { Result: i32, ...left });

export const CReqPresentBeanMsgPara = request(
  message('CReqPresentBeanMsgPara', MSGID_C2S_TARVO_PRESENT_BEAN, { ...identity, ...sender, DstUin: u32 }),
  { server, answer: CRspPresentBeanMsgPara },
);

export const CRspBatchPresentBeanMsgPara = record('CRspBatchPresentBeanMsgPara', { Result: i32, ...left });

export const CReqBatchPresentBeanMsgPara = request(
  message('CReqBatchPresentBeanMsgPara', MSGID_C2S_TARVO_BATCH_PRESENT_BEAN, {
    ...identity,
    ...sender,
    PresentNum: i16,
    DstUin: list(u32, 'PresentNum', MAX_BATCH_PRESENT_NUM),
  }),
  { server, answer: CRspBatchPresentBeanMsgPara },
);

export const CRspGetMailMsgPara = record('CRspGetMailMsgPara', {
  Result: i32,
  /** The coins taken. */
  BeanNum: i32,
  ...left,
});

/** Takes the coins out of mails from friends. */
export const CReqGetMailMsgPara = request(
  message('CReqGetMailMsgPara', MSGID_C2S_TARVO_GET_PRESENT_BEAN, {
    ...identity,
    MailNum: i16,
    MailID: list(i32, 'MailNum', MAX_GET_MAIL_NUM),
  }),
  { server, answer: CRspGetMailMsgPara },
);
