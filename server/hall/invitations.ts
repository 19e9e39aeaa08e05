import { Goods } from '@/protocol/goods';
import {
  FetchInviteMissionRequest,
  GetInviteRewardRequest,
  RefreshFetchOnlineListRequest,
  TARVO_MISSION_STATUS as Status,
} from '@/protocol/lobby/addFriends';
import { CRequestHelpSharer, CRequestShareData } from '@/protocol/lobby/shareHelp';
import { MailReason } from '@/protocol/platform/postSvr';
import { type Account, nameOf, portraitOf } from '../accounts/Account';
import { addCoins } from '../accounts/items';
import { countToday, useToday } from '../accounts/today';
import type { Servers } from '../Servers';
import { secondsOf } from '../times';
import { COINS, NOT_AVAILABLE } from './answers';

/** Each mission needs friends of its own: so many, after those of the missions before it. */
const missions = [
  { id: 1, first: 0, friends: 1, coins: 500 },
  { id: 2, first: 1, friends: 3, coins: 1500 },
  { id: 3, first: 4, friends: 5, coins: 3000 },
];
/** A mission adds this part of its coins when friends of the login platform have helped with it. */
const PLATFORM_BONUS = 0.05;
const STRANGERS = 30;
/** A new player helps on the first day on which his host knows him; guests could be anybody. */
const HELP_DAYS = 86_400;

/** Coins for bringing new players, and for making friends. */
export function serveInvitations(servers: Servers): void {
  const { hall, accounts, mails, clock, calendar, settings } = servers;
  const { places, coins } = settings.invitation;
  const reward = { ID: Goods.coins, Num: coins };
  const detailsOf = (account: Readonly<Account>) => ({
    Uin: account.uin,
    NickName: nameOf(account),
    HeadUrl: portraitOf(account),
  });

  const helpersOfToday = (account: Readonly<Account>) => {
    const count = countToday(account, 'helpers', calendar.today);
    return count > 0 ? account.helpers.slice(-count) : [];
  };

  hall.answer(CRequestShareData, (_ask, { uin }) => {
    const account = accounts.get(uin);
    const helpers = account ? helpersOfToday(account) : [];
    return {
      ResultID: 0,
      PitInfo: Array.from({ length: places }, (_, place) => {
        const helper = servers.findPlayer(helpers[place] ?? 0);
        return {
          PitID: place,
          PlayerDetailInfo: helper ? detailsOf(helper) : {},
          RewardsInfo: [reward],
          HasReceiveRewardAlready: helper ? 1 : 0,
        };
      }),
    };
  });

  // A new player came through somebody's link. Each helps once, and nobody himself.
  hall.answer(CRequestHelpSharer, ({ SharerUin }, { uin }) => {
    const sharer = SharerUin.tvalue;
    if (sharer === uin || !accounts.get(sharer)) return { ResultID: NOT_AVAILABLE };
    const isHelp = accounts.change([sharer, uin], (owner, helper) => {
      const since = helper.last.connected ?? helper.created;
      const isNew = secondsOf(clock) - since < HELP_DAYS;
      if (!isNew || helper.isGuest || helper.once.helped) return false;
      if (!useToday(owner, 'helpers', places, calendar.today)) return false;
      helper.once.helped = true;
      owner.helpers = [...owner.helpers, uin].slice(-places);
      const prize = [{ id: Goods.coins, num: coins }];
      const text = 'Thank you for inviting a new player.';
      mails.sendNews(sharer, 'A friend joined!', text, prize, MailReason.helper);
      return true;
    });
    const account = accounts.get(sharer);
    if (!isHelp || !account) return { ResultID: NOT_AVAILABLE, TotalTimesToHelp: 1, UsedTimesToHelp: 1 };
    return {
      ResultID: 0,
      SharerDetailInfo: detailsOf(account),
      SharerReward: [reward],
      TotalTimesToHelp: 1,
      UsedTimesToHelp: 1,
    };
  });

  // Missions for making friends count those that a player has.

  const takenKey = (id: number) => `friends ${id}`;
  const friendsFor = (account: Readonly<Account>, { first, friends }: (typeof missions)[number]) =>
    account.friends.slice(first, first + friends);
  const statusOf = (account: Readonly<Account>, row: (typeof missions)[number]) => {
    if (account.once[takenKey(row.id)]) return Status.TARVO_MISSION_AWARD;
    const isDone = friendsFor(account, row).length === row.friends;
    return isDone ? Status.TARVO_MISSION_NOT_AWARD : Status.TARVO_MISSION_NOT_FINISHED;
  };
  const inviteInfo = (account: Readonly<Account>) => ({
    InvitePlayerUin: account.uin,
    InvitePlayerNick: nameOf(account),
    InvitePlayerAvatar: portraitOf(account),
    InvitePlayerStatus: servers.statusOf(account.uin),
    InvitePlayerScore: account.experience,
  });
  const rewardOf = (amount: number) => ({
    InviteRewardItemID: Goods.coins,
    InviteRewardItemType: COINS,
    InviteRewardItemCount: amount,
  });

  hall.answer(FetchInviteMissionRequest, (_ask, { uin }) => {
    const account = accounts.get(uin);
    if (!account) return { ResultID: NOT_AVAILABLE };
    const waiting = missions.filter((row) => statusOf(account, row) === Status.TARVO_MISSION_NOT_AWARD);
    const nextWeek = calendar.startOfWeek(calendar.week + 1);
    return {
      ResultID: 0,
      InviteFBFriendsMission: missions.map((row) => ({
        InviteMissionID: row.id,
        InviteMissionStatus: statusOf(account, row),
        InviteFinishTotalCount: row.friends,
        // A reward stays taken when a friend is lost.
        InviteCurrentUsedCount: account.once[takenKey(row.id)]
          ? row.friends
          : friendsFor(account, row).length,
        InvitePlayerInfo: friendsFor(account, row)
          .flatMap((friend) => accounts.get(friend) ?? [])
          .map(inviteInfo),
        InviteRewardInfo: [rewardOf(row.coins)],
      })),
      InviteActivityRemainTime: nextWeek - secondsOf(clock),
      NotGetRewardCount: waiting.length,
    };
  });

  hall.answer(GetInviteRewardRequest, ({ InviteMissionID }, { uin }) => {
    const row = missions.find(({ id }) => id === InviteMissionID.tvalue);
    const answer = accounts.change([uin], (account) => {
      if (!row || statusOf(account, row) !== Status.TARVO_MISSION_NOT_AWARD)
        return { ResultID: NOT_AVAILABLE };
      account.once[takenKey(row.id)] = true;
      const hasBonus = friendsFor(account, row).some((friend) => account.platformFriends.includes(friend));
      const amounts = hasBonus ? [row.coins, row.coins * PLATFORM_BONUS] : [row.coins];
      for (const amount of amounts) addCoins(account, amount);
      return { ResultID: 0, InviteFBFriendsReward: amounts.map(rewardOf) };
    });
    if (answer.ResultID === 0) hall.tellCoins(uin);
    return answer;
  });

  hall.answer(RefreshFetchOnlineListRequest, (_ask, { uin }) => {
    const known = new Set(accounts.get(uin)?.friends).add(uin);
    const strangers = hall.online.filter((other) => !known.has(other));
    // Others each time: in front are always those who have left their games open for longest.
    const first = Math.floor(servers.random() * strangers.length);
    const shown = [...strangers.slice(first), ...strangers.slice(0, first)].slice(0, STRANGERS);
    const players = shown.flatMap((other) => servers.findPlayer(other) ?? []);
    return { ResultID: 0, GetOnlinePlayers: players.map(inviteInfo) };
  });
}
