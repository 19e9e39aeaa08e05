import {
  CReqGetAnnounceRewardPara,
  CReqGetNewbieActivityInfo,
  CReqGetNewbieReward,
  CReqGetNewPlayerGiftMsgPara,
  CReqLookAdGetRewardMsgPara,
  CReqLotteryMsgPara,
  CReqQueryAnnounceInfoPara,
  CReqQueryLotteryInfoMsgPara,
  CReqQueryNewPlayerGiftMsgPara,
  CReqQuerySignInfoPara,
  CReqSignInPara,
  EM_SHOW_TYPE,
  TARVO_ANNOUNCE_STATUS,
  TARVO_LOOKAD_REQUUEST_TYPE,
} from '@/protocol/lobby/activityCenter';
import { CReqADInfoMsgPara, CReqGetADRewardMsgPara } from '@/protocol/lobby/ads';
import { CReqAddItemMsgPara, E_TARVO_ITEM_TYPE, RequestExpID } from '@/protocol/lobby/common';
import type { Account } from '../accounts/Account';
import { addItem, Goods } from '../accounts/items';
import { countToday, useToday } from '../accounts/today';
import { issueVoucher, MATCH_VIDEO, useVoucher } from '../accounts/vouchers';
import type { Servers } from '../Servers';
import { dayOf, secondsOf, startOfDay } from '../times';
import { COINS, NOT_AVAILABLE, PROPS } from './answers';

const LIMIT_OF_TODAY = -10008;
const SIGN_IN = 'sign in';
/** What a video pays for. */
const forVideos = [SIGN_IN, MATCH_VIDEO];
/** The gift for the power mode, and its states. */
const POWER_GIFT = 10_001;
const GiftStatus = { waits: 2, taken: 3 } as const;

interface Announcement {
  announcement_id: number;
  /** Seconds since 1970. */
  announcement_begin_time: number;
  announcement_end_time: number;
  announcement_reward_info: { reward_item_id: number; reward_item_count: number }[];
}

/** What players get for coming back. */
export function serveRewards(servers: Servers): void {
  const { hall, accounts, catalogue, clock, settings, tables } = servers;
  const now = () => secondsOf(clock);

  // Daily sign-in: one reward for each day of a week; a day that was missed stays empty.

  const signDays = settings.signIn.length;
  const signInfo = (index: number) => ({
    DayIndex: index + 1,
    ItemType: [COINS],
    ItemID: [Goods.coins],
    ItemNum: [settings.signIn[index] ?? 0],
  });
  /** The day of the cycle that today is, from 0; a cycle that is over begins anew. */
  const signDay = (account: Account): number => {
    const today = dayOf(now());
    if (today - account.signStart >= signDays) Object.assign(account, { signStart: today, signed: 0 });
    return today - account.signStart;
  };

  hall.answer(CReqQuerySignInfoPara, (_ask, { uin }) =>
    accounts.change([uin], (account) => ({
      ResultID: 0,
      ConsecLoginDays: signDay(account) + 1,
      SignInDetail: account.signed,
      SignInfo: settings.signIn.map((_, index) => signInfo(index)),
    })),
  );

  hall.answer(CReqSignInPara, (_ask, { uin }) =>
    accounts.change([uin], (account) => {
      const day = signDay(account);
      if ((account.signed & (1 << day)) !== 0) return { ResultID: NOT_AVAILABLE };
      account.signed |= 1 << day;
      const amount = settings.signIn[day] ?? 0;
      account.coins += amount;
      return {
        ResultID: 0,
        SignInfo: signInfo(day),
        Token: issueVoucher(account, { purpose: SIGN_IN, id: Goods.coins, count: amount }),
      };
    }),
  );

  // Coins for a watched video: the same again after a sign-in, and a few times a day after a match.

  const { perDay } = settings.tables.video;
  const matchVideosLeft = (account: Readonly<Account>) => perDay - countToday(account, MATCH_VIDEO, now());

  hall.answer(CReqADInfoMsgPara, ({ Token }, { uin }) => {
    const account = accounts.get(uin);
    const voucher = account?.vouchers.find(({ token }) => token === Token.tvalue);
    if (!account || !voucher || !forVideos.includes(voucher.purpose)) return { ResultID: NOT_AVAILABLE };
    const reward = { ItemID: voucher.id, ItemType: COINS, ItemCount: voucher.count };
    const [TotalTime, LeftNum] =
      voucher.purpose === MATCH_VIDEO ? [perDay, matchVideosLeft(account)] : [1, 1];
    return { ResultID: 0, TotalTime, LeftNum, RewardInfoList: [reward] };
  });

  hall.answer(CReqGetADRewardMsgPara, ({ Token }, { uin }) =>
    accounts.change([uin], (account) => {
      const voucher = useVoucher(account, forVideos, Token.tvalue);
      const isPaid =
        voucher && (voucher.purpose !== MATCH_VIDEO || useToday(account, MATCH_VIDEO, perDay, now()));
      if (!isPaid) return { ResultID: NOT_AVAILABLE };
      catalogue.give(account, voucher.id, voucher.count);
      const reward = { ItemID: voucher.id, ItemType: COINS, ItemCount: voucher.count };
      return { ResultID: 0, RewardInfoList: [reward] };
    }),
  );

  // The lucky wheel

  const { wheel } = settings;
  const field = (num: number) => ({ Type: COINS, ID: Goods.coins, Num: num });
  const spins = (account: Readonly<Account> | undefined) => {
    const used = account ? countToday(account, 'wheel', now()) : 0;
    return { TotalTime: wheel.spinsPerDay, UsedTime: used, AvailableTime: wheel.spinsPerDay - used };
  };

  hall.answer(CReqQueryLotteryInfoMsgPara, (_ask, { uin }) => ({
    ResultID: 0,
    ...spins(accounts.get(uin)),
    ItemInfo: wheel.coins.map(field),
    ColdTime: wheel.wait,
  }));

  hall.answer(CReqLotteryMsgPara, (_ask, { uin }) =>
    accounts.change([uin], (account) => {
      const isRested = now() - (account.last.wheel ?? 0) >= wheel.wait;
      if (!isRested || !useToday(account, 'wheel', wheel.spinsPerDay, now())) {
        return { ResultID: NOT_AVAILABLE, ...spins(account), ColdTime: wheel.wait };
      }
      account.last.wheel = now();
      const amount = wheel.coins[Math.floor(servers.random() * wheel.coins.length)] ?? 0;
      account.coins += amount;
      return { ResultID: 0, ...spins(account), ItemInfo: field(amount), ColdTime: wheel.wait };
    }),
  );

  // New players: a gift for trying the power mode, and one for each of the first days.

  const powerGift = (account: Readonly<Account> | undefined) => ({
    GiftID: POWER_GIFT,
    Status: account?.once['power gift'] ? GiftStatus.taken : GiftStatus.waits,
    Type: [PROPS],
    ID: [Goods.itemCards],
    Num: [settings.newcomer.powerGift],
  });

  hall.answer(CReqQueryNewPlayerGiftMsgPara, ({ GiftID }, { uin }) => ({
    ResultID: 0,
    GiftInfo: GiftID.tvalue.includes(POWER_GIFT) ? [powerGift(accounts.get(uin))] : [],
  }));

  hall.answer(CReqGetNewPlayerGiftMsgPara, ({ GiftID }, { uin }) => {
    const answer = accounts.change([uin], (account) => {
      if (GiftID.tvalue !== POWER_GIFT || account.once['power gift']) return { ResultID: NOT_AVAILABLE };
      account.once['power gift'] = true;
      addItem(account, Goods.itemCards, settings.newcomer.powerGift);
      return { ResultID: 0, GiftInfo: powerGift(account) };
    });
    if (answer.ResultID === 0) hall.tellItems(uin);
    return answer;
  });

  const newDays = settings.newcomer.coins.length;
  const newDay = (account: Readonly<Account>) => dayOf(now()) - dayOf(account.created);
  const newReward = (index: number) => ({
    DayIndex: index + 1,
    ItemType: COINS,
    ItemID: Goods.coins,
    ItemNum: settings.newcomer.coins[index] ?? 0,
  });
  const daysTaken = (account: Readonly<Account>) =>
    settings.newcomer.coins.reduce((bits, _, i) => (account.once[`day ${i}`] ? bits | (1 << i) : bits), 0);

  hall.answer(CReqGetNewbieActivityInfo, (_ask, { uin }) => {
    const account = accounts.get(uin);
    if (!account) return { ResultID: NOT_AVAILABLE };
    const first = dayOf(account.created);
    const isOpen = newDay(account) < newDays;
    return {
      ResultID: 0,
      BeginTime: startOfDay(first),
      EndTime: startOfDay(first + newDays),
      LoginDays: newDay(account) + 1,
      ShowType: isOpen ? EM_SHOW_TYPE.EM_SHOW_TYPE_POPUP : EM_SHOW_TYPE.EM_SHOW_TYPE_CLOSE,
      RewardDetail: daysTaken(account),
      RewardInfo: settings.newcomer.coins.map((_, index) => newReward(index)),
    };
  });

  hall.answer(CReqGetNewbieReward, (_ask, { uin }) =>
    accounts.change([uin], (account) => {
      const day = newDay(account);
      if (day >= newDays || account.once[`day ${day}`]) return { ResultID: NOT_AVAILABLE };
      account.once[`day ${day}`] = true;
      account.coins += settings.newcomer.coins[day] ?? 0;
      return { ResultID: 0, Reward: newReward(day) };
    }),
  );

  // Gems for ads

  hall.answer(CReqLookAdGetRewardMsgPara, ({ Type }, { uin }) => {
    const { perDay, gems } = settings.gemAds;
    const isClaim = Type.tvalue === TARVO_LOOKAD_REQUUEST_TYPE.EN_TARVO_GET_LOOKAD_REWARD;
    const answer = accounts.change([uin], (account) => {
      const isPaid = isClaim && useToday(account, 'gem ads', perDay, now());
      if (isPaid) addItem(account, Goods.gems, gems);
      return {
        ResultID: isClaim && !isPaid ? NOT_AVAILABLE : 0,
        MaxLookNum: perDay,
        LeftNum: perDay - countToday(account, 'gem ads', now()),
        RewardInfoList: [{ ItemID: Goods.gems, ItemType: PROPS, ItemCount: gems }],
      };
    });
    if (isClaim && answer.ResultID === 0) hall.tellItems(uin);
    return answer;
  });

  // Announcements

  const announcements = Object.values(
    tables.read<{ announcement_info: Record<string, Announcement> }>('AnnouncementCfg').announcement_info,
  );
  const announcementKey = (id: number) => `announcement ${id}`;
  /** Those of today. One whose reward was taken has said all, and who has not played yet has enough to see. */
  const announcementsFor = ({ once, experience }: Account) =>
    announcements.filter(
      ({ announcement_id, announcement_begin_time: begin, announcement_end_time: end }) =>
        experience > 0 && begin <= now() && now() < end && !once[announcementKey(announcement_id)],
    );

  hall.answer(CReqQueryAnnounceInfoPara, (_ask, { uin }) => {
    const account = accounts.get(uin);
    return {
      ResultID: 0,
      AnnounceInfo: (account ? announcementsFor(account) : []).map(({ announcement_id }) => ({
        AnnounceID: announcement_id,
        AnnounceStatus: TARVO_ANNOUNCE_STATUS.TARVO_ANNOUNCE_NOT_AWARD,
      })),
    };
  });

  hall.answer(CReqGetAnnounceRewardPara, ({ AnnounceID }, { uin }) =>
    accounts.change([uin], (account) => {
      const id = AnnounceID.tvalue;
      const found = announcementsFor(account).find(({ announcement_id }) => announcement_id === id);
      if (!found?.announcement_reward_info.length) return { ResultID: NOT_AVAILABLE, AnnounceID: id };
      account.once[announcementKey(id)] = true;
      const rewards = found.announcement_reward_info.map(({ reward_item_id, reward_item_count }) => {
        catalogue.give(account, reward_item_id, reward_item_count);
        return { ItemID: reward_item_id, ItemType: COINS, ItemCount: reward_item_count };
      });
      return { ResultID: 0, AnnounceID: id, RewardInfoList: rewards };
    }),
  );

  // Experience for telling others

  hall.answer(CReqAddItemMsgPara, ({ ConfigID }, { uin }) => {
    const { experience, perDay } = settings.sharing;
    const isKnown = Object.values<number>(RequestExpID).includes(ConfigID.tvalue);
    if (!isKnown) return { ResultID: NOT_AVAILABLE };
    return accounts.change([uin], (account) => {
      if (!useToday(account, 'shared success', perDay, now())) return { ResultID: LIMIT_OF_TODAY };
      account.experience += experience;
      const gain = { ItemID: 0, ItemType: E_TARVO_ITEM_TYPE.E_TARVO_EXP_TYPE, ItemCount: experience };
      return { ResultID: 0, ItemConfigList: [gain] };
    });
  });
}
