import type { Match } from '../../server/game/match';
import type { Action } from '../../server/game/play';
import type { Result } from '../../server/game/results';
import { BASE, type Roll, Rules } from './Rules';
import type { TableBook } from './TableBook';

const SIX = 6;
/** Items by their numbers. */
const LUCKY = 1;
const DOUBLE = 2;
const NOBODY = -1;
/** The status of who has won. */
const WON = 1;

/** Where tokens stand, each by the numbers of its seat and of its own. */
const placesIn = ({ seats }: Match) =>
  new Map(seats.flatMap(({ tokens }, seat) => tokens.map((place, token) => [`${seat}${token}`, place])));
const seatOf = (token: string) => Number(token[0]);

const board = (places: Iterable<number>, captures: readonly number[], turn: number) =>
  `tokens at ${[...places]}, captures ${captures}, turn ${turn}`;
const ending = (places: readonly number[], winners: readonly number[], coins: readonly number[]) =>
  `places ${places}, won by ${winners}, coins ${coins}`;

/**
 * Watches a match at the servers' tables. It hears what each player does, and knows by the rules what follows from that
 * and who has won. Only where tokens and items lie before an action it sees on the board.
 */
export class TableReferee {
  private readonly rules: Rules<string>;
  private readonly hasTeams: boolean;
  /** Seats that somebody has. */
  private readonly taken: readonly number[];
  private places = new Map<string, number>();
  private turn: number;
  private roll: Roll = { face: 0, steps: 0 };
  private sixes = 0;
  /** Whose tokens are saved, by whose shield. */
  private readonly shields = new Map<number, number>();
  /** Who has made each capture. */
  private readonly captors: number[] = [];
  /** Seats that have won, and those that are out, the first one first. */
  private readonly home: number[] = [];
  private readonly gone: number[] = [];
  /** Servers and rules differ: from then on each plays another match. */
  private isLost = false;

  constructor(
    private match: Match,
    readonly book: TableBook,
    private readonly blame: (fault: string) => void,
  ) {
    const { seats, variant, turn } = match;
    this.turn = turn;
    this.hasTeams = variant.hasTeams ?? false;
    this.taken = [...seats.keys()].filter((seat) => seats[seat]?.state !== 'empty');
    // Two sit opposite each other.
    const cornerOf = (seat: number) => (seats.length === 2 ? 2 * seat : seat);
    this.rules = new Rules(variant.board, this.hasTeams, seatOf, cornerOf);
  }

  /** Somebody has done something. */
  judge(before: Match, action: Action, after: Match): void {
    if (this.isLost) return;
    this.match = before;
    this.places = placesIn(before);
    this.follow(action);
    const captures = before.seats.map((_, seat) => this.capturesOf(seat));
    const made = after.seats.map((seat) => seat.captures);
    this.compare(
      board(placesIn(after).values(), made, after.turn),
      board(this.places.values(), captures, this.winners ? NOBODY : this.turn),
    );
  }

  /** All prizes have been paid; `players` have staked. */
  judgeEnd(results: readonly Result[], players: number): void {
    if (this.isLost) return;
    const { winners = [], gone, hasTeams, book } = this;
    const places = results.map(({ seat }) => seat);
    const won = results.filter(({ status }) => status === WON).map(({ seat }) => seat);
    // Either partner may be the first. Who has left his has lost.
    const right = hasTeams
      ? places.filter((seat) => winners.includes(seat) && !gone.includes(seat))
      : winners;
    const last = hasTeams ? [] : [...gone].reverse();
    // The others stand as the servers like.
    const others = places.filter((seat) => this.taken.includes(seat) && ![...right, ...last].includes(seat));
    const earned = book.earnedBy(right, players);
    this.compare(ending(places, won, book.paid), ending([...right, ...others, ...last], right, earned));
  }

  private compare(found: string, right: string): void {
    this.isLost = found !== right;
    if (this.isLost) this.blame(`${found}; not ${right}`);
  }

  /** Who wins, by place, as soon as that is certain. */
  private get winners(): readonly number[] | undefined {
    const { home, gone, taken } = this;
    if (this.hasTeams) {
      const teamIn = (seats: readonly number[]) => seats.find((seat) => seats.includes((seat + 2) % 4));
      const lost = teamIn(gone);
      const first = lost === undefined ? teamIn(home) : (lost + 1) % 4;
      return first === undefined ? undefined : [first, (first + 2) % 4];
    }
    const most = taken.length > 2 ? 2 : 1;
    const playing = taken.filter((seat) => this.plays(seat));
    if (home.length < most && playing.length > 1) return undefined;
    return [...home, ...(playing.length === 1 ? playing : [])].slice(0, most);
  }

  private plays(seat: number): boolean {
    const isOut = this.home.includes(seat) || this.gone.includes(seat);
    return this.taken.includes(seat) && (this.hasTeams || !isOut);
  }

  private capturesOf(seat: number): number {
    return this.captors.filter((captor) => captor === seat).length;
  }

  private follow(action: Action): void {
    const { type, seat } = action;
    const played = this.rules.playedBy(seat, this.places);
    if (type === 'shield') this.shields.set(seat, played);
    else if (type === 'launch' || type === 'move') this.move(`${played}${action.token}`);
    else if (type === 'leave') this.leave(seat);
    else if (type === 'roll' || type === 'undo') {
      const isDouble = type === 'roll' ? action.item === DOUBLE : this.roll.steps > this.roll.face;
      this.roll = { face: action.face, steps: isDouble ? 2 * action.face : action.face };
      if (type === 'roll' ? !action.canUndo : action.isLast) this.use();
    } else if (type === 'accept') this.use();
  }

  /** The roll counts: a third six is lost, and what leaves no choice is played at once. */
  private use(): void {
    this.sixes = this.roll.face === SIX ? this.sixes + 1 : 0;
    const [first, ...more] = this.rules.movable(this.turn, this.places, this.roll);
    const place = this.places.get(first ?? '');
    if (!first || this.sixes === 3) this.pass();
    else if (more.every((token) => place !== BASE && this.places.get(token) === place)) this.move(first);
  }

  private move(token: string): void {
    const { rules, places, roll, turn } = this;
    const to = rules.targetOf(places.get(token) ?? BASE, roll) ?? BASE;
    places.set(token, to);
    const square = rules.squareOf(token, to);
    const found = this.match.items.find((item) => item.square === square)?.kind;
    const saved = [...this.shields.values()];
    const hit = found
      ? []
      : rules.victimsOf(token, to, places).filter((victim) => !saved.includes(seatOf(victim)));
    for (const victim of hit) {
      places.set(victim, BASE);
      this.captors.push(turn);
      if (!this.book.charge(seatOf(victim), turn, this.home.length > 0)) this.drop(seatOf(victim));
    }
    if (this.isDone(seatOf(token))) this.home.push(seatOf(token));
    const isRewarded = roll.face === SIX || hit.length > 0 || found === LUCKY || to === rules.home;
    if (!this.winners && !(isRewarded && this.plays(turn))) this.pass();
  }

  private isDone(seat: number): boolean {
    const { stars } = this.match.variant;
    if (!stars) return this.rules.isSeatHome(seat, this.places);
    const arrived = [...this.places].filter(
      ([token, at]) => seatOf(token) === seat && at === this.rules.home,
    );
    return arrived.length + this.capturesOf(seat) >= stars;
  }

  /** In a team his tokens are played on while his partner stays. */
  private leave(seat: number): void {
    if (this.gone.includes(seat)) return;
    if (this.hasTeams && !this.gone.includes((seat + 2) % 4)) this.gone.push(seat);
    else this.drop(seat);
    if (!this.winners && !this.plays(this.turn)) this.pass();
  }

  /** Its tokens go with it. */
  private drop(seat: number): void {
    this.gone.push(seat);
    for (const token of this.places.keys()) if (seatOf(token) === seat) this.places.set(token, BASE);
  }

  /** The next one clockwise who still plays. His shield ends. */
  private pass(): void {
    this.sixes = 0;
    do this.turn = (this.turn + 1) % this.match.seats.length;
    while (!this.plays(this.turn));
    this.shields.delete(this.turn);
  }
}
