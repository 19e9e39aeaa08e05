import { seededRandom } from '@/base/random';
import type { Account } from '../../../server/accounts/Account';
import type { Servers } from '../../../server/Servers';
import { memoryStore } from '../../../server/store/memoryStore';
import { RestingClock } from '../../../tests/RestingClock';
import { privateKey } from '../../../tests/server/TestPlayer';
import { time } from '../../../tests/time';
import type { Page, Release } from './Release';

type Program = Awaited<ReturnType<Release['loadServers']>>;

/** The machine of the servers: another release can take over what the last one has kept. */
export class Machine {
  readonly errors: string[] = [];
  servers!: Servers;
  private readonly store = memoryStore();
  private clock = new RestingClock(time);
  private readonly pages: Page[] = [];

  constructor(private program: Program) {
    this.begin();
  }

  private begin(seed = 1): void {
    const { Servers, defaultSettings } = this.program;
    this.clock = new RestingClock(time);
    this.servers = new Servers({
      clock: this.clock,
      random: seededRandom(seed),
      store: this.store,
      log: (level, line) => {
        if (level === 'error') this.errors.push(line);
      },
      privateKey,
      settings: { ...defaultSettings, standForHosts: true },
    });
  }

  /** The servers are killed. */
  end(): void {
    for (const { hosts } of this.pages) for (const socket of hosts.servers.sockets) socket.lose();
    this.clock.rest();
  }

  /** The servers are killed, and others begin with the same players. */
  restart(seed?: number, program = this.program): void {
    this.end();
    this.program = program;
    this.begin(seed);
  }

  /** Has a page find these servers at the other end of its links, in place of its own. */
  connect(page: Page): void {
    const { servers } = page.hosts;
    servers.end();
    Object.defineProperties(servers, {
      servers: { get: () => this.servers },
      errors: { value: this.errors },
      end: { value: () => this.end() },
      restart: { value: (_given: unknown, seed?: number) => this.restart(seed) },
    });
    page.settings.settings.loginPublicKey = this.servers.loginKey.publicKey;
    this.pages.push(page);
  }

  /** Another release takes the place of this one. Tells what players have lost by it. */
  renew(program: Program, seed: number): string[] {
    const { accounts } = this.servers;
    const before = accounts.all().map((uin) => accounts.copyOf(uin));
    this.restart(seed, program);
    return before.flatMap((account) => lossesOf(account, this.servers.accounts.get(account.uin)));
  }
}

/** What has been staked is back, and all else as it was. */
function lossesOf(before: Account, after: Readonly<Account> | undefined): string[] {
  const right = { ...before, coins: before.coins + before.held, held: 0 };
  return Object.entries(right).flatMap(([name, value]) => {
    const [was, is] = [value, after?.[name as keyof Account]].map((one) => JSON.stringify(one));
    return was === is ? [] : `"${name}" of player ${before.uin} was ${was}, and is ${is}`;
  });
}
