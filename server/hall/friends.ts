/*
 * Keeps friendships between players and answers requests to list, make, end and use them. A
 * friendship made here stands in the `friends` of both accounts, while an open request stands only
 * with the player who was asked; `operate` changes both accounts in one step and afterwards
 * notifies the other player, except when a friendship ends. Friends of the platform are a list of
 * their own. Long lists are read in pages, and the order of a friends list is remembered per
 * session, so later pages build on the first.
 */
import {
  ADD_LIST_TYPE,
  BIT_FLAG,
  CNotifyInviteFriendMsgPara,
  CNotifyOpFriendMsgPara,
  CReqFetchAddListMsgPara,
  CReqFetchFriendListMsgPara,
  CReqFetchRequestListMsgPara,
  CReqInviteFriendMsgPara,
  CReqOpFriendMsgPara,
  CReqSetRejectFriendFlagMsgPara,
  FRIEND_MASK_FLAG,
  FRIEND_TYPE,
  OP_TYPE,
  PLAYER_STATUS,
  FRIENDS_OPERATION_ERR_CODE as Refusal,
  SOURCE_TYPE,
  TARVO_MAX_FETCH_PLAYER_NUM,
  TARVO_MAX_INVITE_CONTENT_LEN,
  type TPlayerInfo,
} from '@/protocol/lobby/friends';
import type { ContentsOf } from '@/records';
import { type Account, isFriendOf, nameOf, portraitOf } from '../accounts/Account';
import type { Session } from '../gateway/Session';
import type { Servers } from '../Servers';
import { secondsOf } from '../times';
import { presentsOf } from './presents';

/**
 * Checked for both players when one asks and again when the other accepts, because either list may
 * have filled up in between.
 */
export const MOST_FRIENDS = 200;
/** As the game tells its players. */
const MOST_REQUESTS = 99;

/** Who can be invited comes first, then who may soon be free. */
const STATES: readonly number[] = [
  PLAYER_STATUS.PLAYER_STATUS_ONLINE,
  PLAYER_STATUS.PLAYER_STATUS_PLAYING,
  PLAYER_STATUS.PLAYER_STATUS_OFFLINE,
];

/**
 * The keys are held weakly, so an order can be dropped together with its session and needs no
 * clearing.
 */
type Orders = WeakMap<Session, readonly number[]>;

/** Which part of a list is asked for. */
type PageAsk = Pick<InstanceType<typeof CReqFetchFriendListMsgPara>, 'StartIndex' | 'FetchNum'>;

/** A part of a list, as long as one answer may be. */
function page<Row>(rows: readonly Row[], start: number, count: number): Row[] {
  // A negative start is read as 0 and a negative count as none. Whatever count is asked for, the
  // answer holds at most TARVO_MAX_FETCH_PLAYER_NUM rows.
  const first = Math.max(0, start);
  return rows.slice(first, first + Math.min(Math.max(0, count), TARVO_MAX_FETCH_PLAYER_NUM));
}

/** What players show each other of themselves. */
export function playerInfo(
  servers: Servers,
  account: Readonly<Account>,
  source: number = SOURCE_TYPE.SOURCE_TYPE_PLAT,
): ContentsOf<InstanceType<typeof TPlayerInfo>> {
  // The status is looked up anew at each call, while the other values come from the account that
  // is passed in.
  return {
    Uin: account.uin,
    AccountType: account.accountType,
    Status: servers.statusOf(account.uin),
    Score: account.experience,
    Source: source,
    LoginTime: account.seen,
    Nick: nameOf(account),
    Profile: portraitOf(account),
  };
}

/** Friends, and how players become some. */
export function serveFriends(servers: Servers): void {
  const { hall, accounts, speech } = servers;

  // When an account is forgotten, its uin is taken out of the lists of its friends. The Set passes
  // a player who is a friend both on the platform and in the game only once, and those whose own
  // accounts are gone are left out before the change. Both lists of each are filtered, since he
  // may stand in either.
  accounts.whenForgotten.push(({ uin, friends, platformFriends }) => {
    const known = [...new Set([...friends, ...platformFriends])].filter((friend) => accounts.has(friend));
    accounts.change(known, (...others) => {
      for (const other of others) {
        other.friends = other.friends.filter((one) => one !== uin);
        other.platformFriends = other.platformFriends.filter((one) => one !== uin);
      }
    });
  });

  /** Who stands on a page. One that is not full is the last: who has had himself forgotten leaves no gap in it. */
  const playersOn = <Row extends { uin: number }>(
    { StartIndex, FetchNum }: PageAsk,
    rows: readonly Row[],
  ) => {
    // Filtered before the page is cut. Of players 1, 2, 3 and 4 with 2 unknown, the first page of
    // two holds 1 and 3; cutting first would leave 1 alone, and so short a page would pass for the
    // last.
    const known = rows.filter(({ uin }) => servers.isKnown(uin));
    return page(known, StartIndex.tvalue, FetchNum.tvalue).flatMap((row) => {
      const player = servers.findPlayer(row.uin);
      return player ? [{ ...row, player }] : [];
    });
  };

  /** The order in which a game has begun to read its player's friends, those of the platform and those of the game. */
  const platformOrders: Orders = new WeakMap();
  // Kept apart from the platform's order, so that a game can read both lists by turns without one
  // overwriting the other.
  const gameOrders: Orders = new WeakMap();
  /** Who comes or goes between two pages keeps his place, so that he stands on one of them. */
  const inOrder = (orders: Orders, session: Session, friends: readonly number[], isFirstPage: boolean) => {
    // A lower place comes earlier: 0 for online, 1 for playing, 2 for offline. The map also serves
    // below as the set of present friends.
    const places = new Map(friends.map((uin) => [uin, STATES.indexOf(servers.statusOf(uin))]));
    // The sort is stable, so friends in the same state keep the order of the account's list.
    const sorted = friends.toSorted((one, other) => (places.get(one) ?? 0) - (places.get(other) ?? 0));
    const begun = isFirstPage ? [] : (orders.get(session) ?? []);
    // What was begun goes first, newcomers follow at the end, and who is no longer a friend drops
    // out. With [5, 7, 9] begun and [9, 5, 4] sorted now, the result is [5, 9, 4]: 9 does not move
    // ahead although it now sorts first.
    const order = [...new Set([...begun, ...sorted])].filter((uin) => places.has(uin));
    orders.set(session, order);
    return order;
  };

  hall.answer(CReqFetchFriendListMsgPara, (ask, session) => {
    const { uin } = session;
    const account = accounts.get(uin);
    if (!account) return { Result: Refusal.EM_ERR_FETCH_FRIEND_FAIL };
    const isPlatform = ask.FriendType.tvalue === FRIEND_TYPE.FRIEND_TYPE_PLAT;
    const all = isPlatform ? account.platformFriends : account.friends;
    const orders = isPlatform ? platformOrders : gameOrders;
    // A start of 0 or less begins the order anew, in line with `page`, which reads a negative
    // start as 0.
    const ordered = inOrder(orders, session, all, ask.StartIndex.tvalue <= 0);
    const friends = playersOn(
      ask,
      ordered.map((uin) => ({ uin })),
    ).map(({ player }) => player);
    const wantsPresents = (ask.BitFlag.tvalue & BIT_FLAG.BIT_FLAG_PRESENT_BEAN) !== 0;
    // Worked out only when the game asks for it; otherwise the spread below adds no fields to the
    // answer.
    const presents = wantsPresents ? presentsOf(servers, account) : undefined;
    return {
      Result: 0,
      FriendType: ask.FriendType.tvalue,
      StartIndex: ask.StartIndex.tvalue,
      Friend: friends.map((friend) => playerInfo(servers, friend)),
      ...(presents && {
        LeftPresentNum: presents.leftToSend,
        LeftGetMailNum: presents.leftToTake,
        BeanNum: presents.coins,
        PresentFriend: presents.sentTo.slice(0, TARVO_MAX_FETCH_PLAYER_NUM),
      }),
      PlatFriendFlag: friends.map(({ uin }) => (isPlatform && !account.friends.includes(uin) ? 1 : 0)),
    };
  });

  hall.answer(CReqFetchAddListMsgPara, (ask, { uin }) => {
    const account = accounts.get(uin);
    const isRecent = ask.ListType.tvalue === ADD_LIST_TYPE.LIST_TYPE_RECENT;
    // The player himself is added so that he is not offered as his own friend. Without an account
    // the set holds him alone.
    const known = new Set(account?.friends).add(uin);
    // Strangers have no match to tell of, so time and mode are 0 and both kinds of rows have the
    // same shape.
    const strangers = hall.online
      .filter((other) => !known.has(other))
      .map((other) => ({ uin: other, time: 0, mode: 0 }));
    const met = (account?.opponents ?? []).filter((row) => !known.has(row.uin));
    // The lists below are all made from these same rows, so an index means the same player in each
    // of them.
    const rows = playersOn(ask, isRecent ? met : strangers);
    return {
      Result: 0,
      ListType: ask.ListType.tvalue,
      StartIndex: ask.StartIndex.tvalue,
      Uin: rows.map((row) => row.uin),
      PlayTime: rows.map((row) => row.time),
      PlayMode: rows.map((row) => row.mode),
      Score: rows.map(({ player }) => player.experience),
      Nick: rows.map(({ player }) => nameOf(player)),
      Profile: rows.map(({ player }) => portraitOf(player)),
    };
  });

  hall.answer(CReqFetchRequestListMsgPara, (ask, { uin }) => {
    const requests = accounts.get(uin)?.requests ?? [];
    // Requests are stored newest first, and the pages keep that order.
    const rows = playersOn(ask, requests);
    return {
      Result: 0,
      StartIndex: ask.StartIndex.tvalue,
      Player: rows.map(({ player, source }) => playerInfo(servers, player, source)),
      ReqTime: rows.map(({ time }) => time),
    };
  });

  hall.answer(CReqOpFriendMsgPara, (ask, { uin }) => {
    const operation = ask.OpType.tvalue;
    const Result = operate(servers, uin, ask.DstUin.tvalue, operation, ask.Source.tvalue);
    return { Result, OpType: operation };
  });

  hall.answer(CReqInviteFriendMsgPara, ({ DstUin, Content }, { uin, clientType, accountType }) => {
    const account = accounts.get(uin);
    const friend = DstUin.tvalue;
    const isFree = servers.statusOf(friend) === PLAYER_STATUS.PLAYER_STATUS_ONLINE;
    // The order matters: `speech.take` is reached only when all else allows the invitation, so one
    // that fails for another reason does not call it.
    if (!account || !isFriendOf(account, friend) || !isFree || !speech.take(uin)) return { Result: -1 };
    const invitation = new CNotifyInviteFriendMsgPara().fill({
      Uin: uin,
      ClientType: clientType,
      AccountType: accountType,
      Nick: nameOf(account),
      Profile: portraitOf(account),
      Content: Content.tvalue.slice(0, TARVO_MAX_INVITE_CONTENT_LEN),
    });
    hall.notify(friend, CNotifyInviteFriendMsgPara.MsgID, invitation);
    return { Result: 0 };
  });

  hall.answer(CReqSetRejectFriendFlagMsgPara, ({ Flag }, { uin }) => {
    accounts.change([uin], (account) => {
      // Only this one bit of the flag is looked at. It stops new requests; those already received
      // can still be accepted.
      account.refusesRequests = (Flag.tvalue & FRIEND_MASK_FLAG.FRIEND_MASK_REJECT_FRIEND) !== 0;
    });
    return { Result: 0 };
  });
}

/** Asks for a friendship, ends one, or answers a request; 0, or why it is refused. */
export function operate(
  servers: Servers,
  uin: number,
  other: number,
  operation: number,
  source: number,
): number {
  const { accounts, clock } = servers;
  if (uin === other) return Refusal.EM_ERR_CANNOT_ADD_SELF;
  // A wish to befriend an unknown player is answered with 0 although nothing is stored, while any
  // other operation on him is refused.
  if (!accounts.get(other)) return operation === OP_TYPE.OP_TYPE_ADD ? 0 : Refusal.EM_ERR_NOT_IN_FRIEND_LIST;
  const hasAsked = accounts.get(uin)?.requests.some((request) => request.uin === other);
  // Who asks somebody who has asked him accepts; both hear that the other one has, he after the answer to his wish.
  if (operation === OP_TYPE.OP_TYPE_ADD && hasAsked) {
    // Accepting applies the limits and takes the request away. This goes only one level deep,
    // since the inner call is no longer an ADD, and it is the inner call that tells the other
    // player.
    const result = operate(servers, uin, other, OP_TYPE.OP_TYPE_ACCEPT, source);
    const tell = () => tellOperation(servers, other, uin, OP_TYPE.OP_TYPE_ACCEPT, source);
    if (result === 0) clock.setTimeout(tell, 0);
    return result;
  }
  // `player` is the one who acts and `friend` the other one. Both are changed together, so that
  // the two sides of a friendship stay alike.
  const result = accounts.change([uin, other], (player, friend) => {
    // Takes the other one's request off the player's list and says whether there was one; this has
    // to be looked up before the list is filtered.
    const withdraw = () => {
      const isAsked = player.requests.some((request) => request.uin === other);
      player.requests = player.requests.filter((request) => request.uin !== other);
      return isAsked;
    };
    switch (operation) {
      case OP_TYPE.OP_TYPE_ADD:
        if (player.friends.includes(other)) return Refusal.EM_ERR_ALREADY_IN_GAME_FRIEND_LIST;
        if (player.friends.length >= MOST_FRIENDS) return Refusal.EM_ERR_FRIEND_LIST_FULL;
        if (friend.friends.length >= MOST_FRIENDS) return Refusal.EM_ERR_PEER_FRIEND_LIST_FULL;
        if (friend.refusesRequests) return Refusal.EM_ERR_PLAYER_REFUSE_ADD;
        // Keeps one request per asking player, so asking again neither adds a row nor moves the
        // old one to the front.
        if (friend.requests.some((request) => request.uin === uin)) return Refusal.EM_ERR_ALREADY_IN_ADD_LIST;
        // The newest comes first, so with 99 requests waiting a further one pushes out the oldest.
        friend.requests = [{ uin, time: secondsOf(clock), source }, ...friend.requests].slice(
          0,
          MOST_REQUESTS,
        );
        return 0;
      case OP_TYPE.OP_TYPE_ACCEPT:
        // Both limits are checked before the request is withdrawn, so a refusal for a full list
        // leaves it there to be accepted later.
        if (player.friends.length >= MOST_FRIENDS) return Refusal.EM_ERR_FRIEND_LIST_FULL;
        if (friend.friends.length >= MOST_FRIENDS) return Refusal.EM_ERR_PEER_FRIEND_LIST_FULL;
        if (!withdraw()) return Refusal.EM_ERR_NOT_ADD_PLAYER;
        friend.requests = friend.requests.filter((request) => request.uin !== uin); // both may have asked
        // The Set keeps a single entry for players who already were friends.
        player.friends = [...new Set([...player.friends, other])];
        friend.friends = [...new Set([...friend.friends, uin])];
        return 0;
      case OP_TYPE.OP_TYPE_IGNORE:
        // Only the request goes; nothing keeps the other one from asking again.
        return withdraw() ? 0 : Refusal.EM_ERR_NOT_ADD_PLAYER;
      case OP_TYPE.OP_TYPE_DEL:
        if (!player.friends.includes(other)) return Refusal.EM_ERR_NOT_IN_FRIEND_LIST;
        // Ended on both sides at once, whoever of the two asks for it. The platform's lists stay
        // as they are.
        player.friends = player.friends.filter((one) => one !== other);
        friend.friends = friend.friends.filter((one) => one !== uin);
        return 0;
      default:
        return Refusal.EM_ERR_UPDATE_FRIEND_FAIL;
    }
  });
  // Ending a friendship is not announced to the other player; asking, accepting and ignoring are.
  if (result === 0 && operation !== OP_TYPE.OP_TYPE_DEL)
    tellOperation(servers, uin, other, operation, source);
  return result;
}

/** Tells a player what another one has done about their friendship. */
function tellOperation(servers: Servers, by: number, to: number, operation: number, source: number): void {
  const account = servers.accounts.get(by);
  if (!account) return;
  const OpPlayer = playerInfo(servers, account, source);
  const told = new CNotifyOpFriendMsgPara().fill({ OpPlayer, OpType: operation });
  servers.hall.notify(to, CNotifyOpFriendMsgPara.MsgID, told);
}
