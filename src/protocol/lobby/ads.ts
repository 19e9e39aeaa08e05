import { bytes, i16, i32, list, message, record, secret, str, u32 } from '@/records';
import { request } from '../request';
import { reserves } from './reserves';

// Rewards for watched ads. A token from the sign-in or from the end of a match says for what.

/** The kind of server that knows them. */
export const SVRID_TARVO_AD = 372;

export const TARVO_AD_MAX_TRANS_LEN = 128;
export const TARVO_AD_MAX_OPENID_LEN = 256;
export const TARVO_AD_MAX_REWARD_NUM = 16;
export const TARVO_AD_MAX_TOKEN_LEN = 64;

export const MSGID_C2S_TARVO_REQ_AD_INFO = 37201;
export const MSGID_C2S_TARVO_GET_AD_REWARD = 37202;
export const MSGID_C2S_TARVO_PUSH_AD_INFO = 37210;

export const E_AD_PUSH_TYPE = {
  E_AD_PUSH_SETTLE_SUCC: 0,
  E_AD_PUSH_SETTLE_FAIL: 1,
  E_AD_PUSH_DAILY_SIGN: 2,
} as const;

const server = SVRID_TARVO_AD;

export const TRewardInfo = record('TRewardInfo', { ItemID: i32, ItemType: i32, ItemCount: i32 });

const rewards = {
  RewardInfoNum: i32,
  RewardInfoList: list(() => TRewardInfo, 'RewardInfoNum', TARVO_AD_MAX_REWARD_NUM),
};
const tail = { ...reserves, Transparent: str(TARVO_AD_MAX_TRANS_LEN) };

const ask = {
  Uin: u32,
  OpenID: str(TARVO_AD_MAX_OPENID_LEN),
  AccountType: i32,
  ClientType: i32,
  GameID: i32,
  Token: secret(str(TARVO_AD_MAX_TOKEN_LEN)),
  ...tail,
};

export const TAdPushMsg = message('TAdPushMsg', MSGID_C2S_TARVO_PUSH_AD_INFO, {
  Uin: u32,
  AccountType: i32,
  ClientType: i32,
  Token: secret(str(TARVO_AD_MAX_TOKEN_LEN)),
  /** A value of `E_AD_PUSH_TYPE`. */
  PushType: i16,
  ...rewards,
  PushTime: i32,
  ...reserves,
  TransparentLen: i16,
  Transparent: bytes('TransparentLen', TARVO_AD_MAX_TRANS_LEN),
});

export const CRsqADInfoMsgPara = record('CRsqADInfoMsgPara', {
  ResultID: i32,
  TotalTime: i16,
  /** Ads that can still be watched. */
  LeftNum: i32,
  ...rewards,
  ...tail,
});

export const CReqADInfoMsgPara = request(message('CReqADInfoMsgPara', MSGID_C2S_TARVO_REQ_AD_INFO, ask), {
  server,
  answer: CRsqADInfoMsgPara,
});

export const CRspGetADRewardMsgPara = record('CRspGetADRewardMsgPara', {
  ResultID: i32,
  ...rewards,
  ...tail,
});

export const CReqGetADRewardMsgPara = request(
  message('CReqGetADRewardMsgPara', MSGID_C2S_TARVO_GET_AD_REWARD, ask),
  { server, answer: CRspGetADRewardMsgPara },
);
