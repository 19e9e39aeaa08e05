/*
 * Hands a player a chest, shows it and lets him open it for goods. The account holds just the
 * chest's id and start time; when it can be opened and when it lapses are worked out from the
 * clock at each request, so no timer runs. Handing out has to come first, and opening then
 * succeeds from start + opensAfter until just before start + expiresAfter.
 */
import { Goods } from '@/protocol/goods';
import {
  CReqDispatchTreasureMsgPara,
  CReqFetchTreasureMsgPara,
  CReqOpenTreasureMsgPara,
  type TTreasureInfo,
} from '@/protocol/lobby/treasureChest';
import type { ContentsOf } from '@/records';
import type { Account } from '../accounts/Account';
import type { Servers } from '../Servers';
import { secondsOf } from '../times';
import { COINS, NOT_AVAILABLE, PROPS } from './answers';

/** A chest for players who stay. Nobody has more than one. */
export function serveChests({ hall, accounts, catalogue, clock, settings }: Servers): void {
  const { coins, gems, itemCards, opensAfter, expiresAfter } = settings.chest;
  const rewards = [
    { ItemID: Goods.coins, ItemType: COINS, ItemCount: coins },
    { ItemID: Goods.gems, ItemType: PROPS, ItemCount: gems },
    { ItemID: Goods.itemCards, ItemType: PROPS, ItemCount: itemCards },
  ];
  const now = () => secondsOf(clock);
  // A lapsed chest counts as none even while it still stands in the account: with start 1000 and
  // expiresAfter 600 it is valid at 1599 and gone at 1600.
  const validChest = ({ chest }: Readonly<Account>) =>
    chest && now() < chest.start + expiresAfter ? chest : undefined;
  const infoOf = ({
    id,
    start,
  }: {
    id: number;
    start: number;
  }): ContentsOf<InstanceType<typeof TTreasureInfo>> => ({
    TreasureID: id,
    StartTime: start,
    OpenTime: start + opensAfter,
    ExpireTime: start + expiresAfter,
    RewardInfoList: rewards,
  });

  hall.answer(CReqDispatchTreasureMsgPara, (_ask, { uin }) =>
    accounts.change([uin], (account) => {
      // The mark in `once` outlasts the chest, so whoever has opened his or let it lapse gets no
      // second one.
      if (validChest(account) || account.once.chest) return { ResultID: NOT_AVAILABLE, ServerTime: now() };
      account.once.chest = true;
      account.chest = { id: uin * 1000 + 1, start: now() };
      return { ResultID: 0, TreasureInfo: infoOf(account.chest), ServerTime: now() };
    }),
  );

  hall.answer(CReqFetchTreasureMsgPara, (_ask, { uin }) => {
    const account = accounts.get(uin);
    const chest = account && validChest(account);
    return {
      ResultID: 0,
      TreasureInfos: chest ? [infoOf(chest)] : [],
      TreasureTotalNum: chest ? 1 : 0,
      ServerTime: now(),
    };
  });

  hall.answer(CReqOpenTreasureMsgPara, ({ TreasureID }, { uin }) => {
    const answer = accounts.change([uin], (account) => {
      const chest = validChest(account);
      // Without a valid chest the left side compares undefined with the asked id and refuses, so
      // chest.start is read only when there is a chest.
      if (chest?.id !== TreasureID.tvalue || now() < chest.start + opensAfter) {
        return { ResultID: NOT_AVAILABLE, ServerTime: now() };
      }
      // Cleared in the same change that gives the goods, so a repeated request finds no chest and
      // is not paid again.
      account.chest = null;
      for (const { ItemID, ItemCount } of rewards) catalogue.give(account, ItemID, ItemCount);
      return { ResultID: 0, RewardInfoList: rewards, ServerTime: now() };
    });
    if (answer.ResultID === 0) hall.tellAll(uin);
    return answer;
  });
}
