import type { Clock } from '@/base/clock';
import type { Log } from '../log';
import type { Settings } from '../settings';
import type { Store } from '../store/Store';
import { FORMER_TODAY } from '../times';
import { type Account, newAccount } from './Account';

const firstUin = 10_001;

/** What is kept under a player's number. */
const belongings = ['player', 'mail', 'chat', 'named', 'noted'];

const recordKey = (uin: number) => `player/${uin}`;
const openIdKey = (accountType: number, openId: string) => `open/${accountType}/${openId}`;

/**
 * What a start has to know of a player, kept apart: with a million of them it would take half a minute to read all
 * records. It is the week of his last victory, or that he has something at stake.
 */
const notedKey = (uin: number) => `noted/${uin}`;
const STAKED = 'staked';
const noteOf = ({ held, statistics: { week, weekWins } }: Account) =>
  held !== 0 ? STAKED : weekWins > 0 ? week : undefined;
/** Stores of older versions have no such notes yet. */
const ALL_NOTED = 'all noted';

/** Coins, also those that are staked in a match. */
const purseOf = ({ coins, held }: Account) => `${coins} coins${held ? ` and ${held} at stake` : ''}`;

type Drafts<Uins extends readonly number[]> = { [Index in keyof Uins]: Account };

/** All players, one record each. */
export class Accounts {
  /** Hears of every change, and with no record of a player who has gone. */
  changed: (uin: number, account?: Readonly<Account>) => void = () => {};
  /** Who keeps something of players beside their records forgets it here, while those are still there. */
  readonly whenForgotten: ((account: Readonly<Account>) => void)[] = [];
  /** Players whose records are being changed right now. */
  private readonly open = new Set<number>();

  constructor(
    private readonly store: Store,
    private readonly settings: Settings,
    private readonly clock: Clock,
    private readonly books: Log = () => {},
  ) {}

  /** The player as he is now. Changing the record changes nothing: `change` does. */
  get(uin: number): Readonly<Account> | undefined {
    return this.read(uin);
  }

  /** A record to reckon with, for who only asks: nothing of it is kept. */
  copyOf(uin: number): Account {
    const account = this.read(uin);
    if (!account) throw new Error(`there is no player ${uin}`);
    return account;
  }

  /** Whether there is such a player. That costs much less than his record. */
  has(uin: number): boolean {
    return this.store.has(recordKey(uin));
  }

  uinOf(accountType: number, openId: string): number | undefined {
    return this.store.get<number>(openIdKey(accountType, openId));
  }

  find(accountType: number, openId: string): Readonly<Account> | undefined {
    const uin = this.uinOf(accountType, openId);
    return uin === undefined ? undefined : this.read(uin);
  }

  all(): number[] {
    return this.store.keys('player/').map((key) => Number(key.slice('player/'.length)));
  }

  /** All players who may have something at stake, or have won in a week. */
  activeIn(week: number): number[] {
    this.noteAll();
    const isActive = (note: unknown) => note === STAKED || note === week;
    const active = this.store.keys('noted/').filter((key) => isActive(this.store.get(key)));
    return active.map((key) => Number(key.slice('noted/'.length)));
  }

  /** So many numbers that players have or had, without the first ones. */
  from(skipped: number, most: number): number[] {
    const end = this.nextUin;
    const first = firstUin + skipped;
    return Array.from({ length: Math.max(0, Math.min(most, end - first)) }, (_, i) => first + i);
  }

  /** `prepare` may still change what he begins with. */
  create(accountType: number, openId: string, prepare?: (account: Account) => void): Readonly<Account> {
    return this.store.transaction(() => {
      const uin = this.nextUin;
      this.store.put('nextUin', uin + 1);
      this.store.put(openIdKey(accountType, openId), uin);
      const created = Math.floor(this.clock.now() / 1000);
      const account = { ...newAccount(this.settings), uin, accountType, openId, created };
      prepare?.(account);
      this.store.put(recordKey(uin), account);
      if (noteOf(account) !== undefined) this.note(account);
      return account;
    });
  }

  /** Forgets a player. Whoever logs in with his account of the host begins anew. */
  remove(uin: number): void {
    this.store.transaction(() => {
      const account = this.read(uin);
      if (account) {
        for (const forget of this.whenForgotten) forget(account);
        this.store.remove(openIdKey(account.accountType, account.openId));
      }
      for (const kind of belongings) this.store.remove(`${kind}/${uin}`);
      this.changed(uin);
    });
  }

  /**
   * Changes several players at once: the work gets their records and changes them in place. When it throws,
   * nothing has changed. What else it writes to the store belongs to the same transaction.
   */
  change<const Uins extends readonly number[], Result>(
    uins: Uins,
    work: (...accounts: Drafts<Uins>) => Result,
  ): Result {
    const opened: number[] = [];
    try {
      return this.store.transaction(() => {
        const drafts = uins.map((uin) => {
          const account = this.copyOf(uin);
          // Two drafts of one player would undo each other.
          if (this.open.has(uin)) throw new Error(`player ${uin} is being changed already`);
          this.open.add(uin);
          opened.push(uin);
          return account;
        });
        const known = drafts.map((account) => JSON.stringify(account));
        const purses = drafts.map(purseOf);
        const notes = drafts.map(noteOf);
        const result = work(...(drafts as Drafts<Uins>));
        for (const [index, account] of drafts.entries()) {
          if (JSON.stringify(account) === known[index]) continue;
          this.store.put(recordKey(account.uin), account);
          if (noteOf(account) !== notes[index]) this.note(account);
          this.changed(account.uin, account);
          const [had, has] = [purses[index], purseOf(account)];
          if (has !== had) this.books('info', `player ${account.uin} had ${had}, and has ${has}`);
        }
        return result;
      });
    } finally {
      for (const uin of opened) this.open.delete(uin);
    }
  }

  private note(account: Account): void {
    const note = noteOf(account);
    if (note === undefined) this.store.remove(notedKey(account.uin));
    else this.store.put(notedKey(account.uin), note);
  }

  private get nextUin(): number {
    return this.store.get<number>('nextUin') ?? firstUin;
  }

  private noteAll(): void {
    // One that has run again meanwhile has noted nobody.
    if (this.store.has(ALL_NOTED) && !this.store.has(FORMER_TODAY)) return;
    this.store.transaction(() => {
      for (const uin of this.all()) this.note(this.copyOf(uin));
      this.store.put(ALL_NOTED, true);
      this.store.remove(FORMER_TODAY);
    });
  }

  private read(uin: number): Account | undefined {
    const kept = this.store.get<Partial<Account>>(recordKey(uin));
    // A record of an older version lacks the newer fields.
    return kept && { ...newAccount(this.settings), items: [], ...kept };
  }
}
