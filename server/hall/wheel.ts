import { Goods } from '@/protocol/goods';
import { CReqLotteryMsgPara, CReqQueryLotteryInfoMsgPara } from '@/protocol/lobby/activityCenter';
import type { Account } from '../accounts/Account';
import { addCoins } from '../accounts/items';
import { countToday, hasRested, useToday } from '../accounts/today';
import type { Servers } from '../Servers';
import { secondsOf } from '../times';
import { COINS, NOT_AVAILABLE } from './answers';

/** The lucky wheel. */
export function serveWheel(servers: Servers): void {
  const { hall, accounts, clock, calendar } = servers;
  const now = () => secondsOf(clock);

  const { wheel } = servers.settings;
  const field = (num: number) => ({ Type: COINS, ID: Goods.coins, Num: num });
  const spins = (account: Readonly<Account> | undefined) => {
    const used = account ? countToday(account, 'wheel', calendar.today) : 0;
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
      const isDue = hasRested(account, 'wheel', wheel.wait, now());
      if (!isDue || !useToday(account, 'wheel', wheel.spinsPerDay, calendar.today)) {
        return { ResultID: NOT_AVAILABLE, ...spins(account), ColdTime: wheel.wait };
      }
      account.last.wheel = now();
      const amount = wheel.coins[Math.floor(servers.random() * wheel.coins.length)] ?? 0;
      addCoins(account, amount);
      return { ResultID: 0, ...spins(account), ItemInfo: field(amount), ColdTime: wheel.wait };
    }),
  );
}
