import { Goods } from '@/protocol/goods';
import {
  CReqGetNewbieActivityInfo,
  CReqGetNewbieReward,
  CReqGetNewPlayerGiftMsgPara,
  CReqQueryNewPlayerGiftMsgPara,
  EM_SHOW_TYPE,
  POWER_GIFT_ID,
} from '@/protocol/lobby/activityCenter';
import type { Account } from '../accounts/Account';
import { addCoins } from '../accounts/items';
import type { Servers } from '../Servers';
import { COINS, NOT_AVAILABLE } from './answers';

/** The states of the gift for the power mode. */
const GiftStatus = { waits: 2, taken: 3 } as const;

/** What new players get: a gift for trying the power mode, and one for each of the first days. */
export function serveNewPlayers(servers: Servers): void {
  const { hall, accounts, calendar, settings } = servers;

  const powerGift = (account: Readonly<Account> | undefined) => ({
    GiftID: POWER_GIFT_ID,
    Status: account?.once['power gift'] ? GiftStatus.taken : GiftStatus.waits,
    Type: [COINS],
    ID: [Goods.coins],
    Num: [settings.newcomer.powerGift],
  });

  hall.answer(CReqQueryNewPlayerGiftMsgPara, ({ GiftID }, { uin }) => ({
    ResultID: 0,
    GiftInfo: GiftID.tvalue.includes(POWER_GIFT_ID) ? [powerGift(accounts.get(uin))] : [],
  }));

  hall.answer(CReqGetNewPlayerGiftMsgPara, ({ GiftID }, { uin }) =>
    accounts.change([uin], (account) => {
      if (GiftID.tvalue !== POWER_GIFT_ID || account.once['power gift']) return { ResultID: NOT_AVAILABLE };
      account.once['power gift'] = true;
      addCoins(account, settings.newcomer.powerGift);
      return { ResultID: 0, GiftInfo: powerGift(account) };
    }),
  );

  const newDays = settings.newcomer.coins.length;
  const newDay = ({ created, once }: Readonly<Account>, shownDay: number) => {
    const day = calendar.today - calendar.dayOf(created);
    return day > 0 && !once[`day ${day - 1}`] && calendar.isLate(shownDay) ? day - 1 : day;
  };
  const newReward = (index: number) => ({
    DayIndex: index + 1,
    ItemType: COINS,
    ItemID: Goods.coins,
    ItemNum: settings.newcomer.coins[index] ?? 0,
  });
  const daysTaken = (account: Readonly<Account>) =>
    settings.newcomer.coins.reduce((bits, _, i) => (account.once[`day ${i}`] ? bits | (1 << i) : bits), 0);

  hall.answer(CReqGetNewbieActivityInfo, ({ ShownDay }, { uin }) => {
    const account = accounts.get(uin);
    if (!account) return { ResultID: NOT_AVAILABLE };
    const first = calendar.dayOf(account.created);
    const day = newDay(account, ShownDay.tvalue);
    const isTaken = account.once[`day ${day}`] === true;
    // With the last gift all is over.
    const isOpen = day < newDays - 1 || (day === newDays - 1 && !isTaken);
    const { EM_SHOW_TYPE_ICON, EM_SHOW_TYPE_POPUP, EM_SHOW_TYPE_CLOSE } = EM_SHOW_TYPE;
    return {
      ResultID: 0,
      BeginTime: calendar.startOfDay(first),
      // Shown as a date: the last moment is still one of the last day.
      EndTime: calendar.startOfDay(first + newDays) - 1,
      LoginDays: day + 1,
      ShowType: isOpen ? (isTaken ? EM_SHOW_TYPE_ICON : EM_SHOW_TYPE_POPUP) : EM_SHOW_TYPE_CLOSE,
      RewardDetail: daysTaken(account),
      RewardInfo: settings.newcomer.coins.map((_, index) => newReward(index)),
      ShownDay: first + day,
    };
  });

  hall.answer(CReqGetNewbieReward, ({ ShownDay }, { uin }) =>
    accounts.change([uin], (account) => {
      // Pages of a former release name none: see the daily sign-in.
      const day = newDay(account, ShownDay.tvalue || calendar.dayOf(account.seen));
      if (day >= newDays || account.once[`day ${day}`]) return { ResultID: NOT_AVAILABLE };
      account.once[`day ${day}`] = true;
      addCoins(account, settings.newcomer.coins[day] ?? 0);
      return { ResultID: 0, Reward: newReward(day) };
    }),
  );
}
