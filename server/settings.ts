import { portraitHosts } from '@/base/portraits';
import { tableSettings } from './game/settings';

/** What somebody may be kept from. */
export type Ban = 'game' | 'matches' | 'chat';

/** What an operator may change. Waits are in ms. */
export const defaultSettings = {
  /** Game servers and rooms are called by small numbers: on the wire they have two bytes. */
  gameServerId: 3001,

  /** A link is closed when its player sends faster for long, over all his links, or when it shows no ticket in time. */
  links: {
    messagesPerSecond: 20,
    burst: 300,
    ticketWait: 10_000,
    /**
     * Who does not answer from one look to the next is not there any more. A match takes who has a link for present
     * (`tables.arrival`): two looks must fit into that time, or a phone that has fallen asleep pays.
     */
    pingEvery: 12_000,
    /**
     * At most so many at once: in all, from one address, and of one player to each server. There are as many again for
     * reports, and for who has shown no ticket yet.
     */
    most: 10_000,
    mostPerAddress: 10_000,
    mostPerPlayer: 3,
    /**
     * New ones from one address, a second and at once; a page opens up to ten. Who comes too fast tries again later.
     */
    comingPerSecond: 50,
    comingAtOnce: 1000,
  },

  /**
   * Addresses of the proxies that players come through, such as one for TLS. They say who a player is ("x-forwarded-for"),
   * whether he is behind TLS ("x-forwarded-proto") and in which country ("x-country", two letters); without them here all
   * their players count as one.
   */
  proxies: [] as string[],

  /**
   * What one address may ask for over the web, in small files: a game that starts for the first time loads some 450, and a
   * new player takes as much work as 200. A school class begins in the same moment.
   */
  http: {
    perSecond: 1000,
    burst: 40_000,
    /** Ms in which a request has to come, and for each part of one; what is long may take as long as a slow line needs. */
    patience: 10_000,
    /** Bytes a second. */
    slowestLine: 10_000,
    longestBody: 65_536,
    /** Players send their logs with their feedback. */
    longestLog: 8_000_000,
  },

  newPlayer: {
    coins: 10_000,
    gems: 20,
    itemCards: 0,
    /**
     * Each brings coins that can be lost to somebody. Mobile networks have thousands of players behind one address: those
     * beyond the first ones of a day begin with a first stake, and get the rest when they have played a match to its end.
     */
    perAddressAndDay: 20,
    firstStake: 500,
    /** Accounts that one address may make at the hosts that stand here. No crowd is so large, and disks are not without end. */
    accounts: { perSecond: 0.5, burst: 300 },
  },

  /**
   * Whether these servers also stand for the hosts, as `npm start` has them do: whoever names an account is its owner,
   * and pays without money. Never in public.
   */
  standForHosts: false,

  /** The secret of the application at the Instant Games host, which signs with it. Without one nobody comes from there. */
  instantGames: { secret: '' },

  tables: tableSettings,
  /** Days begin, with all that can be had daily, at the midnight that comes so many hours before the one of UTC. */
  hoursAheadOfUtc: 5.5,

  /**
   * Whether players may log in, from which countries not (two letters each), and what they read instead when the text is not
   * empty. Of whom no proxy says where he is, is taken to be in the country with this number of ISO 3166-1; 0 is none.
   */
  entrance: {
    canLogin: true,
    closedTo: [] as string[],
    countryId: 0,
    notice: { title: '', text: '', button: '' },
  },

  /**
   * Players who broke the rules, by user id, and until when (seconds since 1970): kept out of the game, out of online
   * matches only, or silent in the chat.
   */
  bans: { game: {}, matches: {}, chat: {} } as Record<Ban, Record<number, number>>,
  /** Which versions of the game may play online: those from the oldest to the newest that are not denied. */
  versions: { oldest: '0.0.0', newest: '99.0.0', denied: [] as string[] },

  /** For players with fewer coins than the lowest stake of every mode asks for. Enough for it, and for many captures. */
  relief: { perDay: 4, below: 2000, coins: 4000, coinsForAd: 3000 },

  /** Lines in the chat, words at a table and invitations that a player may send. */
  chat: { perSecond: 1, burst: 5 },
  /** Lines that everybody hears, of all players: nobody reads more, and each goes to thousands. */
  worldChat: { perSecond: 5, burst: 20 },

  /** Where players' photos may come from: everybody who meets them loads these. */
  portraitHosts,

  /** Coins in one present, and how many presents a player may send, and take, a day. */
  presents: { coins: 100, perDay: 20 },

  /** Goods for ads: how often each a day, and seconds from one to the next. */
  shop: { adsPerDay: 5, adGaps: [0, 60, 300] },

  /** Coins for each day of the sign-in's cycle. */
  signIn: [500, 1000, 1500, 2000, 3000, 4000, 5000],

  /** All fields differ, so that the wheel finds the one that won; the greatest is the last. */
  wheel: { coins: [200, 300, 500, 800, 1000, 1500, 2000, 5000], spinsPerDay: 4, wait: 30 },

  /** For the first days of a new player, and once for trying the power mode. */
  newcomer: { coins: [1000, 1000, 1500, 1500, 2000, 2000, 3000], powerGift: 1000 },

  /** Gems for ads. */
  gemAds: { perDay: 5, gems: 1 },

  /** So many games against the computer a day bring experience: the servers have not seen them. */
  computerGames: { perDay: 10 },

  /** Experience for telling others of a success. */
  sharing: { experience: 10, perDay: 3 },

  missions: { login: 100, friendPresents: 300, onlineWins: 500, levelStep: 5, level: 1000 },

  chest: { coins: 1000, gems: 2, itemCards: 1, opensAfter: 3600, expiresAfter: 86_400 },

  /**
   * Coins for sharing the game or for a video, each offer so often a day: lucky bags after a match, relief for players
   * who have run out of coins, and red envelopes. Of two amounts each is possible, and all between.
   */
  welfare: {
    offersPerDay: 3,
    bag: [200, 1000],
    relief: [1000],
    envelopesPerDay: 5,
    envelope: [100, 500],
  },

  /** Coins for each new player whom an invitation brings, so many a day. */
  invitation: { places: 10, coins: 1500 },

  /** Answers to requests that only tests and the developers' own machine may ask. */
  testSwitches: false,
};

export type Settings = typeof defaultSettings;
