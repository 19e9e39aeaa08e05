/*
 * Covers three kinds of offer: lucky bags, ads and red envelopes. Bags and envelopes take three
 * steps: query the offer, generate one and receive its token, then claim the reward with that
 * token. Ads have only the query and the claim, and no token. Answers of the same step largely
 * share one field group (`offer`, `made` or `granted`), so a change to a group alters several
 * messages at once.
 */
import { i16, i32, list, message, record, secret, str, u32 } from '@/records';
import { request } from '../request';
import { reserves } from './reserves';

// Coins for players who share the game or watch ads: lucky bags and red envelopes.

export const SVR_FE_TARVO_WELFARE = 387;

export const TARVO_WELFARE_MAX_TOKEN_LEN = 128;
export const TARVO_WELFARE_MAX_REWARD_NUM = 4;
export const TARVO_WELFARE_MAX_OPENID_LEN = 256;
export const TARVO_WELFARE_MAX_RED_ENVELOPE_NUM = 10;

export const MSGID_C2S_TARVO_QUERY_LUCKY_BAG_INFO = 38701;
export const MSGID_C2S_TARVO_GEN_LUCKY_BAG_DATA = 38702;
export const MSGID_C2S_TARVO_GET_LUCKY_BAG_REWARD = 38703;
export const MSGID_C2S_TARVO_QUERY_AD_INFO = 38704;
export const MSGID_C2S_TARVO_GET_AD_REWARD = 38705;
export const MSGID_C2S_TARVO_QUERY_RED_ENVELOPE_INFO = 38706;
export const MSGID_C2S_TARVO_GEN_RED_ENVELOPE_DATA = 38707;
export const MSGID_C2S_TARVO_GET_RED_ENVELOPE_REWARD = 38708;

export const E_RED_ENVELOPE_STATUS = {
  ERES_ALREADY_SHARE: 1,
  /** Its reward waits. */
  ERES_HAS_NOT_REWARD: 2,
  ERES_REWARD_SUCC: 3,
} as const;

export const E_TEST_PLAN = { ETP_TEST_A: 0, ETP_TEST_B: 1 } as const;

const server = SVR_FE_TARVO_WELFARE;

/**
 * Carries no `Uin`, unlike the heads of the other lobby messages; the player appears here by
 * `OpenID`.
 */
const head = {
  GameID: i16,
  AccountType: i16,
  ClientType: i16,
  OpenID: str(TARVO_WELFARE_MAX_OPENID_LEN),
  /** Which offer it is about. */
  ConfigID: i32,
};
/**
 * The `secret` wrapper is applied once here, so every record that spreads this group declares its
 * token the same way.
 */
const token = { Token: secret(str(TARVO_WELFARE_MAX_TOKEN_LEN)) };

export const TRewardItem = record('TRewardItem', { Type: i32, ID: i32, Num: i32 });

const rewards = {
  ItemNum: i16,
  RewardItem: list(() => TRewardItem, 'ItemNum', TARVO_WELFARE_MAX_REWARD_NUM),
};

/**
 * Each envelope has its own token and rewards, so several can be listed in one answer and still be
 * told apart.
 */
export const TRedEnvelopeInfo = record('TRedEnvelopeInfo', {
  ...token,
  /** Friends who joined it. */
  PartInNum: i32,
  /** A value of `E_RED_ENVELOPE_STATUS`. */
  Status: i32,
  ...rewards,
});

/**
 * With a `RewardType` of 1 and first rewards of 10 and 50, the amount lies between 10 and 50; with
 * another type it is 10. A range therefore needs at least two entries in `RewardItem`.
 */
const offer = {
  ResultID: i32,
  /** 1 for an amount between those of the first two rewards, else that of the first. */
  RewardType: i16,
  ...rewards,
  RemainNum: i32,
  TotalNum: i32,
};
const made = { ResultID: i32, ...token };
/**
 * Same reward list as in `offer`, but without `RewardType`: these are the rewards given, not a
 * range.
 */
const granted = { ResultID: i32, ...rewards };

export const CRspQueryLuckyBagInfo = record('CRspQueryLuckyBagInfo', offer);
export const CReqQueryLuckyBagInfo = request(
  message('CReqQueryLuckyBagInfo', MSGID_C2S_TARVO_QUERY_LUCKY_BAG_INFO, head),
  { server, answer: CRspQueryLuckyBagInfo },
);

export const CRspGenLuckyBagData = record('CRspGenLuckyBagData', made);
export const CReqGenLuckyBagData = request(
  message('CReqGenLuckyBagData', MSGID_C2S_TARVO_GEN_LUCKY_BAG_DATA, head),
  { server, answer: CRspGenLuckyBagData },
);

export const CRspGetLuckyBagReward = record('CRspGetLuckyBagReward', granted);
/**
 * The token comes from `CRspGenLuckyBagData`, so a bag has to be generated before it can be
 * claimed.
 */
export const CReqGetLuckyBagReward = request(
  message('CReqGetLuckyBagReward', MSGID_C2S_TARVO_GET_LUCKY_BAG_REWARD, { ...head, ...token }),
  { server, answer: CRspGetLuckyBagReward },
);

export const CRspQueryADInfo = record('CRspQueryADInfo', offer);
export const CReqQueryADInfo = request(message('CReqQueryADInfo', MSGID_C2S_TARVO_QUERY_AD_INFO, head), {
  server,
  answer: CRspQueryADInfo,
});

export const CRspGetADReward = record('CRspGetADReward', granted);
/**
 * Sends `head` alone, so `ConfigID` is all that tells which ad offer is claimed.
 */
export const CReqGetADReward = request(message('CReqGetADReward', MSGID_C2S_TARVO_GET_AD_REWARD, head), {
  server,
  answer: CRspGetADReward,
});

/** An envelope, by its owner and its token. */
const envelope = {
  ...head,
  SrcUin: u32,
  ...token,
  /** A value of `E_TEST_PLAN`. */
  TestType: i16,
  ...reserves,
};

/**
 * Shares and openings are counted apart, each with what remains and the total. The rewards at this
 * level describe the offer; those of a single envelope are inside `RedEnvelopeInfo`.
 */
export const CRspQueryRedEvnelopeInfo = record('CRspQueryRedEvnelopeInfo', {
  ResultID: i32,
  /** The least and the most that an envelope pays. */
  ...rewards,
  RemainShareNum: i32,
  TotalShareNum: i32,
  RemainOpenNum: i32,
  TotalOpenNum: i32,
  RedEnvelopeNum: i16,
  RedEnvelopeInfo: list(() => TRedEnvelopeInfo, 'RedEnvelopeNum', TARVO_WELFARE_MAX_RED_ENVELOPE_NUM),
});
export const CReqQueryRedEvnelopeInfo = request(
  message('CReqQueryRedEvnelopeInfo', MSGID_C2S_TARVO_QUERY_RED_ENVELOPE_INFO, envelope),
  { server, answer: CRspQueryRedEvnelopeInfo },
);

export const CRspGenRedEvnelopeData = record('CRspGenRedEvnelopeData', made);
/**
 * Lists its fields instead of spreading `envelope`, since there is no token yet: the answer brings
 * it. `SrcUin` is left out too.
 */
export const CReqGenRedEvnelopeData = request(
  message('CReqGenRedEvnelopeData', MSGID_C2S_TARVO_GEN_RED_ENVELOPE_DATA, {
    ...head,
    TestType: i16,
    ...reserves,
  }),
  { server, answer: CRspGenRedEvnelopeData },
);

export const CRspGetRedEvnelopeReward = record('CRspGetRedEvnelopeReward', granted);
/**
 * Takes the same fields as the query, so owner and token together point to the envelope being
 * claimed.
 */
export const CReqGetRedEvnelopeReward = request(
  message('CReqGetRedEvnelopeReward', MSGID_C2S_TARVO_GET_RED_ENVELOPE_REWARD, envelope),
  { server, answer: CRspGetRedEvnelopeReward },
);
