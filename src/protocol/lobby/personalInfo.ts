import { bytes, i8, i16, i32, i64, list, message, record, secret, str, sub, u32 } from '@/records';
import { svrtype } from '@/records/svrtype';
import { request } from '../request';

// Profiles, the buffer that the hall keeps for the game, and results of games against computer players.

export const MSGID_C2S_TARVO_FETCH_PERSONAL_INFO = 18132;
export const MSGID_C2S_TARVO_FETCH_CLIENT_BUFFER = 18266;
export const MSGID_C2S_TARVO_UPDATE_CLIENT_BUFFER = 18267;
export const MSGID_C2S_TARVO_REPORT_GAME_SCORE = 18334;

export const MAX_CLIENT_BUFFER_LEN = 4096;
export const MAX_GAME_SCORE_NUM = 32;

/** What a query of a player's profile asks for; the values add up. */
export const EM_INFO_BIT_FLAG = {
  EM_INFO_BEAN: 1,
  EM_INFO_GAME_STATIS: 2,
  /** The name and the picture in use. */
  EM_INFO_NICK_PROFILE: 4,
  /** Those of the login platform. */
  EM_INFO_PLAT_NICK_PROFILE: 8,
  EM_INFO_FRIEND_INFO: 16,
} as const;

/** All that players are shown of each other: coins, games, the name and picture in use, and the friendship. */
export const WHOLE_PROFILE =
  EM_INFO_BIT_FLAG.EM_INFO_BEAN |
  EM_INFO_BIT_FLAG.EM_INFO_GAME_STATIS |
  EM_INFO_BIT_FLAG.EM_INFO_NICK_PROFILE |
  EM_INFO_BIT_FLAG.EM_INFO_FRIEND_INFO;

/** How another player stands to this one. */
export const EM_FRIEND_TYPE = {
  EM_FRIEND_TYPE_NONE: 0,
  EM_FRIEND_TYPE_PLAT: 1,
  EM_FRIEND_TYPE_GAME: 2,
  /** Has been asked to become a friend. */
  EM_FRIEND_TYPE_REQUEST: 3,
  EM_FRIEND_TYPE_IGNORE: 4,
} as const;

const server = svrtype.FE_SERVICEDISPATCHER;

export const TGameStatis = record('TGameStatis', {
  Win: i32,
  Lose: i32,
  Equal: i32,
  Score: i32,
  Bean: i64,
  Reserve0: i32,
  Reserve1: i32,
  Reserve2: i32,
  Reserve3: i32,
  Reserve4: i32,
  Reserve5: i32,
  Reserve6: i32,
  Reserve7: i32,
  Reserve8: i32,
  Reserve9: i32,
  Reserve10: i64,
  Reserve11: i64,
  Reserve12: i64,
  Reserve13: i64,
});

/** One entry for each kind of match, in the order of `STATIS_KINDS`. */
export const TSoGameStatis = record('TSoGameStatis', {
  Num: i8,
  GameStatis: list(() => TGameStatis, 'Num', 16),
});

/** What the entries of `TSoGameStatis` count. */
export const STATIS_KINDS = [
  'Computer',
  'Classic',
  'Friend',
  'Team',
  'Power',
  'MiniMap',
  'PowerMiniMap',
] as const;

export const CRspTarvoFetchPersonalInfoMsgPara = record('CRspTarvoFetchPersonalInfoMsgPara', {
  Result: i32,
  Bean: i64,
  NickName: str(128),
  /** An address, or the key of a built-in picture. */
  Profile: str(512),
  WeekWinRound: i32,
  WeekTotalRound: i32,
  WeekWinBean: i32,
  GameStatis: sub(() => TSoGameStatis),
  WinStreak: i32,
  LoseStreak: i32,
  /** Experience, which makes the level. */
  Score: i32,
  /** Bit 0: he wants no friend requests. */
  Reserve0: i32,
  /** A value of `EM_FRIEND_TYPE`. */
  Reserve1: i32,
  Reserve2: i32,
  Reserve3: i32,
  Reserve4: i32,
  Reserve5: i32,
  Reserve6: i32,
  Reserve7: i32,
  Reserve8: i32,
  Reserve9: i32,
});

export const CReqTarvoFetchPersonalInfoMsgPara = request(
  message('CReqTarvoFetchPersonalInfoMsgPara', MSGID_C2S_TARVO_FETCH_PERSONAL_INFO, {
    /** Who is asked about, as are all members but `GameID`. */
    GameUin: u32,
    GameID: i16,
    AccountType: i16,
    ClientType: i16,
    PlatNick: str(128),
    PlatProfile: str(512),
    OpenID: str(256),
    /** Only with the own profile. */
    AccessToken: secret(str(512)),
    /** Values of `EM_INFO_BIT_FLAG`. */
    InfoBitFlag: u32,
  }),
  { server, answer: CRspTarvoFetchPersonalInfoMsgPara },
);

const identity = { GameUin: u32, GameID: i16, AccountType: i16, ClientType: i16 };
const buffer = { BufferLen: i16, ClientBuffer: bytes('BufferLen', MAX_CLIENT_BUFFER_LEN) };

export const CRspFetchClientBufferMsgPara = record('CRspFetchClientBufferMsgPara', {
  Result: i32,
  ...buffer,
});

export const CReqFetchClientBufferMsgPara = request(
  message('CReqFetchClientBufferMsgPara', MSGID_C2S_TARVO_FETCH_CLIENT_BUFFER, identity),
  { server, answer: CRspFetchClientBufferMsgPara },
);

export const CRspUpdateClientBufferMsgPara = record('CRspUpdateClientBufferMsgPara', { Result: i32 });

export const CReqUpdateClientBufferMsgPara = request(
  message('CReqUpdateClientBufferMsgPara', MSGID_C2S_TARVO_UPDATE_CLIENT_BUFFER, { ...identity, ...buffer }),
  { server, answer: CRspUpdateClientBufferMsgPara },
);

/** How one game against computer players went for the player. */
export const TGameScoreInfo = record('TGameScoreInfo', {
  /** 1 for a win. */
  Result: i32,
  Type: i16,
  PlayerNum: i16,
  /** His place, 0 for the first. */
  Rank: i16,
  KickNum: i16,
  BeKickNum: i16,
  UseItemNum: i16,
  /** Tokens that came home. */
  FinishNum: i16,
  /** When it ended, in seconds since 1970: a report that was not answered comes again. */
  Reserve0: i32,
  Reserve1: i32,
  Reserve2: i32,
  Reserve3: i32,
  Reserve4: i32,
  Reserve5: i32,
  Reserve6: i32,
  Reserve7: i32,
});

export const CRspReportGameScoreMsgPara = record('CRspReportGameScoreMsgPara', { Result: i32 });

export const CReqReportGameScoreMsgPara = request(
  message('CReqReportGameScoreMsgPara', MSGID_C2S_TARVO_REPORT_GAME_SCORE, {
    GameID: i16,
    AccountType: i16,
    ClientType: i16,
    GameScoreNum: i16,
    ScoreInfo: list(() => TGameScoreInfo, 'GameScoreNum', MAX_GAME_SCORE_NUM),
  }),
  { server, answer: CRspReportGameScoreMsgPara },
);
