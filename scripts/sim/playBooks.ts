import { seededRandom } from '@/base/random';
import { SteppedClock } from '@/base/SteppedClock';
import { Accounts } from '../../server/accounts/Accounts';
import { Bank } from '../../server/game/Bank';
import type { Guest } from '../../server/game/Guest';
import type { Room } from '../../server/game/rooms';
import { defaultSettings } from '../../server/settings';
import { memoryStore } from '../../server/store/memoryStore';
import type { Store } from '../../server/store/Store';
import { Calendar } from '../../server/times';
import { Desk, serversOf } from '../../tests/server/TestPlayer';
import type { Played } from './Run';
import { Visitor } from './Visitor';
import { friends, partners, strangers } from './ways';

/** Ms of each step. */
const STEP = 200;
/** So many steps a server lives at most. */
const LIFE = 15_000;
/** Who plays, by the number of the game. */
const companies = [friends, strangers, strangers, partners] as const;
/** How often the servers are started anew. */
const LIVES = 3;

const start = Date.UTC(2027, 0, 15, 12);
const sum = (coins: readonly number[]) => coins.reduce((all, each) => all + each, 0);

/** A store that tells whenever something is kept for good: a killed server can have left behind no other state. */
function noting(store: Store, kept: () => void): Store {
  let depth = 0;
  const write = <Result>(work: () => Result): Result => {
    depth++;
    try {
      return work();
    } finally {
      if (--depth === 0) kept();
    }
  };
  return {
    ...store,
    put: (key, value) => write(() => store.put(key, value)),
    remove: (key) => write(() => store.remove(key)),
    transaction: (work) => write(() => store.transaction(work)),
  };
}

/** What all players would own together if the servers were killed now and started again. */
function worthAfterKill(store: Store, clock: SteppedClock): number {
  const accounts = new Accounts(store, defaultSettings, clock);
  const undone = new Error('only looked');
  let worth = 0;
  try {
    store.transaction(() => {
      new Bank(accounts, new Calendar(clock, 0)).returnStakes();
      worth = sum(accounts.all().map((uin) => accounts.get(uin)?.coins ?? 0));
      throw undone;
    });
  } catch (error) {
    if (error !== undone) throw error;
  }
  return worth;
}

/** What the house has paid so far for the computer players at a table. */
class HouseBook {
  private readonly begun = new Map<Guest, number>();
  private paid = 0;

  /** The most that it had paid since it looked last: coins are moved one by one. */
  look(players: readonly (Guest | undefined)[], { stake }: Room): number {
    for (const guest of players) {
      // He has paid his stake already when he is seen first.
      if (guest?.isComputer && !this.begun.has(guest)) this.begun.set(guest, guest.purse.coins + stake);
    }
    const former = this.paid;
    this.paid = sum([...this.begun].map(([{ purse }, coins]) => coins - purse.coins));
    return Math.max(former, this.paid);
  }
}

/**
 * Plays random matches for a stake, among strangers, partners or friends, who leave, fall silent or lose their lines, on
 * servers that are killed. At each moment all players together own no more than before, but for what the house has paid.
 */
export async function playBooks(game: number): Promise<Played> {
  const began = performance.now();
  const random = seededRandom(game + 1);
  const happens = (chance: number) => random() < chance;
  const pick = <Each>(among: readonly Each[]) => among[Math.floor(random() * among.length)] as Each;

  const desk = new Desk();
  const memory = memoryStore();
  let clock = new SteppedClock(start);
  const worths: number[] = [];
  const store = noting(memory, () => worths.push(worthAfterKill(memory, clock)));
  const company = companies[game % companies.length] ?? strangers;
  const areComputersOn = happens(0.5) && company.hasComputers;
  const tables = { ...defaultSettings.tables, areComputersOn, thinking: 100 };
  const open = () => serversOf(desk, { tables }, store, clock);
  const faults: string[] = [];

  let servers = open();
  const room = pick(
    servers.game.house.rooms.all().filter(({ mode, stake }) => stake > 0 && company.modes.includes(mode)),
  );
  const kind = `${company.name}, ${room.players} seats${room.hasBounty ? ', bounties' : ''}`;
  const play = 1 + (Math.floor(game / companies.length) % 4);
  const fewest = areComputersOn ? 1 : company.fewest(room, play);
  const more = fewest < room.players ? Math.floor(random() * (room.players - fewest + 1)) : 0;
  const names = ['ann', 'ben', 'cem', 'dan'].slice(0, fewest + more);
  for (const name of names) {
    servers.accounts.create(8, name, (account) => {
      // Some can just pay, and have nothing left for those who capture them.
      account.coins = happens(0.3) ? room.stake : Math.min(room.mostCoins, 5 * room.stake);
    });
  }

  for (let life = 0; life < LIVES && faults.length === 0; life++) {
    const before = worthAfterKill(memory, clock);
    const book = new HouseBook();
    const killedAt = happens(0.7) ? Math.floor(random() * 3000) : LIFE;
    const way = company.open(servers, room, play);
    const players = names.map((name) => new Visitor(servers, name, room, way, random));
    for (let step = 0; step < killedAt && players.some(({ hasGone }) => !hasGone); step++) {
      clock.advance(STEP);
      for (const player of players) player.act();
      const seated = players.flatMap(({ uin }) => servers.game.tableOf(uin)?.pot?.players ?? []);
      const paid = book.look(seated, room);
      const worth = Math.max(0, ...worths.splice(0));
      if (worth > before + paid)
        faults.push(`a kill in step ${step} of life ${life} makes ${worth - before - paid} coins`);
    }
    clock = new SteppedClock(clock.now());
    servers = open();
  }
  return { game, kind, milliseconds: performance.now() - began, faults: [...faults, ...desk.errors] };
}
