import {
  CReqFetchGlobalRankDataMsgPara,
  CReqFetchRankDataMsgPara,
  CReqFetchTerminalRankDataMsgPara,
  TARVO_RANK_MAX_FETCH_PLAYER_NUM,
  TARVO_RANK_MAX_RSP_PLAYER_NUM,
} from '@/protocol/lobby/ranking';
import { type Account, nameOf, portraitOf } from '../accounts/Account';
import { thisWeek } from '../accounts/statistics';
import type { Servers } from '../Servers';
import { secondsOf } from '../times';
import { presentsOf } from './presents';

/** Places of everybody that are kept, and for how many seconds. */
const PLACES = 500;
const KEPT = 60;

interface Place {
  uin: number;
  wins: number;
}

/** Who has won most matches this week, among friends and among all. */
export function serveRanking(servers: Servers): void {
  const { hall, accounts, clock } = servers;
  const winsOf = (account: Readonly<Account>) => thisWeek(account, secondsOf(clock)).weekWins;
  const inOrder = (a: Place, b: Place) => b.wins - a.wins || a.uin - b.uin;

  const friendsPage = (uin: number, others: readonly number[], start: number, count: number) => {
    const account = accounts.get(uin);
    if (!account) return { Result: -1 };
    const players = [...new Set([uin, ...others])].flatMap((other) => accounts.get(other) ?? []);
    const places = players.map((player) => ({ uin: player.uin, wins: winsOf(player), player })).sort(inOrder);
    const first = Math.max(0, start);
    const rows = places.slice(first, first + Math.min(Math.max(0, count), TARVO_RANK_MAX_RSP_PLAYER_NUM));
    const presents = presentsOf(servers, account);
    return {
      Result: 0,
      MyRank: places.findIndex((place) => place.uin === uin),
      MyWeekWin: winsOf(account),
      StartIndex: first,
      Uin: rows.map((row) => row.uin),
      AccountType: rows.map(({ player }) => player.accountType),
      OpenID: rows.map(({ player }) => player.openId),
      NickName: rows.map(({ player }) => nameOf(player)),
      Profile: rows.map(({ player }) => portraitOf(player)),
      WeekWin: rows.map(({ wins }) => wins),
      LeftPresentNum: presents.leftToSend,
      LeftGetMailNum: presents.leftToTake,
      PresentBean: presents.sentTo.slice(0, TARVO_RANK_MAX_RSP_PLAYER_NUM),
    };
  };

  hall.answer(CReqFetchRankDataMsgPara, (ask, { uin, accountType }) => {
    const openIds = ask.RankPlayerOpenID.tvalue.slice(0, TARVO_RANK_MAX_FETCH_PLAYER_NUM);
    const others = openIds.flatMap((openId) => accounts.find(accountType, openId)?.uin ?? []);
    return friendsPage(uin, others, ask.StartIndex.tvalue, ask.RspPlayerNum.tvalue);
  });

  hall.answer(CReqFetchTerminalRankDataMsgPara, (ask, { uin }) => {
    const account = accounts.get(uin);
    const others = [...(account?.friends ?? []), ...(account?.platformFriends ?? [])];
    return friendsPage(uin, others, ask.StartIndex.tvalue, ask.RspPlayerNum.tvalue);
  });

  let kept: Place[] = [];
  let keptAt = Number.NEGATIVE_INFINITY;
  /** Looking at all players takes a while, so the places stand for a minute. */
  const placesOfAll = () => {
    if (secondsOf(clock) - keptAt < KEPT) return kept;
    keptAt = secondsOf(clock);
    const all = accounts.all().flatMap((uin) => accounts.get(uin) ?? []);
    kept = all
      .map((account) => ({ uin: account.uin, wins: winsOf(account) }))
      .filter(({ wins }) => wins > 0)
      .sort(inOrder)
      .slice(0, PLACES);
    return kept;
  };

  hall.answer(CReqFetchGlobalRankDataMsgPara, (ask, { uin }) => {
    const places = placesOfAll();
    const first = Math.max(1, ask.StartIndex.tvalue);
    const count = Math.min(Math.max(0, ask.RspPlayerNum.tvalue), TARVO_RANK_MAX_RSP_PLAYER_NUM);
    const rows = places.slice(first - 1, first - 1 + count).flatMap((place) => {
      const player = accounts.get(place.uin);
      return player ? [{ ...place, player }] : [];
    });
    const account = accounts.get(uin);
    return {
      Result: 0,
      MyRank: places.findIndex((place) => place.uin === uin) + 1,
      MyValue: account ? winsOf(account) : 0,
      StartIndex: first,
      Uin: rows.map((row) => row.uin),
      NickName: rows.map(({ player }) => nameOf(player)),
      Profile: rows.map(({ player }) => portraitOf(player)),
      Value: rows.map(({ wins }) => wins),
    };
  });
}
