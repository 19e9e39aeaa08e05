import type { Account } from '../accounts/Account';
import { addCoins } from '../accounts/items';
import { visitorOf } from '../http/login';
import { pathOf } from '../http/services';
import { paths } from '../http/urlConfig';
import type { Servers } from '../Servers';
import { DONE, FAILED } from './answers';

/** Sums of two dice to bet on, and how often the stake a hit pays. */
const ranges = [
  { laid_id: 1, laid_start_number: 2, laid_end_number: 6, price_rate: 2.1 },
  { laid_id: 2, laid_start_number: 7, laid_end_number: 7, price_rate: 5.2 },
  { laid_id: 3, laid_start_number: 8, laid_end_number: 12, price_rate: 2.1 },
];

/** Stakes, and after how many rolls each can be chosen. */
const pools = [
  { laid_pool_id: 1, laid_pool_money: 500, laid_pool_count: 0 },
  { laid_pool_id: 2, laid_pool_money: 1000, laid_pool_count: 5 },
  { laid_pool_id: 3, laid_pool_money: 2000, laid_pool_count: 15 },
  { laid_pool_id: 4, laid_pool_money: 5000, laid_pool_count: 30 },
  { laid_pool_id: 5, laid_pool_money: 10_000, laid_pool_count: 60 },
];

/** Two of these faces bring free rolls. */
const LUCKY_FACES = [1, 6];
const FREE_ROLLS = 2;

/** Bets on the sum of two dice. */
export function serveLuckyDice(servers: Servers): void {
  const { web, accounts, hall, random, settings } = servers;
  const base = paths.LuckSevenResConfigUrl;
  const isOpen = (pool: (typeof pools)[number], account: Readonly<Account>) =>
    account.luckyDice.rolls >= pool.laid_pool_count;

  web.serve('GET', pathOf(paths.LuckSevenConfigUrl), ({ query }) => {
    const account = visitorOf(servers, query);
    if (!account) return FAILED;
    const { rolls, free, guide } = account.luckyDice;
    const next = pools.find((pool) => !isOpen(pool, account));
    return {
      ...DONE,
      free_laid_info: Object.entries(free).map(([id, count]) => ({
        free_laid_pool_id: Number(id),
        free_count: count,
      })),
      laid_info: ranges,
      pool_info: pools.map((pool) => ({ ...pool, is_unlock: isOpen(pool, account) })),
      unlock_laid_pool_award: 0,
      unlock_laid_pool_id: next?.laid_pool_id ?? 0,
      unlock_laid_pool_money: next?.laid_pool_money ?? 0,
      total_laid_count: rolls,
      guide_id: guide,
    };
  });

  web.serve('POST', `${base}Roll`, ({ query, object }) => {
    const visitor = visitorOf(servers, query);
    if (!visitor) return FAILED;
    const asked = object.laid_info as { laid_id?: unknown } | null | undefined;
    const range = ranges.find(({ laid_id }) => laid_id === asked?.laid_id);
    const pool = pools.find(({ laid_pool_id }) => laid_pool_id === object.laid_pool_id);
    if (!range || !pool) return FAILED;
    const answer = accounts.change([visitor.uin], (account) => {
      const { luckyDice } = account;
      const id = pool.laid_pool_id;
      const free = luckyDice.free[id] ?? 0;
      const isFree = object.is_free_laid === true;
      if (!isOpen(pool, account) || (isFree ? free < 1 : account.coins < pool.laid_pool_money)) return FAILED;
      if (isFree) luckyDice.free[id] = free - 1;
      else addCoins(account, -pool.laid_pool_money);

      const dice = luckyDice.next ?? [1 + Math.floor(random() * 6), 1 + Math.floor(random() * 6)];
      luckyDice.next = null;
      const [one = 1, two = 1] = dice;
      const isHit = one + two >= range.laid_start_number && one + two <= range.laid_end_number;
      const award = isHit ? Math.floor(pool.laid_pool_money * range.price_rate) : 0;
      addCoins(account, award);
      luckyDice.rolls++;
      const opened = pools.find(({ laid_pool_count }) => laid_pool_count === luckyDice.rolls);
      const isGift = one === two && LUCKY_FACES.includes(one);
      if (isGift) luckyDice.free[id] = (luckyDice.free[id] ?? 0) + FREE_ROLLS;
      return {
        ...DONE,
        point_number_one: one,
        point_number_two: two,
        laid_info: range,
        laid_pool_id: id,
        is_succ_roll: isHit,
        is_trigger_unlock: opened !== undefined,
        unlock_laid_pool_info: opened ? [{ unlock_laid_pool_id: opened.laid_pool_id }] : [],
        is_trigger_free_award: isGift,
        free_award_pool_id: isGift ? id : 0,
        free_award_count: isGift ? FREE_ROLLS : 0,
        total_laid_count: luckyDice.rolls,
        roll_award: award,
        laid_money: pool.laid_pool_money,
      };
    });
    if (answer !== FAILED) hall.tellCoins(visitor.uin);
    return answer;
  });

  web.serve('POST', `${base}Guide`, ({ query, object }) => {
    const visitor = visitorOf(servers, query);
    const guide = Number(object.guide_id);
    if (!visitor || !Number.isInteger(guide)) return FAILED;
    accounts.change([visitor.uin], (account) => {
      account.luckyDice.guide = guide;
    });
    return { ...DONE, guide_id: guide };
  });

  // Testers choose the next dice, and begin anew.

  web.serve('POST', `${base}DebugSetRoll`, ({ query, object }) => {
    const visitor = visitorOf(servers, query);
    const dice = [Number(object.point_number_one), Number(object.point_number_two)];
    const areDice = dice.every((face) => Number.isInteger(face) && face >= 1 && face <= 6);
    if (!settings.testSwitches || !visitor || !areDice) return FAILED;
    accounts.change([visitor.uin], (account) => {
      account.luckyDice.next = dice;
    });
    return DONE;
  });

  web.serve('POST', `${base}DebugClear`, ({ query }) => {
    const visitor = visitorOf(servers, query);
    if (!settings.testSwitches || !visitor) return FAILED;
    accounts.change([visitor.uin], (account) => {
      account.luckyDice = { rolls: 0, free: {}, guide: 0, next: null };
    });
    return DONE;
  });
}
