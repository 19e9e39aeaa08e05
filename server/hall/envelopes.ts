/*
 * Lets a player share envelopes of coins that grow as friends join them. An envelope stands in its
 * owner's account under a token; another player who queries with that token joins it, and from
 * then on the owner and each friend can open it once for its whole amount. Making and opening are
 * counted separately per day, each in the account of the player who does it.
 */
import { Goods } from '@/protocol/goods';
import {
  CReqGenRedEvnelopeData,
  CReqGetRedEvnelopeReward,
  CReqQueryRedEvnelopeInfo,
  E_RED_ENVELOPE_STATUS as Status,
} from '@/protocol/lobby/welfare';
import type { Account } from '../accounts/Account';
import { addCoins } from '../accounts/items';
import { countToday, useToday } from '../accounts/today';
import { newToken } from '../accounts/vouchers';
import type { Servers } from '../Servers';
import { COINS, NOT_AVAILABLE } from './answers';
import { draw } from './draw';

const MOST_ENVELOPES = 10;
/** Who can join one. A link that is published would bring any number. */
const MOST_FRIENDS = 50;

/** With each friend an envelope gets this part of what it lacks to the most that one holds. */
const GROWTH = 0.25;

/** Red envelopes: coins for players who share the game, and for the friends who come. */
export function serveEnvelopes(servers: Servers): void {
  const { hall, accounts, calendar, settings } = servers;
  const { envelopesPerDay } = settings.welfare;
  // If the settings give a single amount, most equals least and no envelope grows.
  const [least = 0, most = least] = settings.welfare.envelope;
  const item = (Num: number) => ({ Type: COINS, ID: Goods.coins, Num });

  // The owner shares one; once a friend has joined it, both may open it.

  const statusOf = (envelope: Account['envelopes'][number], uin: number) => {
    // Looked at first because it depends on who asks: the same envelope can be done for one friend
    // and still waiting for another.
    if (envelope.opened.includes(uin)) return Status.ERES_REWARD_SUCC;
    return envelope.friends.length > 0 ? Status.ERES_HAS_NOT_REWARD : Status.ERES_ALREADY_SHARE;
  };

  hall.answer(CReqQueryRedEvnelopeInfo, ({ SrcUin, Token }, { uin }) => {
    // A SrcUin of 0 means that the player asks about his own envelopes.
    const owner = SrcUin.tvalue || uin;
    if (!accounts.get(owner)) return { ResultID: NOT_AVAILABLE };
    // The change is made to the owner's account even when a friend asks, since the envelope and
    // its list of friends stand there.
    const envelopes = accounts.change([owner], (account) => {
      const joined = account.envelopes.find(({ token }) => token === Token.tvalue);
      const isOpen = joined && joined.friends.length < MOST_FRIENDS;
      if (isOpen && owner !== uin && !joined.friends.includes(uin)) {
        joined.friends.push(uin);
        // With a most of 1000, an envelope of 600 gets a quarter of the missing 400 and holds 700,
        // and the next friend brings 75. Rounding up lets it reach the most in the end, and
        // Math.max keeps it from shrinking if it already holds more than that.
        joined.coins += Math.ceil(Math.max(0, most - joined.coins) * GROWTH);
      }
      // One that was opened is over for who has opened it.
      return account.envelopes.filter(
        ({ friends, opened }) => !opened.includes(uin) && (owner === uin || friends.includes(uin)),
      );
    });
    const account = accounts.get(uin);
    const used = (what: string) => (account ? countToday(account, what, calendar.today) : 0);
    return {
      ResultID: 0,
      RewardItem: settings.welfare.envelope.map(item),
      RemainShareNum: envelopesPerDay - used('envelopes'),
      TotalShareNum: envelopesPerDay,
      RemainOpenNum: envelopesPerDay - used('envelopes opened'),
      TotalOpenNum: envelopesPerDay,
      RedEnvelopeInfo: envelopes.map((envelope) => ({
        Token: envelope.token,
        PartInNum: envelope.friends.length,
        Status: statusOf(envelope, uin),
        RewardItem: [item(envelope.coins)],
      })),
    };
  });

  hall.answer(CReqGenRedEvnelopeData, (_ask, { uin }) =>
    accounts.change([uin], (account) => {
      // The day's count is used before anything is made, so a player who has none left gets no
      // token.
      if (!useToday(account, 'envelopes', envelopesPerDay, calendar.today))
        return { ResultID: NOT_AVAILABLE };
      const token = newToken();
      const envelope = {
        token,
        // Room is left for friends to make it grow.
        coins: draw(servers.random, [least, Math.floor((least + most) / 2)]),
        friends: [],
        opened: [],
      };
      // New envelopes go to the end, so an eleventh pushes out the oldest, whether or not it has
      // been opened.
      account.envelopes = [...account.envelopes, envelope].slice(-MOST_ENVELOPES);
      return { ResultID: 0, Token: token };
    }),
  );

  hall.answer(CReqGetRedEvnelopeReward, ({ SrcUin, Token }, { uin }) => {
    const owner = SrcUin.tvalue || uin;
    if (!accounts.get(owner)) return { ResultID: NOT_AVAILABLE };
    // An owner who opens his own envelope is passed once, not twice; the callback then gets one
    // account, and `friend` falls back to it.
    const coins = accounts.change([...new Set([owner, uin])], (account, friend = account) => {
      const envelope = account?.envelopes.find(({ token }) => token === Token.tvalue);
      const mayOpen =
        envelope && (owner === uin ? envelope.friends.length > 0 : envelope.friends.includes(uin));
      if (!envelope || !friend || !mayOpen || envelope.opened.includes(uin)) return 0;
      // Comes after the other checks, so that a refused opening does not use up one of the day's.
      if (!useToday(friend, 'envelopes opened', envelopesPerDay, calendar.today)) return 0;
      envelope.opened.push(uin);
      addCoins(friend, envelope.coins);
      return envelope.coins;
    });
    // 0 stands for every refusal above. A friend who joins later still raises the amount for those
    // who have not opened yet.
    return coins > 0 ? { ResultID: 0, RewardItem: [item(coins)] } : { ResultID: NOT_AVAILABLE };
  });
}
