import { i8, i32, list, message, record, str, sub, u32 } from '@/records';
import { request } from '../request';

// A chain of gifts, free or to be bought, that are taken one after the other.

export const SVR_FE_TARVO_ENDLESSGIFT = 177;
export const MAX_SAVE_GIFT_NUM = 30;
export const MAX_RECEIVE_REWARD_NUM = 10;

export const FetchEndlessGift = 17700;
export const GetRewardEndlessGift = 17701;

const server = SVR_FE_TARVO_ENDLESSGIFT;
const most = MAX_RECEIVE_REWARD_NUM;

export const TUserInfo = record('TUserInfo', { AccountType: i32, ClientType: i32 });

export const RewardInfo = record('RewardInfo', { RewardId: i32, RewardType: i32, RewardNum: i32 });

export const GiftRewardInfo = record('GiftRewardInfo', {
  /** The gift's own id. */
  RewardId: i32,
  RewardIndex: i32,
  /** 1 for a gift that must be bought. */
  IsPayType: i8,
  /** Hundredths of a US dollar. */
  PayPrice: i32,
  PayProductId: str(30),
  ExtraExp: i32,
  GiftRewardNum: i32,
  GiftRewardList: list(() => RewardInfo, 'GiftRewardNum', most),
});

export const ExtraExpInfo = record('ExtraExpInfo', {
  CurLevel: i32,
  CurLevelExp: i32,
  CurLevelTotalExp: i32,
  CurLevelRewardNum: i32,
  CurLevelRewardList: list(() => RewardInfo, 'CurLevelRewardNum', most),
});

export const FetchEndlessGiftRsp = record('FetchEndlessGiftRsp', {
  ResultId: i32,
  IsOpen: i8,
  /** Seconds until the chain ends or, while none runs, until the next one begins. */
  RemainingTime: u32,
  /** 0 for a chain of three, 1 for one of six. */
  CurGiftType: i32,
  CurExtraExpInfo: sub(() => ExtraExpInfo),
  CurGetGiftNum: i32,
  /** Those that are left, the next one first. */
  CurGetGiftList: list(() => GiftRewardInfo, 'CurGetGiftNum', MAX_SAVE_GIFT_NUM),
});

export const FetchEndlessGiftReq = request(
  message('FetchEndlessGiftReq', FetchEndlessGift, { UserInfo: sub(() => TUserInfo) }),
  { server, answer: FetchEndlessGiftRsp },
);

export const GetRewardEndlessGiftRsp = record('GetRewardEndlessGiftRsp', {
  ResultId: i32,
  RewardId: i32,
  ReceiveRewardNum: i32,
  ReceiveRewardList: list(() => RewardInfo, 'ReceiveRewardNum', most),
  CurExtraExpInfo: sub(() => ExtraExpInfo),
});

/** Takes a free gift. */
export const GetRewardEndlessGiftReq = request(
  message('GetRewardEndlessGiftReq', GetRewardEndlessGift, { UserInfo: sub(() => TUserInfo), RewardId: i32 }),
  { server, answer: GetRewardEndlessGiftRsp },
);
