import { Goods } from '@/protocol/goods';
import {
  CReqGenLuckyBagData,
  CReqGetADReward,
  CReqGetLuckyBagReward,
  CReqQueryADInfo,
  CReqQueryLuckyBagInfo,
} from '@/protocol/lobby/welfare';
import type { Account } from '../accounts/Account';
import { addCoins } from '../accounts/items';
import { countToday, useToday } from '../accounts/today';
import { issueVoucher, useVoucher } from '../accounts/vouchers';
import type { Servers } from '../Servers';
import { COINS, NOT_AVAILABLE } from './answers';
import { draw } from './draw';

/** How a player earns an offer. */
const Way = { share: 1, video: 2 } as const;
/** The reward lies between two amounts. */
const RANGE = 1;

interface Row {
  id: number;
  type: number;
  /** A lucky bag is for players with at least so many coins, relief for those with less. */
  showCondition: number;
  /** On which devices games offer it; on none when it is switched off. */
  isShow: readonly boolean[];
}

interface Offer extends Row {
  isRelief: boolean;
  /** One amount, or the least and the most. */
  coins: readonly number[];
}

/** Lucky bags after a match, and relief for players who have run out of coins: earned by sharing, or by a video. */
export function serveCoinOffers(servers: Servers): void {
  const { hall, accounts, calendar, settings, tables } = servers;
  const { offersPerDay, bag, relief } = settings.welfare;

  const offers = tables.view((read) => {
    const [table] = read<Record<'clearing_the_bag' | 'diBao', { item: Row[] }>[]>('TarvoCommonCfg');
    const bags = (table?.clearing_the_bag.item ?? []).map((row) => ({ ...row, isRelief: false, coins: bag }));
    const reliefs = (table?.diBao.item ?? []).map((row) => ({ ...row, isRelief: true, coins: relief }));
    return new Map<number, Offer>(
      [...bags, ...reliefs].flatMap((offer) => (offer.isShow.includes(true) ? [[offer.id, offer]] : [])),
    );
  });

  const nameOf = ({ id }: Offer) => `coin offer ${id}`;
  const item = (Num: number) => ({ Type: COINS, ID: Goods.coins, Num });

  /** How often a player can still have an offer today. */
  function left(offer: Offer, account: Readonly<Account>): number {
    // What he has staked in a running match is not lost yet.
    const isPoor = account.coins + account.held < offer.showCondition;
    return isPoor === offer.isRelief ? offersPerDay - countToday(account, nameOf(offer), calendar.today) : 0;
  }

  function find(id: number, way: number): Offer | undefined {
    const offer = offers().get(id);
    return offer?.type === way ? offer : undefined;
  }

  function describe(id: number, way: number, uin: number) {
    const offer = find(id, way);
    const account = accounts.get(uin);
    if (!offer || !account) return { ResultID: NOT_AVAILABLE };
    return {
      ResultID: 0,
      RewardType: offer.coins.length > 1 ? RANGE : 0,
      RewardItem: offer.coins.map(item),
      RemainNum: left(offer, account),
      TotalNum: offersPerDay,
    };
  }

  /** Pays an offer, as long as the player can have it and has `earned` it. */
  function pay(id: number, way: number, uin: number, earned: (account: Account, offer: Offer) => boolean) {
    const offer = find(id, way);
    if (!offer) return { ResultID: NOT_AVAILABLE };
    const coins = accounts.change([uin], (account) => {
      const isDue = left(offer, account) > 0 && earned(account, offer);
      if (!isDue || !useToday(account, nameOf(offer), offersPerDay, calendar.today)) return 0;
      const amount = draw(servers.random, offer.coins);
      addCoins(account, amount);
      return amount;
    });
    if (coins === 0) return { ResultID: NOT_AVAILABLE };
    hall.tellCoins(uin);
    return { ResultID: 0, RewardItem: [item(coins)] };
  }

  hall.answer(CReqQueryLuckyBagInfo, ({ ConfigID }, { uin }) => describe(ConfigID.tvalue, Way.share, uin));

  // The token goes into the shared link, which brings it back. Only the last one is worth something.
  hall.answer(CReqGenLuckyBagData, ({ ConfigID }, { uin }) => {
    const offer = find(ConfigID.tvalue, Way.share);
    if (!offer) return { ResultID: NOT_AVAILABLE };
    return accounts.change([uin], (account) => {
      if (left(offer, account) <= 0) return { ResultID: NOT_AVAILABLE };
      const purpose = nameOf(offer);
      account.vouchers = account.vouchers.filter((voucher) => voucher.purpose !== purpose);
      return { ResultID: 0, Token: issueVoucher(account, { purpose, id: Goods.coins, count: 1 }) };
    });
  });

  hall.answer(CReqGetLuckyBagReward, ({ ConfigID, Token }, { uin }) =>
    pay(
      ConfigID.tvalue,
      Way.share,
      uin,
      (account, offer) => useVoucher(account, [nameOf(offer)], Token.tvalue) !== undefined,
    ),
  );

  hall.answer(CReqQueryADInfo, ({ ConfigID }, { uin }) => describe(ConfigID.tvalue, Way.video, uin));

  hall.answer(CReqGetADReward, ({ ConfigID }, { uin }) => pay(ConfigID.tvalue, Way.video, uin, () => true));
}
