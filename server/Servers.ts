import type { Clock } from '@/base/clock';
import { PLAYER_STATUS } from '@/protocol/lobby/friends';
import type { Account } from './accounts/Account';
import { Accounts } from './accounts/Accounts';
import { serveDeletions } from './accounts/deletions';
import { forgetStrayGuests } from './accounts/strayGuests';
import { serveFish } from './activities/fish';
import { serveLuckyDice } from './activities/luckyDice';
import { serveRelief } from './activities/relief';
import { ConfigTables } from './config/ConfigTables';
import { accountOfComputer } from './game/computers';
import { GameServer } from './game/GameServer';
import { Allowances } from './gateway/Allowance';
import type { Link } from './gateway/Connection';
import { Gateway, type LinkEvents } from './gateway/Gateway';
import { blocksOf, type Origin } from './gateway/origin';
import { Visits } from './gateway/Visits';
import { serveAnnouncements } from './hall/announcements';
import { serveChat } from './hall/chat';
import { serveChests } from './hall/chests';
import { serveCoinOffers } from './hall/coinOffers';
import { serveConfiguration } from './hall/configuration';
import { serveEndlessGifts } from './hall/endlessGifts';
import { serveEnvelopes } from './hall/envelopes';
import { serveFriends } from './hall/friends';
import { serveGemAds } from './hall/gemAds';
import { Catalogue } from './hall/goods';
import { Hall } from './hall/Hall';
import { serveInvitations } from './hall/invitations';
import { serveMail } from './hall/mail';
import { Missions } from './hall/missions';
import { serveNewPlayers } from './hall/newPlayers';
import { servePlatform } from './hall/platform';
import { servePlatformFriends } from './hall/platformFriends';
import { servePresents } from './hall/presents';
import { serveProfiles } from './hall/profiles';
import { serveRanking } from './hall/ranking';
import { serveRewardVideos } from './hall/rewardVideos';
import { serveRooms } from './hall/rooms';
import { serveSharing } from './hall/sharing';
import { serveShop } from './hall/shop';
import { serveSignIn } from './hall/signIn';
import { serveStatus } from './hall/status';
import { serveWheel } from './hall/wheel';
import type { Host } from './hosts/Host';
import { deliverMissing, type HostOf, hostsOf, serveHosts } from './http/hosts';
import { LoginKey } from './http/LoginKey';
import { serveLogin } from './http/login';
import { serveReports } from './http/reports';
import { serveWebServices } from './http/services';
import { serveSwitches } from './http/switches';
import { serveUrlConfig } from './http/urlConfig';
import { Web, type WebAnswer, type WebRequest } from './http/Web';
import { LastWords } from './LastWords';
import type { Archive, Log } from './log';
import { Mails } from './mails';
import type { Orders } from './orders';
import { defaultSettings, type Settings } from './settings';
import { type Counted, countWrites } from './store/countWrites';
import type { Store } from './store/Store';
import { type FaithfulStore, tellLosses } from './store/tellLosses';
import { Calendar } from './times';

export interface World {
  clock: Clock;
  /** From 0 up to, but not including, 1: dice and all other chance. Secrets have a source of their own. */
  random: () => number;
  store: Store;
  log: Log;
  /** Forgets them when absent. */
  archive?: Archive;
  /** Forgets them when absent. */
  orders?: Orders;
  /** Deciphers logins; in PEM. */
  privateKey: string;
  settings?: Settings;
  /** Knows the players of the Android application; without it nobody can log in there. */
  appHost?: Host;
}

const services = [
  serveUrlConfig,
  serveLogin,
  serveHosts,
  serveStatus,
  servePlatform,
  serveConfiguration,
  serveProfiles,
  serveRooms,
  serveMail,
  serveFriends,
  servePlatformFriends,
  servePresents,
  serveRanking,
  serveChat,
  serveShop,
  serveSignIn,
  serveRewardVideos,
  serveWheel,
  serveNewPlayers,
  serveGemAds,
  serveAnnouncements,
  serveSharing,
  serveChests,
  serveCoinOffers,
  serveEnvelopes,
  serveInvitations,
  serveEndlessGifts,
  serveWebServices,
  serveReports,
  serveRelief,
  serveLuckyDice,
  serveFish,
  serveSwitches,
  // All that keep something of players are there now.
  serveDeletions,
  forgetStrayGuests,
  deliverMissing,
];

/** All servers of the game, without a port: whoever makes them hands in links and requests. */
export class Servers {
  readonly clock: Clock;
  readonly random: () => number;
  readonly store: FaithfulStore & Counted;
  readonly log: Log;
  readonly visits: Visits;
  readonly archive: Archive;
  readonly orders: Orders;
  readonly settings: Settings;
  readonly calendar: Calendar;
  readonly accounts: Accounts;
  readonly hall: Hall;
  /** The tables at which matches are played. */
  readonly game: GameServer;
  readonly web: Web;
  readonly loginKey: LoginKey;
  readonly hostOf: HostOf;
  readonly tables: ConfigTables;
  readonly catalogue: Catalogue;
  readonly mails = new Mails(this);
  readonly missions: Missions;
  /** How fast each player may speak to others: in the chat, at a table, and with invitations. */
  readonly speech: Allowances<number>;
  readonly lastWords: LastWords;
  readonly gateway: Gateway;
  /** The message or service that is served at this moment. */
  private task = '';

  constructor(world: World) {
    const { clock, random, store, log, privateKey, settings = defaultSettings } = world;
    this.clock = clock;
    this.random = random;
    this.store = countWrites(tellLosses(store));
    this.visits = new Visits(clock, log, (address) => this.gateway.crowds.shareOf(blocksOf(address)[0]));
    this.log = this.visits.log;
    this.archive = world.archive ?? { keep: () => {}, forget: () => {} };
    this.orders = world.orders ?? { all: () => [], note: () => {}, forget: () => {} };
    this.settings = settings;
    this.calendar = new Calendar(clock, settings.hoursAheadOfUtc, this.store);
    this.accounts = new Accounts(this.store, settings, clock, (level, line) => this.tellKept(level, line));
    this.speech = new Allowances(clock, settings.chat);
    this.lastWords = new LastWords(clock);
    this.loginKey = new LoginKey(privateKey);
    this.hostOf = hostsOf(this, world.appHost);
    this.tables = new ConfigTables(log, this.store);
    this.catalogue = new Catalogue(this);
    this.gateway = new Gateway(this);
    this.hall = new Hall(this);
    this.web = new Web(this);
    this.missions = new Missions(this);
    this.game = new GameServer(this);
    for (const serve of services) serve(this);
    this.tables.keepGood();
  }

  /** Serves somebody; the books name it beside what changes by that. */
  during<Result>(task: string, serve: () => Result): Result {
    const before = this.task;
    this.task = task;
    try {
      return serve();
    } finally {
      this.task = before;
    }
  }

  /** Writes into the books what has changed, when it is kept: a payment that is tried again is told once. */
  private tellKept(level: Parameters<Log>[0], line: string): void {
    const { store, task, visits } = this;
    const { address } = visits;
    const tell = () => visits.books(level, task ? `${line}: ${task}` : line);
    store.whenKept(() => (address === undefined ? tell() : visits.of(address, tell)));
  }

  /** A player or a computer player. */
  findPlayer(uin: number): Readonly<Account> | undefined {
    return this.accounts.get(uin) ?? accountOfComputer(uin, this.settings);
  }

  /** Whether `findPlayer` finds him, which costs less. */
  isKnown(uin: number): boolean {
    return this.accounts.has(uin) || accountOfComputer(uin, this.settings) !== undefined;
  }

  /** Whether a player is there; a value of `PLAYER_STATUS`. */
  statusOf(uin: number): number {
    if (!this.hall.isOnline(uin)) return PLAYER_STATUS.PLAYER_STATUS_OFFLINE;
    return this.game.isAtTable(uin)
      ? PLAYER_STATUS.PLAYER_STATUS_PLAYING
      : PLAYER_STATUS.PLAYER_STATUS_ONLINE;
  }

  /** Answers an HTTP request; nothing when it is for no service. */
  request(request: WebRequest): WebAnswer | undefined {
    return this.web.request(request);
  }

  /** A link was opened, for instance "/hall". Without an origin it comes from this program. */
  connect(path: string, link: Link, origin: Origin = { address: '127.0.0.1' }): LinkEvents {
    return this.gateway.connect(path, link, origin);
  }
}
