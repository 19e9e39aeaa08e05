import { Goods } from '@/protocol/goods';
import { CReqQuerySignInfoPara, CReqSignInPara, SIGN_IN_OTHER_DAY } from '@/protocol/lobby/activityCenter';
import type { Account } from '../accounts/Account';
import { addCoins } from '../accounts/items';
import { issueVoucher, SIGN_IN } from '../accounts/vouchers';
import type { Servers } from '../Servers';
import { COINS, NOT_AVAILABLE } from './answers';

/** Daily sign-in: one reward for each day of a week; who misses a day begins anew. */
export function serveSignIn(servers: Servers): void {
  const { hall, accounts, calendar, settings } = servers;

  const signDays = settings.signIn.length;
  const signInfo = (index: number) => ({
    DayIndex: index + 1,
    ItemType: [COINS],
    ItemID: [Goods.coins],
    ItemNum: [settings.signIn[index] ?? 0],
  });
  /** The day of the cycle that is due, from 0; one that is over, or was interrupted, begins anew. */
  const signDay = (account: Account, shownDay: number): number => {
    const { signStart, signed } = account;
    const shown = shownDay - signStart;
    const isUnsigned = shown >= signDays || (shown >= 0 && (signed & (1 << shown)) === 0);
    const today = isUnsigned && calendar.isLate(shownDay) ? shownDay : calendar.today;
    const day = today - signStart;
    const isWhole = day < signDays && (signed & ((1 << day) - 1)) === (1 << day) - 1;
    if (!isWhole) Object.assign(account, { signStart: today, signed: 0 });
    return today - account.signStart;
  };

  hall.answer(CReqQuerySignInfoPara, ({ ShownDay }, { uin }) => {
    const account = accounts.copyOf(uin);
    const day = signDay(account, ShownDay.tvalue);
    return {
      ResultID: 0,
      ConsecLoginDays: day + 1,
      SignInDetail: account.signed,
      SignInfo: settings.signIn.map((_, index) => signInfo(index)),
      ShownDay: account.signStart + day,
    };
  });

  hall.answer(CReqSignInPara, ({ ShownDay }, { uin }) =>
    accounts.change([uin], (account) => {
      // Pages of a former release name no day: just after midnight they still show that of the login.
      const day = signDay(account, ShownDay.tvalue || calendar.dayOf(account.seen));
      if ((account.signed & (1 << day)) !== 0) return { ResultID: NOT_AVAILABLE };
      const isOther = ShownDay.tvalue > 0 && ShownDay.tvalue !== account.signStart + day;
      if (isOther) return { ResultID: SIGN_IN_OTHER_DAY };
      account.signed |= 1 << day;
      const amount = settings.signIn[day] ?? 0;
      addCoins(account, amount);
      return {
        ResultID: 0,
        SignInfo: signInfo(day),
        Token: issueVoucher(account, { purpose: SIGN_IN, id: Goods.coins, count: amount }),
      };
    }),
  );
}
