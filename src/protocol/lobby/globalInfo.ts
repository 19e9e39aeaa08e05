/*
 * Declares three exchanges about a player's birth time and country: reading them, setting them and
 * deleting the player's info. Each `request` ties a numbered message to the record that answers
 * it, and all go to one kind of server. Answer records stand above their requests because they are
 * passed by value while the module loads.
 */
import { bytes, i16, i32, i64, message, record, text, u32 } from '@/records';
import { svrtype } from '@/records/svrtype';
import { request } from '../request';
import { reserves } from './reserves';

// Where a player lives and when he was born: what is asked for before he may play.

export const TARVO_G_MAX_TRANS_LEN = 128;
export const TARVO_G_MAX_OPENID_LEN = 256;

export const MSGID_C2S_TARVO_GET_GLOBAL_INFO = 36701;
export const MSGID_C2S_TARVO_SET_GLOBAL_INFO = 36702;
export const MSGID_C2S_TARVO_DEL_PLAYER_INFO = 36703;

export const E_OPERATION_TYPE = { E_DEL_BY_PLAYER: 0 } as const;

/**
 * Bit positions, not masks: birthday and custom country together make (1 << 0) | (1 << 2) = 5 in
 * `UpdateFlag`.
 */
export const E_UPDATE_GLOBAL_INFO_INDEX = {
  E_UPDATE_BIRTHDAY: 0,
  E_UPDATE_COUNTRYID: 1,
  E_UPDATE_CUSTOM_COUNTRYID: 2,
  E_UPDATE_AGREE_FLAG: 3,
} as const;

const server = svrtype.FE_CLIENT;

/**
 * `text` finds its length member by name, so renaming `OpenIDLen` means changing the string too.
 */
const identity = {
  Uin: u32,
  OpenIDLen: i16,
  OpenID: text('OpenIDLen', TARVO_G_MAX_OPENID_LEN),
  AccountType: i32,
  ClientType: i32,
  GameID: i32,
};
const askTail = {
  TransparentLen: i16,
  Transparent: text('TransparentLen', TARVO_G_MAX_OPENID_LEN),
  ...reserves,
};
/**
 * Here `Transparent` is bytes, while requests carry it as text.
 */
const answerTail = {
  TransparentLen: i16,
  Transparent: bytes('TransparentLen', TARVO_G_MAX_TRANS_LEN),
  ...reserves,
};

export const CRspGetGlobalInfoMsgPara = record('CRspGetGlobalInfoMsgPara', {
  ResultID: i32,
  /** Milliseconds since 1970. */
  BirthTime: i64,
  CountryID: i32,
  /** The region that the player chose; 0 when none is known. */
  CustomCountryID: i32,
  ...answerTail,
});

export const CReqGetGlobalInfoMsgPara = request(
  message('CReqGetGlobalInfoMsgPara', MSGID_C2S_TARVO_GET_GLOBAL_INFO, { ...identity, ...askTail }),
  { server, answer: CRspGetGlobalInfoMsgPara },
);

/**
 * Holds no birth time or country, only the result.
 */
export const CRspSetGlobalInfoMsgPara = record('CRspSetGlobalInfoMsgPara', { ResultID: i32, ...answerTail });

/**
 * -1 has bits 0 to 3 set, so it marks all four; the country alone is 1 << 1 = 2.
 */
export const CReqSetGlobalInfoMsgPara = request(
  message('CReqSetGlobalInfoMsgPara', MSGID_C2S_TARVO_SET_GLOBAL_INFO, {
    ...identity,
    BirthTime: i64,
    CountryID: i32,
    CustomCountryID: i32,
    /** One bit for each value of `E_UPDATE_GLOBAL_INFO_INDEX`; -1 sets all. */
    UpdateFlag: i32(-1),
    ...askTail,
  }),
  { server, answer: CRspSetGlobalInfoMsgPara },
);

export const CRspDelPlayerInfoMsgPara = record('CRspDelPlayerInfoMsgPara', { ResultID: i32, ...answerTail });

export const CReqDelPlayerInfoMsgPara = request(
  message('CReqDelPlayerInfoMsgPara', MSGID_C2S_TARVO_DEL_PLAYER_INFO, {
    ...identity,
    /** A value of `E_OPERATION_TYPE`. */
    OptType: i32,
    ...askTail,
  }),
  { server, answer: CRspDelPlayerInfoMsgPara },
);
