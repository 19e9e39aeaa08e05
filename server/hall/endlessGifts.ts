import { Goods } from '@/protocol/goods';
import {
  FetchEndlessGiftReq,
  GetRewardEndlessGiftReq,
  type GiftRewardInfo,
} from '@/protocol/lobby/endlessGifts';
import type { ContentsOf } from '@/records';
import type { Account } from '../accounts/Account';
import type { Servers } from '../Servers';
import { secondsOf } from '../times';
import { NOT_AVAILABLE } from './answers';
import { type Amount, type Catalogue, PAYING } from './goods';

const CHAIN_OF_SIX = 1;
/** What each step adds to the level. */
const EXPERIENCE = 10;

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

/** The levels, by the steps that fill them, and what their ends pay. */
const levels = [
  { from: 0, to: 2, goods: [{ id: Goods.itemCards, num: 5 }] },
  { from: 2, to: steps.length, goods: [{ id: Goods.gems, num: 100 }] },
];

/** The chain's present week, for a player who may have begun in an earlier one. */
function thisChain(account: Account, week: number): void {
  if (account.giftStart !== week) Object.assign(account, { giftStart: week, giftSteps: 0 });
}

/** The player has the next gift; the end of a level pays. */
function goOn(account: Account, catalogue: Catalogue): void {
  account.giftSteps++;
  const completed = levels.find(({ to }) => to === account.giftSteps);
  for (const { id, num } of completed?.goods ?? []) catalogue.give(account, id, num);
}

/** A purchase with real money that the chain waits for takes its step; also when the week has ended while he paid. */
export function takePaidStep(
  account: Account,
  { catalogue, calendar, clock }: Servers,
  product: string,
): void {
  const { week } = calendar;
  const isWanted = () => steps[account.giftSteps]?.product === product;
  const isLate = secondsOf(clock) - calendar.startOfWeek(week) < PAYING && account.giftStart === week - 1;
  if (isLate && isWanted()) {
    goOn(account, catalogue);
    // Nobody can take it any more by himself.
    const next = steps[account.giftSteps];
    for (const { id, num } of next?.goods ?? []) catalogue.give(account, id, num);
    account.giftSteps = steps.length;
    return;
  }
  thisChain(account, week);
  if (isWanted()) goOn(account, catalogue);
}

const reward = ({ id, num }: Amount) => ({ RewardId: id, RewardNum: num });

/** A chain of gifts that are taken one after the other. */
export function serveEndlessGifts(servers: Servers): void {
  const { hall, accounts, catalogue, clock, calendar } = servers;
  const gift = (step: Step, index: number): ContentsOf<InstanceType<typeof GiftRewardInfo>> => ({
    RewardId: index + 1,
    RewardIndex: index,
    IsPayType: step.product ? 1 : 0,
    PayPrice: step.price ?? 0,
    PayProductId: step.product ?? '',
    ExtraExp: EXPERIENCE,
    GiftRewardList: step.goods.map(reward),
  });
  /** The last level stays full. */
  const extra = ({ giftSteps }: Readonly<Account>) => {
    const index = levels.findIndex(({ to }) => giftSteps < to);
    const { from, to, goods } = levels.at(index) as (typeof levels)[number];
    return {
      CurLevel: index < 0 ? levels.length : index + 1,
      CurLevelExp: (giftSteps - from) * EXPERIENCE,
      CurLevelTotalExp: (to - from) * EXPERIENCE,
      CurLevelRewardList: goods.map(reward),
    };
  };

  hall.answer(FetchEndlessGiftReq, (_ask, { uin }) => {
    const { week } = calendar;
    const account = accounts.copyOf(uin);
    thisChain(account, week);
    return {
      ResultId: 0,
      IsOpen: 1,
      RemainingTime: calendar.startOfWeek(week + 1) - secondsOf(clock),
      CurGiftType: CHAIN_OF_SIX,
      CurExtraExpInfo: extra(account),
      CurGetGiftList: steps.map(gift).slice(account.giftSteps),
    };
  });

  hall.answer(GetRewardEndlessGiftReq, ({ RewardId }, { uin }) => {
    const answer = accounts.change([uin], (account) => {
      thisChain(account, calendar.week);
      const step = steps[account.giftSteps];
      const isNext = RewardId.tvalue === account.giftSteps + 1;
      if (!step || step.product || !isNext) return { ResultId: NOT_AVAILABLE, RewardId: RewardId.tvalue };
      goOn(account, catalogue);
      for (const { id, num } of step.goods) catalogue.give(account, id, num);
      return {
        ResultId: 0,
        RewardId: RewardId.tvalue,
        ReceiveRewardList: step.goods.map(reward),
        CurExtraExpInfo: extra(account),
      };
    });
    if (answer.ResultId === 0) hall.tellAll(uin);
    return answer;
  });
}
