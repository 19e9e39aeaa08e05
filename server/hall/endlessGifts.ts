import type { ContentsOf } from '@/mirvo/xerl';
import {
  FetchEndlessGiftReq,
  GetRewardEndlessGiftReq,
  type GiftRewardInfo,
} from '@/protocol/lobby/endlessGifts';
import type { Account } from '../accounts/Account';
import { Goods } from '../accounts/items';
import type { Servers } from '../Servers';
import { secondsOf, startOfDay, weekOf } from '../times';
import type { Amount } from './goods';

const NOT_AVAILABLE = -1;
const CHAIN_OF_SIX = 1;
const EXPERIENCE_OF_CHAIN = 60;

interface Step {
  goods: Amount[];
  /** The product that must be bought for it. */
  product?: string;
  /** Hundredths of a US dollar. */
  price?: number;
}

/** Free and paid gifts by turns. The chain begins anew every week. */
const steps: Step[] = [
  { goods: [{ id: Goods.coins, num: 300 }] },
  { goods: [{ id: Goods.gems, num: 400 }], product: 'gems_01', price: 99 },
  { goods: [{ id: Goods.coins, num: 800 }] },
  { goods: [{ id: Goods.itemCards, num: 30 }], product: 'itemcard_02', price: 99 },
  { goods: [{ id: Goods.coins, num: 1500 }] },
  { goods: [{ id: Goods.gems, num: 1300 }], product: 'gems_02', price: 299 },
];

/** The chain's present week, for a player who may have begun in an earlier one. */
function thisChain(account: Account, seconds: number): void {
  const week = weekOf(seconds);
  if (account.giftStart !== week) Object.assign(account, { giftStart: week, giftSteps: 0 });
}

/** A purchase with real money that the chain waits for takes its step. */
export function takePaidStep(account: Account, product: string, seconds: number): void {
  thisChain(account, seconds);
  if (steps[account.giftSteps]?.product === product) account.giftSteps++;
}

/** A chain of gifts that are taken one after the other. */
export function serveEndlessGifts(servers: Servers): void {
  const { hall, accounts, catalogue, clock } = servers;
  const gift = (step: Step, index: number): ContentsOf<InstanceType<typeof GiftRewardInfo>> => ({
    RewardId: index + 1,
    RewardIndex: index,
    IsPayType: step.product ? 1 : 0,
    PayPrice: step.price ?? 0,
    PayProductId: step.product ?? '',
    ExtraExp: EXPERIENCE_OF_CHAIN / steps.length,
    GiftRewardList: step.goods.map(({ id, num }) => ({ RewardId: id, RewardNum: num })),
  });
  const extra = (account: Readonly<Account>) => ({
    CurLevel: 1,
    CurLevelExp: (account.giftSteps * EXPERIENCE_OF_CHAIN) / steps.length,
    CurLevelTotalExp: EXPERIENCE_OF_CHAIN,
  });

  hall.answer(FetchEndlessGiftReq, (_ask, { uin }) => {
    const now = secondsOf(clock);
    return accounts.change([uin], (account) => {
      thisChain(account, now);
      return {
        ResultId: 0,
        IsOpen: 1,
        RemainingTime: startOfDay((weekOf(now) + 1) * 7 - 3) - now,
        CurGiftType: CHAIN_OF_SIX,
        CurExtraExpInfo: extra(account),
        CurGetGiftList: steps.map(gift).slice(account.giftSteps),
      };
    });
  });

  hall.answer(GetRewardEndlessGiftReq, ({ RewardId }, { uin }) => {
    const answer = accounts.change([uin], (account) => {
      thisChain(account, secondsOf(clock));
      const step = steps[account.giftSteps];
      const isNext = RewardId.tvalue === account.giftSteps + 1;
      if (!step || step.product || !isNext) return { ResultId: NOT_AVAILABLE, RewardId: RewardId.tvalue };
      account.giftSteps++;
      for (const { id, num } of step.goods) catalogue.give(account, id, num);
      return {
        ResultId: 0,
        RewardId: RewardId.tvalue,
        ReceiveRewardList: step.goods.map(({ id, num }) => ({ RewardId: id, RewardNum: num })),
        CurExtraExpInfo: extra(account),
      };
    });
    if (answer.ResultId === 0) hall.tellAll(uin);
    return answer;
  });
}
