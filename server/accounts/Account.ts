import { Goods } from '@/protocol/goods';
import type { Settings } from '../settings';
import { addItem, type Item } from './items';
import { emptyStatistics, type Statistics } from './statistics';

/** A one-use right to a reward, such as the second half of a sign-in for a watched ad. */
export interface Voucher {
  token: string;
  /** What it was given for; nobody else pays for it. */
  purpose: string;
  id: number;
  count: number;
}

/** Everything that belongs to a player and changes with him, as it is kept. Times are seconds since 1970. */
export interface Account {
  /** Names the player everywhere. */
  uin: number;
  /** The account of the host that he logs in with, and its kind (`ACCOUNT_TYPE`). */
  openId: string;
  accountType: number;
  clientType: number;
  /** Known by his device only. */
  isGuest: boolean;
  created: number;
  /** When he last came, and left. */
  seen: number;

  /** From the host; the player's own win when he has set them. */
  hostName: string;
  hostPortrait: string;
  name: string;
  portrait: string;

  /** Of the last login: the ticket that his frames show, the key of their bodies (both in hex), the key of web requests. */
  ticket: string;
  bodyKey: string;
  webKey: string;
  /** The digest of what his host has given him for it: some web requests show only that. */
  hostToken: string;
  /** Others that still hold, the oldest first. */
  earlierLogins: { ticket: string; bodyKey: string; webKey: string }[];

  /** Ms since 1970; -1 when he has not told it. */
  birthTime: number;
  countryId: number;
  chosenCountryId: number;
  /** What the game keeps here for itself, in base64. */
  clientBuffer: string;

  coins: number;
  /** What he gets when he has played a match to its end: newcomers from a crowd begin with a first stake. */
  keptBack: { coins: number; gems: number };
  /** Coins staked in a running match. A server that starts again gives them back. */
  held: number;
  items: Item[];
  /** The last number that an item got. */
  itemSeq: number;

  experience: number;
  /** Matches won and lost in a row: one of the two is 0. */
  streak: number;
  losses: number;
  /** Matches that he has won though nobody, or nobody else, has moved. */
  walkovers: number;
  statistics: Statistics;

  friends: number[];
  /** Who wants to be a friend, and since when. */
  requests: { uin: number; time: number; source: number }[];
  refusesRequests: boolean;
  /** Friends of the login platform. */
  platformFriends: number[];
  /** The games against the computer that were reported last, by when they ended. */
  reported: number[];
  /** Whom he played with lately, the last one first. */
  opponents: { uin: number; time: number; mode: number }[];

  /** What he did today, by name, and on which day that was. */
  day: number;
  today: Record<string, number>;
  /** Seconds at which something was last done, by name. */
  last: Record<string, number>;
  /** What can be had only once, by name. */
  once: Record<string, boolean>;
  /** Days of the sign-in's cycle that are signed, one bit each, and the day on which it began. */
  signed: number;
  signStart: number;
  vouchers: Voucher[];
  /** Missions by number: how far each is, whether its reward was taken, and for a daily one on which day. */
  missions: Record<string, { progress: number; taken: boolean; day: number }>;
  chest: { id: number; start: number } | null;
  envelopes: { token: string; coins: number; friends: number[]; opened: number[] }[];
  /** Whom his invitations brought, the last ones. */
  helpers: number[];
  /** Steps taken of the chain of gifts, and when it began. */
  giftSteps: number;
  giftStart: number;
  /** The dice bets: rolls in all, free ones by pool, how far the guide was, and dice that a tester set. */
  luckyDice: { rolls: number; free: Record<string, number>; guide: number; next: number[] | null };
}

export function newAccount(settings: Settings): Account {
  const account: Account = {
    uin: 0,
    openId: '',
    accountType: 0,
    clientType: 0,
    isGuest: false,
    created: 0,
    seen: 0,
    hostName: '',
    hostPortrait: '',
    name: '',
    portrait: '',
    ticket: '',
    bodyKey: '',
    webKey: '',
    hostToken: '',
    earlierLogins: [],
    birthTime: 0,
    countryId: 0,
    chosenCountryId: 0,
    clientBuffer: '',
    coins: settings.newPlayer.coins,
    keptBack: { coins: 0, gems: 0 },
    held: 0,
    items: [],
    itemSeq: 0,
    experience: 0,
    streak: 0,
    losses: 0,
    walkovers: 0,
    statistics: emptyStatistics(),
    friends: [],
    requests: [],
    refusesRequests: false,
    platformFriends: [],
    reported: [],
    opponents: [],
    day: 0,
    today: {},
    last: {},
    once: {},
    signed: 0,
    signStart: 0,
    vouchers: [],
    missions: {},
    chest: null,
    envelopes: [],
    helpers: [],
    giftSteps: 0,
    giftStart: 0,
    luckyDice: { rolls: 0, free: {}, guide: 0, next: null },
  };
  addItem(account, Goods.gems, settings.newPlayer.gems);
  addItem(account, Goods.itemCards, settings.newPlayer.itemCards);
  return account;
}

/** Whether another player is a friend, in the game or on the login platform. */
export const isFriendOf = ({ friends, platformFriends }: Readonly<Account>, uin: number): boolean =>
  friends.includes(uin) || platformFriends.includes(uin);

export const nameOf = (account: Readonly<Account>): string => account.name || account.hostName;
export const portraitOf = (account: Readonly<Account>): string => account.portrait || account.hostPortrait;
