import { type Account, newAccount } from '../accounts/Account';
import { emptyStatistics } from '../accounts/statistics';
import type { Settings } from '../settings';
import type { Holdings } from './Bank';
import { homeOf, ringSquare } from './boards';
import { boardOf, type Carried, type Draw, isHome, isShielded, Kind, type Match } from './match';
import { type Action, choicesOf, playedBy } from './play';
import type { Room } from './rooms';
import { hitsAt } from './squares';

/** A computer player as the others know him. */
export interface Computer {
  uin: number;
  name: string;
  /** The name of a picture that every client has. */
  portrait: string;
}

/** User ids below those of real players. */
const FIRST_UIN = 9001;

/** How many portraits there are of each kind, and the names of three players for each portrait. */
const looks = [
  {
    look: 'european_man',
    portraits: 9,
    names:
      'Luca Tom Mateo Jonas Nico Pavel Oscar Hugo Ben Felix Marco Sam Lars Theo Milan Leo Anton Max Emil Diego Adam Jan Paul Viktor Rafael Noah Erik',
  },
  {
    look: 'european_women',
    portraits: 4,
    names: 'Clara Emma Sofia Ida Nora Lucia Marta Eva Julia Anna Lena Mia',
  },
  { look: 'indian_man', portraits: 3, names: 'Arjun Rohan Vikram Kabir Aditya Sanjay Dev Rahul Nikhil' },
  { look: 'indian_women', portraits: 3, names: 'Priya Anika Meera Kavya Isha Diya Riya Neha Pooja' },
].map((kind) => ({ ...kind, names: kind.names.split(' ') }));

/** A step through them that meets everybody once: neighbours sit down together, and should not look alike. */
const STEP = 10;

/** Everybody who may sit down where a player is missing, in this order. */
export const computers: readonly Computer[] = [0, 1, 2]
  .flatMap((round) =>
    looks.flatMap(({ look, portraits, names }) =>
      names
        .slice(round * portraits, (round + 1) * portraits)
        .map((name, index) => ({ name, portrait: `img_avatar_${look}_${index + 1}` })),
    ),
  )
  .map((_, index, all) => ({
    ...(all[(index * STEP) % all.length] as (typeof all)[0]),
    uin: FIRST_UIN + index,
  }));

/** So many matches against others somebody is a newcomer, on whom computer players go easy at stakes up to this one. */
const NEWCOMER = { matches: 3, stake: 2000 };

export const isNewcomer = ({ matches, walkovers }: Holdings, { stake }: Room): boolean =>
  stake <= NEWCOMER.stake && matches + walkovers < NEWCOMER.matches;

const experienceOf = (uin: number) => (uin * 31) % 700;

/** So many of them are at hand for each level. */
const PEERS = 8;

/** The computer players whose level is closest to that of so much experience. */
export function peersOf(experience: number): readonly Computer[] {
  const distance = ({ uin }: Computer) => Math.abs(experienceOf(uin) - experience);
  return [...computers].sort((one, other) => distance(one) - distance(other)).slice(0, PEERS);
}

/** A computer player's account, made up for who looks at his profile; nothing changes it. */
export function accountOfComputer(uin: number, settings: Settings): Account | undefined {
  const computer = computers[uin - FIRST_UIN];
  if (!computer) return undefined;
  const { name, portrait } = computer;
  const statistics = emptyStatistics();
  statistics.kinds = statistics.kinds.map((_, kind) => {
    const played = ((uin * 37 + kind * 101) % 90) + 10;
    return { won: Math.round(played * 0.4), lost: Math.round(played * 0.6) };
  });
  const coins = ((uin * 7919) % 90_000) + 5000;
  return { ...newAccount(settings), uin, name, portrait, coins, experience: experienceOf(uin), statistics };
}

/** As far back as one roll reaches. */
const PURSUIT = 6;

/** How many opponents stand so close behind a path index that one roll can capture there. */
function pursuers(match: Match, owner: number, index: number): number {
  const board = boardOf(match);
  const seat = match.seats[owner];
  const square = seat && ringSquare(board, seat.corner, index);
  if (square === undefined || board.safe.has(square)) return 0;
  let count = 0;
  for (const other of match.seats) {
    if (other.team === seat?.team) continue;
    for (const at of other.tokens) {
      const from = ringSquare(board, other.corner, at);
      const distance = from === undefined ? 0 : (square - from + board.ring) % board.ring;
      // It may turn off into its own home column before.
      if (distance > 0 && distance <= PURSUIT && at + distance < board.ring - 1) count++;
    }
  }
  return count;
}

/** What a move is worth: captures, then arrivals and items, then safety, then progress. */
function worth(match: Match, token: number): number {
  const owner = playedBy(match, match.turn);
  const seat = match.seats[owner];
  const { thrown } = match;
  if (!seat || !thrown) return 0;
  const board = boardOf(match);
  const from = seat.tokens[token] ?? 0;
  const to = from + thrown.steps;
  const square = ringSquare(board, seat.corner, to);
  const captured = hitsAt(match, seat, to).captured.reduce(
    (sum, hit) => sum + 40 + (match.seats[hit.seat]?.tokens[hit.tokens[0] ?? 0] ?? 0),
    0,
  );
  const item = match.items.some((item) => item.square === square) ? 15 : 0;
  const safety = (pursuers(match, owner, from) - pursuers(match, owner, to)) * (10 + from / 4);
  return captured + (isHome(match, to) ? 30 : 0) + item + safety + to / homeOf(board);
}

/** A decent move for the throw on the table. */
export function chooseMove(match: Match): Action | undefined {
  const { turn: seat } = match;
  const { moves, launches } = choicesOf(match);
  const [best] = moves
    .map((token) => ({ token, worth: worth(match, token) }))
    .sort((one, other) => other.worth - one.worth);
  const [launch] = launches;
  const isBetter = best && best.worth >= 30;
  if (launch !== undefined && !isBetter) return { type: 'launch', seat, token: launch };
  return best && { type: 'move', seat, token: best.token };
}

/** Plays as a newcomer does, and captures none of these seats' tokens where anything else can be played. */
export function chooseKindly(match: Match, spared: readonly number[], draw: Draw): Action | undefined {
  const { turn: seat, thrown } = match;
  const { moves, launches } = choicesOf(match);
  const [launch] = launches;
  if (launch !== undefined) return { type: 'launch', seat, token: launch };
  const owner = match.seats[playedBy(match, seat)];
  const isKind = (token: number) => {
    const to = (owner?.tokens[token] ?? 0) + (thrown?.steps ?? 0);
    return !owner || hitsAt(match, owner, to).captured.every((hit) => !spared.includes(hit.seat));
  };
  const kind = moves.filter(isKind);
  const among = kind.length > 0 ? kind : moves;
  const token = among[draw(0, among.length - 1)];
  return token === undefined ? undefined : { type: 'move', seat, token };
}

/** An item that helps with the next roll, now and then. */
export function chooseItem(match: Match, draw: Draw): Carried | undefined {
  const seat = match.seats[match.turn];
  if (!seat || !match.variant.hasItems || draw(0, 1) > 0) return undefined;
  const owner = playedBy(match, match.turn);
  const isHunted = match.seats[owner]?.tokens.some((index) => pursuers(match, owner, index) > 0);
  if (seat.items[Kind.shield] > 0 && !isShielded(match, owner) && isHunted) return Kind.shield;
  if (seat.items[Kind.control] > 0) return Kind.control;
  const isOut = match.seats[owner]?.tokens.some((index) => index >= 0 && index < boardOf(match).ring - 12);
  return seat.items[Kind.double] > 0 && isOut ? Kind.double : undefined;
}

/** The face that helps most, for who may choose it. */
export function chooseFace(match: Match): number {
  const owner = playedBy(match, match.turn);
  const faces = [1, 2, 3, 4, 5, 6].map((face) => {
    const thrown: Match = { ...match, phase: 'move', thrown: { face, steps: face } };
    const { moves, launches } = choicesOf(thrown);
    const seat = match.seats[owner];
    const launch = launches.length > 0 && seat?.tokens.every((index) => index < 0 || isHome(match, index));
    return { face, worth: Math.max(launch ? 35 : -1, ...moves.map((token) => worth(thrown, token))) };
  });
  return faces.reduce((best, other) => (other.worth > best.worth ? other : best)).face;
}
