import { ch, fixed, i16, i32, i64, list, message, record, sub, text, u8, u32 } from '@/records';
import { svrtype } from '@/records/svrtype';
import { request } from '../request';
import { replyHead } from './connection';
import * as ids from './ids';
import * as limits from './limits';
import { TPrivateRoomConfigInfoV2 } from './privateRooms';

// Talk and gifts at a table.

const server = 0;

export const CResponseTalkOnTableBZQ = record('CResponseTalkOnTableBZQ', { ResultID: u32 });
export const CRequestTalkOnTableBZQ = request(
  message('CRequestTalkOnTableBZQ', ids.MSGID_C2S_BZQ_TALKONTABLE, {
    DstUin: u32,
    TableID: i16(-1),
    /** One of `TALK_TYPE`. */
    Type: i16(-1),
    TalkID: i16(-1),
    MsgLength: i16,
    Msg: text('MsgLength', limits.MAX_TALK_MESSAGE_LENGTH),
    TargetUin: u32,
    /** Bits of `EM_REQ_TALK_ON_TABLE_EXTRA_BIT_FLAG`. */
    ExtraBitFlag: u32,
  }),
  { server, answer: CResponseTalkOnTableBZQ },
);

export const CNotifyTableMsgsParaBZQ = message('CNotifyTableMsgsParaBZQ', ids.MSGID_S2C_BZQ_PUSHTABLEMSGS, {
  TableID: i16(-1),
  RoomID: i16(-1),
  SrcPlayerId: i32(-1),
  DstPlayerId: i32(-1),
  Type: i16(-1),
  TalkID: i16(-1),
  MsgLength: i16,
  Msg: text('MsgLength', limits.MAX_TALK_MESSAGE_LENGTH),
  NickLen: i16,
  Nick: text('NickLen', limits.MAX_NICK_LEN_BZQ),
});

/** What a player pays for each thing that he throws. */
export const giftPrices = { coin: 100, gem: 10 };
/** He has too few gems for a gift. */
export const ERR_GIVEGIFT_LACK_GEM = 12920;
/** A gift has another price than its giver was shown. */
export const ERR_GIVEGIFT_OTHER_PRICE = 12921;

const giver = { SrcNickNameLen: i16, SrcNickName: text('SrcNickNameLen', limits.MAX_NICK_LEN_BZQ) };

export const CReponseGiveGiftOnTableBZQPara = record('CReponseGiveGiftOnTableBZQPara', {
  Result: i32,
  /** What it costs now. */
  Price: i32,
});
export const CRequestGiveGiftOnTableBZQPara = request(
  message('CRequestGiveGiftOnTableBZQPara', ids.MSGID_C2S_BZQ_GIVE_GIFT_ONTABLE, {
    DstUin: u32,
    TableID: i16(-1),
    ItemID: i32(-1),
    ...giver,
    /** The price that the giver was shown; older games name none. */
    Price: i32(-1),
  }),
  { server: svrtype.FE_SERVICEDISPATCHER, answer: CReponseGiveGiftOnTableBZQPara },
);

export const CNotifyGiveGiftOnTableBZQPara = message(
  'CNotifyGiveGiftOnTableBZQPara',
  ids.MSGID_S2C_BZQ_NOTIFY_GIVE_GIFT_ONTABLE,
  {
    TableID: i16(-1),
    RoomID: i16(-1),
    SrcUin: u32,
    DstUin: u32,
    ItemID: i32(-1),
    SrcCharmChg: i32,
    DstCharmChg: i32,
    SrcCharmChgResult: i32,
    DstCharmChgResult: i32,
    ...giver,
    SrcAccountType: i32(-1),
    SrcClientType: i32,
  },
);

// The history of a friends' room. The game never asks for it.

export const TGameSvrPlayerRoundInfo = record('TGameSvrPlayerRoundInfo', { Uin: u32, Score: i64 });
export const TGameSvrRoundInfo = record('TGameSvrRoundInfo', {
  PlayerNum: i16,
  PlayerInfoList: list(
    () => TGameSvrPlayerRoundInfo,
    'PlayerNum',
    limits.MAX_PRIVATE_PLAYER_NUM_IN_ONE_TABLE,
  ),
});
export const TGameSvrPrivatePlayerInfo = record('TGameSvrPrivatePlayerInfo', {
  Uin: u32,
  Score: i64,
  RoundNum: i32,
  WinRoundNum: i32,
  NickLen: i16,
  NickName: text('NickLen', limits.MAX_NICK_LEN_BZQ),
  HeadUrlLen: i16,
  HeadUrl: text('HeadUrlLen', limits.MAX_HEAD_URL_LEN_BZQ),
});
export const TSingleGameInfo = record('TSingleGameInfo', {
  FirstWild: ch,
  Beneath: fixed(ch, limits.BENEATH_NUM),
  SecondWild: ch,
  FinishTimeStamp: u32,
  UinList: fixed(u32, limits.PLAYER_NUM_PER_ONETABLE),
  ScoreList: fixed(i32, limits.PLAYER_NUM_PER_ONETABLE),
  GiveCardSeqNum: i16,
  GiveCardSeq: list(u8, 'GiveCardSeqNum', limits.MAX_GIVE_CARD_SEQ_SIZE),
});
export const TPrivateRoomSingleRoundInfo = record('TPrivateRoomSingleRoundInfo', {
  SceneID: u32,
  FinishTimeStamp: u32,
  RoomCfg: sub(() => TPrivateRoomConfigInfoV2),
  GamesNum: i16,
  SingleGameInfo: list(() => TSingleGameInfo, 'GamesNum', limits.MAX_PRIVATE_ROOM_ROUND_NUM_PER_ONETABLE),
});

export const CResponseFetchRoundFlowInfoPara = record('CResponseFetchRoundFlowInfoPara', {
  ...replyHead,
  RoomID: i16(-1),
  TableID: i16(-1),
  TotalNum: i32,
  StartIdx: i32,
  CurrentNum: i32,
  RoundFlowList: list(() => TGameSvrRoundInfo, 'CurrentNum', limits.MAX_ROUND_INFO_NUM_IN_ONE_REQUEST_LEN),
  PlayerNum: i32,
  PlayerInfoList: list(
    () => TGameSvrPrivatePlayerInfo,
    'PlayerNum',
    limits.MAX_PRIVATE_PLAYER_NUM_IN_ONE_DATE,
  ),
  SingleRoundInfo: sub(() => TPrivateRoomSingleRoundInfo),
});
export const CRequestFetchRoundFlowInfoPara = request(
  message('CRequestFetchRoundFlowInfoPara', ids.MSGID_C2S_BZQ_FETCH_ROUND_FLOW_INFO, {
    RoomID: i16,
    TableID: i16(-1),
    StartIdx: i32,
    ReqNum: i16,
  }),
  { server, answer: CResponseFetchRoundFlowInfoPara },
);

export const CResponseFetchRoundRankListPara = record('CResponseFetchRoundRankListPara', {
  ...replyHead,
  RoomID: i16,
  TableID: i16(-1),
  TotalRoundNum: i32,
  RankListLen: i32,
  RankInfoList: list(
    () => TGameSvrPrivatePlayerInfo,
    'RankListLen',
    limits.MAX_PRIVATE_PLAYER_NUM_IN_ONE_DATE,
  ),
});
export const CRequestFetchRoundRankListPara = request(
  message('CRequestFetchRoundRankListPara', ids.MSGID_C2S_BZQ_FETCH_ROUND_RANK_LIST, {
    RoomID: i16,
    TableID: i16(-1),
  }),
  { server, answer: CResponseFetchRoundRankListPara },
);

// What follows nothing here builds or reads.

export const TTreasueBoxReward = record('TTreasueBoxReward', {
  ItemID: i32,
  ItemCount: i32,
  CurItemCount: i64,
  DescLen: i16,
  Desc: text('DescLen', 256),
});
const box = {
  BoxID: i16(1),
  LeftSecond: i32,
  RewardCount: i16,
  RewardInfo: list(() => TTreasueBoxReward, 'RewardCount', 8),
};
export const CRspTreasueBoxInfoBZQPara = record('CRspTreasueBoxInfoBZQPara', { ResultID: i16, ...box });
export const CReqQueryTreasureBoxBZQPara = request(
  message('CReqQueryTreasureBoxBZQPara', ids.MSGID_C2S_BZQ_QUERY_TREASURE_BOX, { Uin: u32 }),
  { server, answer: CRspTreasueBoxInfoBZQPara },
);
export const CRspObtainTreasueBoxBZQPara = record('CRspObtainTreasueBoxBZQPara', {
  ResultID: i16,
  ObtainedRewardCount: i16,
  ObtainedRewardInfo: list(() => TTreasueBoxReward, 'ObtainedRewardCount', 8),
  ...box,
});
export const CReqObtainTreasureBoxBZQPara = request(
  message('CReqObtainTreasureBoxBZQPara', ids.MSGID_C2S_BZQ_OBTAIN_TREASURE, { Uin: u32 }),
  { server, answer: CRspObtainTreasueBoxBZQPara },
);

export const TRoomPlayerInfo = record('TRoomPlayerInfo', {
  PlayerID: i32(-1),
  PlayerUin: u32,
  NickLen: i16,
  Nick: text('NickLen', limits.MAX_NICK_LEN_BZQ),
  Money: i64,
  HeadUrlLen: i16,
  HeadUrl: text('HeadUrlLen', limits.MAX_HEAD_URL_LEN_BZQ),
  AccountType: i16(-1),
  ClientType: i16(-1),
});
export const CReponseGetRoomPlayerInfoBZQPara = record('CReponseGetRoomPlayerInfoBZQPara', {
  ResultID: i16,
  PlayerNum: i16,
  PlayerInfoList: list(() => TRoomPlayerInfo, 'PlayerNum', 1000),
});
export const CRequestGetRoomPlayerInfoBZQPara = request(
  message('CRequestGetRoomPlayerInfoBZQPara', ids.MSGID_C2S_BZQ_GET_ROOM_PLAYER_INFO, {
    GameID: i32,
    SceneID: i32,
    RoomID: i32,
  }),
  { server, answer: CReponseGetRoomPlayerInfoBZQPara },
);

export const TEmojInfo = record('TEmojInfo', {
  TalkID: i16,
  Price: u32,
  FreeStartTime: u32,
  FreeEndTime: u32,
});
export const CRequestNeedPayEmojList = record('CRequestNeedPayEmojList', { Uin: u32 });
export const CResponseNeedPayEmojList = record('CResponseNeedPayEmojList', {
  Result: i16,
  EmojNum: i16,
  EmojList: list(() => TEmojInfo, 'EmojNum', limits.MAX_NOT_FREE_EMOJ_NUM),
});
export const CNotifySysMsgPara = record('CNotifySysMsgPara', {
  MsgLength: i16,
  aMsgContent: text('MsgLength', limits.NEWMAXSYSMSGLENGTH),
});
