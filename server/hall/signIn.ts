import { Goods } from '@/protocol/goods';
import { CReqQuerySignInfoPara, CReqSignInPara, SIGN_IN_OTHER_DAY } from '@/protocol/lobby/activityCenter';
import type { Account } from '../accounts/Account';
import { addCoins } from '../accounts/items';
import { issueVoucher, SIGN_IN } from '../accounts/vouchers';
import type { Session } from '../gateway/Session';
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

  /** When a link has last asked what is due: pages of a former release do not say which day they show. */
  const asked = new WeakMap<Session, number>();

  hall.answer(CReqQuerySignInfoPara, ({ ShownDay }, session) => {
    asked.set(session, calendar.today);
    const account = accounts.copyOf(session.uin);
    const day = signDay(account, ShownDay.tvalue);
    return {
      ResultID: 0,
      ConsecLoginDays: day + 1,
      SignInDetail: account.signed,
      SignInfo: settings.signIn.map((_, index) => signInfo(index)),
      ShownDay: account.signStart + day,
    };
  });

  hall.answer(CReqSignInPara, ({ ShownDay }, session) =>
    accounts.change([session.uin], (account) => {
      const day = signDay(account, ShownDay.tvalue || (asked.get(session) ?? calendar.today - 1));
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
