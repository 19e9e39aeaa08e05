import type { Clock } from '@/base/clock';
import { Accounts } from './accounts/Accounts';
import type { Link } from './gateway/Connection';
import { Gateway, type LinkEvents } from './gateway/Gateway';
import type { Listener } from './gateway/Session';
import { Hall } from './hall/Hall';
import type { Log } from './log';
import { defaultSettings, type Settings } from './settings';
import type { Store } from './store/Store';

export interface World {
  clock: Clock;
  /** From 0 up to, but not including, 1: dice and all other chance. Secrets have a source of their own. */
  random: () => number;
  store: Store;
  log: Log;
  settings?: Settings;
}

/** All servers of the game, without a port: whoever makes them hands in links and requests. */
export class Servers {
  readonly clock: Clock;
  readonly random: () => number;
  readonly store: Store;
  readonly log: Log;
  readonly settings: Settings;
  readonly accounts: Accounts;
  readonly hall: Hall;
  /** The tables. */
  readonly game: Listener;
  private readonly gateway = new Gateway(this);

  constructor({ clock, random, store, log, settings = defaultSettings }: World) {
    this.clock = clock;
    this.random = random;
    this.store = store;
    this.log = log;
    this.settings = settings;
    this.accounts = new Accounts(store, settings, clock);
    this.hall = new Hall(this);
    this.game = { connected() {}, receive() {}, closed() {} };
  }

  /** A link was opened, for instance "/hall". `address` tells whose it is, so that nobody takes all. */
  connect(path: string, link: Link, address = ''): LinkEvents {
    return this.gateway.connect(path, link, address);
  }
}
