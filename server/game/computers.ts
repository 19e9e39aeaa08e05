import { type Account, newAccount } from '../accounts/Account';
import { emptyStatistics } from '../accounts/statistics';
import type { Settings } from '../settings';
import type { Holdings } from './Bank';
import { homeOf, ringSquare } from './boards';
import {
  boardOf,
  type Carried,
  type Draw,
  isHome,
  isShielded,
  Kind,
  type Match,
  type Variant,
} from './match';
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

/**
 * So many matches against others somebody is a newcomer, on whom computer players go easy at stakes up to this one. Then
 * they get better from match to match, until they play as he does.
 */
const NEWCOMER = { matches: 3, learns: 9, stake: 2000 };

export const isNewcomer = ({ matches, walkovers }: Holdings, { stake }: Room): boolean =>
  stake <= NEWCOMER.stake && matches + walkovers < NEWCOMER.matches;

/** Up to these stakes, the lowest two of each mode, computer players are as good as the people at their table. */
const EVEN = { classic: 2000, withItems: 10_000 };

export const isEven = ({ stake }: Room, { hasItems }: Variant): boolean =>
  stake <= (hasItems ? EVEN.withItems : EVEN.classic);

/**
 * How well computer players choose their tokens against somebody there: from -1 for a beginner over 0 for most people to 1.
 * `shown` is how careful he has been in this match; who is so now and then may be an expert.
 */
export function careAgainst({ matches, walkovers }: Holdings, { stake }: Room, shown: number): number {
  const left = NEWCOMER.learns - matches - walkovers;
  if (stake <= NEWCOMER.stake && left > 0) return -left / (NEWCOMER.learns - NEWCOMER.matches);
  return Math.min(1, shown * 1.5);
}

export const experienceOf = (uin: number) => (uin * 31) % 700;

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

/** So much worse than the mean is a roll that people take back. */
const PITY = 10;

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

/** What bringing a token out is worth, and one that comes home; more than that a capture, and what brings a star. */
const LAUNCH = 30;
const STAR = 100;

/** On the small board, which is a race, careful players run where little is in danger. */
const HASTE = 15;

/**
 * What a move is worth: captures, then arrivals and items, then safety, then progress. Most people see no items and no
 * danger, and run with their first token; beginners bring the last one along.
 */
function worth(match: Match, token: number, care = 1): number {
  const owner = playedBy(match, match.turn);
  const seat = match.seats[owner];
  const { thrown } = match;
  if (!seat || !thrown) return 0;
  const board = boardOf(match);
  const from = seat.tokens[token] ?? 0;
  const to = from + thrown.steps;
  const square = ringSquare(board, seat.corner, to);
  const captured = hitsAt(match, seat, to).captured.reduce(
    (sum, hit) => sum + STAR + (match.seats[hit.seat]?.tokens[hit.tokens[0] ?? 0] ?? 0),
    0,
  );
  const seen = captured + (isHome(match, to) ? (match.variant.stars ? STAR : LAUNCH) : 0);
  const progress = to / homeOf(board);
  if (care < 1) return seen + (care < 0 ? 1 - progress : progress);
  const item = match.items.some((item) => item.square === square) ? 15 : 0;
  const safety = (pursuers(match, owner, from) - pursuers(match, owner, to)) * (10 + from / 4);
  return seen + item + safety + progress * (match.variant.stars ? HASTE : 1);
}

/** A decent move for the throw on the table; with less care one that a beginner (-1) or most people (0) would play. */
export function chooseMove(match: Match, care = 1): Action | undefined {
  const { turn: seat } = match;
  const { moves, launches } = choicesOf(match);
  const [best] = moves
    .map((token) => ({ token, worth: worth(match, token, care) }))
    .sort((one, other) => other.worth - one.worth);
  const [launch] = launches;
  const isBetter = best && best.worth >= LAUNCH;
  if (launch !== undefined && !isBetter) return { type: 'launch', seat, token: launch };
  return best && { type: 'move', seat, token: best.token };
}

/** The move of somebody who plays so well: from -1 for a beginner over 0 for most people to 1. */
export function chooseAs(match: Match, care: number, draw: Draw): Action | undefined {
  // Who has chosen his roll knows what for.
  if (match.thrown?.item === Kind.control) return chooseMove(match);
  return chooseMove(match, draw(1, 100) <= 100 * Math.abs(care) ? Math.sign(care) : 0);
}

/** Whether a choice is better than what most people would play; nothing where that is as good as any. */
export function showsCare(match: Match, choice: Action): boolean | undefined {
  const value = (action?: Action) => (action?.type === 'move' ? worth(match, action.token) : LAUNCH);
  const usual = value(chooseMove(match, 0));
  return value(chooseMove(match)) > usual ? value(choice) > usual : undefined;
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

/** How much each face would help who is to roll. */
const worthOfFaces = (match: Match): number[] =>
  [1, 2, 3, 4, 5, 6].map((face) => {
    const thrown: Match = { ...match, phase: 'move', thrown: { face, steps: face } };
    const { moves, launches } = choicesOf(thrown);
    return Math.max(launches.length > 0 ? LAUNCH : -1, ...moves.map((token) => worth(thrown, token)));
  });

/** The face that helps most, for who may choose it. */
export function chooseFace(match: Match): number {
  const faces = worthOfFaces(match);
  return faces.indexOf(Math.max(...faces)) + 1;
}

/** Whether people would take a roll back. */
export function isPoor(match: Match, face: number): boolean {
  const faces = worthOfFaces(match);
  return (faces[face - 1] ?? 0) < faces.reduce((sum, worth) => sum + worth, 0) / faces.length - PITY;
}
