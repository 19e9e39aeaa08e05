import {
  CReqFetchGlobalRankDataMsgPara,
  CReqFetchRankDataMsgPara,
  CReqFetchTerminalRankDataMsgPara,
  TARVO_RANK_MAX_FETCH_PLAYER_NUM,
  TARVO_RANK_MAX_RSP_PLAYER_NUM,
} from '@/protocol/lobby/ranking';
import { nameOf, portraitOf } from '../accounts/Account';
import { inOrder, type Place, WeekWins } from '../accounts/WeekWins';
import type { Servers } from '../Servers';
import { presentsOf } from './presents';

/** Places of everybody that are shown. */
const SHOWN = 500;

/** Who has won most matches this week, among friends and among all. */
export function serveRanking(servers: Servers): void {
  const { hall, accounts, calendar } = servers;
  const week = new WeekWins(accounts, calendar);

  const withPlayers = (places: readonly Place[]) =>
    places.flatMap((place) => {
      const player = accounts.get(place.uin);
      return player ? [{ ...place, player }] : [];
    });

  const friendsPage = (uin: number, others: readonly number[], start: number, count: number) => {
    const account = accounts.get(uin);
    if (!account) return { Result: -1 };
    const players = [...new Set([uin, ...others])].filter((other) => accounts.has(other));
    const places = players.map((other) => ({ uin: other, wins: week.of(other) })).sort(inOrder);
    const first = Math.max(0, start);
    const rows = withPlayers(
      places.slice(first, first + Math.min(Math.max(0, count), TARVO_RANK_MAX_RSP_PLAYER_NUM)),
    );
    const presents = presentsOf(servers, account);
    return {
      Result: 0,
      MyRank: places.findIndex((place) => place.uin === uin),
      MyWeekWin: week.of(uin),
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
    const others = openIds.flatMap((openId) => accounts.uinOf(accountType, openId) ?? []);
    return friendsPage(uin, others, ask.StartIndex.tvalue, ask.RspPlayerNum.tvalue);
  });

  hall.answer(CReqFetchTerminalRankDataMsgPara, (ask, { uin }) => {
    const account = accounts.get(uin);
    const others = [...(account?.friends ?? []), ...(account?.platformFriends ?? [])];
    return friendsPage(uin, others, ask.StartIndex.tvalue, ask.RspPlayerNum.tvalue);
  });

  hall.answer(CReqFetchGlobalRankDataMsgPara, (ask, { uin }) => {
    const places = week.first(SHOWN);
    const first = Math.max(1, ask.StartIndex.tvalue);
    const count = Math.min(Math.max(0, ask.RspPlayerNum.tvalue), TARVO_RANK_MAX_RSP_PLAYER_NUM);
    const rows = withPlayers(places.slice(first - 1, first - 1 + count));
    return {
      Result: 0,
      MyRank: places.findIndex((place) => place.uin === uin) + 1,
      MyValue: week.of(uin),
      StartIndex: first,
      Uin: rows.map((row) => row.uin),
      NickName: rows.map(({ player }) => nameOf(player)),
      Profile: rows.map(({ player }) => portraitOf(player)),
      Value: rows.map(({ wins }) => wins),
    };
  });
}
