import { BASE, homeOf, ringSquare } from './boards';
import {
  boardOf,
  type Carried,
  carried,
  type Draw,
  type ItemAt,
  isHome,
  isSeatHome,
  Kind,
  type Match,
  NOBODY,
  type Seat,
  starsOf,
} from './match';
import { type Hit, hitsAt, moveItem } from './squares';

export type Action =
  /** Throws a face; with `canUndo` it counts only when it is accepted. */
  | { type: 'roll'; seat: number; face: number; item?: Carried; canUndo?: boolean }
  /** Throws again instead of the throw on the table. */
  | { type: 'undo'; seat: number; face: number; isLast?: boolean }
  | { type: 'accept'; seat: number }
  | { type: 'launch'; seat: number; token: number }
  | { type: 'move'; seat: number; token: number }
  | { type: 'shield'; seat: number }
  /** One of each kind, once in a match. */
  | { type: 'gift'; seat: number }
  | { type: 'buy'; seat: number; kind: Carried }
  | { type: 'leave'; seat: number };

/** Why a throw moves nothing. */
export const Skip = { none: 0, stuck: 1, thirdSix: 2 } as const;

/** What has happened, in its order. `next` is the seat on turn afterwards. */
export type Happening =
  | {
      type: 'rolled';
      seat: number;
      face: number;
      steps: number;
      item?: Carried;
      skip: number;
      next: number;
      /** It may still be undone, and only the roller knows it. */
      isOpen: boolean;
    }
  | { type: 'launched'; seat: number; token: number; next: number }
  | {
      type: 'moved';
      seat: number;
      /** Whose token it is. */
      owner: number;
      token: number;
      steps: number;
      face: number;
      index: number;
      next: number;
      isHome: boolean;
      picked?: Kind;
      placed?: ItemAt;
      captured: Hit[];
      shielded: Hit[];
      /** Captured seats that could not pay. */
      broke: number[];
    }
  | { type: 'shielded' | 'unshielded' | 'gifted' | 'won'; seat: number }
  | { type: 'bought'; seat: number; kind: Carried }
  | { type: 'left'; seat: number; next: number; wasOnTurn: boolean };

/** Why an action is refused, by the numbers that game and server share. */
export const Refusal = {
  notOnTurn: 10,
  hasRolled: 11,
  notRolled: 12,
  noItem: 15,
  noToken: 20,
  wrongToken: 21,
} as const;
export type Refusal = (typeof Refusal)[keyof typeof Refusal];

/** What the rules ask from outside. */
export interface House {
  draw: Draw;
  /** Whether a captured seat has the coins that its capture costs. */
  canPay(seat: number): boolean;
}

export type Outcome = { match: Match; happened: Happening[] } | { refusal: Refusal };

const SIX = 6;
const SIXES = 3;

/** One action at a table: the next state and what has happened, or why not. The given state stays as it is. */
export function play(before: Match, action: Action, house: House): Outcome {
  const match = copy(before);
  const seat = match.seats[action.seat];
  if (seat?.state !== 'plays' || match.phase === 'over') return { refusal: Refusal.notOnTurn };
  const happened: Happening[] = [];
  const refusal = acts[action.type]({ match, seat, house, happened }, action as never);
  return refusal ? { refusal } : { match, happened };
}

interface Turn {
  match: Match;
  /** Who acts. */
  seat: Seat;
  house: House;
  happened: Happening[];
}

type Acts = {
  [T in Action['type']]: (turn: Turn, action: Extract<Action, { type: T }>) => Refusal | undefined;
};

const acts: Acts = {
  roll(turn, { seat, face, item, canUndo }) {
    const { match } = turn;
    if (match.turn !== seat) return Refusal.notOnTurn;
    if (match.phase !== 'roll') return Refusal.hasRolled;
    if (item && !takeItem(match, turn.seat, item)) return Refusal.noItem;
    throwFace(match, face, item);
    if (canUndo) stayOpen(turn);
    else settleThrow(turn);
    return undefined;
  },

  undo(turn, { seat, face, isLast }) {
    const { match } = turn;
    if (match.turn !== seat) return Refusal.notOnTurn;
    if (match.phase !== 'undo') return match.phase === 'roll' ? Refusal.notRolled : Refusal.hasRolled;
    match.faces.pop();
    throwFace(match, face, match.thrown?.item);
    if (isLast) settleThrow(turn);
    else stayOpen(turn);
    return undefined;
  },

  accept(turn, { seat }) {
    if (turn.match.turn !== seat) return Refusal.notOnTurn;
    if (turn.match.phase !== 'undo') return Refusal.hasRolled;
    settleThrow(turn);
    return undefined;
  },

  launch(turn, { seat, token }) {
    const { match } = turn;
    const refusal = refuseToken(match, seat);
    if (refusal) return refusal;
    if (!choicesOf(match).launches.includes(token)) return Refusal.wrongToken;
    launch(turn, token);
    return undefined;
  },

  move(turn, { seat, token }) {
    const { match } = turn;
    const refusal = refuseToken(match, seat);
    if (refusal) return refusal;
    if (!choicesOf(match).moves.includes(token)) return Refusal.wrongToken;
    move(turn, token);
    return undefined;
  },

  shield({ match, seat, happened }, action) {
    if (match.turn !== action.seat) return Refusal.notOnTurn;
    if (match.phase !== 'roll') return Refusal.hasRolled;
    const played = playedBy(match, action.seat);
    if (seat.shields === played || !takeItem(match, seat, Kind.shield)) return Refusal.noItem;
    seat.shields = played;
    happened.push({ type: 'shielded', seat: action.seat });
    return undefined;
  },

  gift({ match, seat, happened }, action) {
    if (!match.variant.hasItems || seat.hasGift) return Refusal.noItem;
    seat.hasGift = true;
    for (const kind of carried) seat.items[kind]++;
    happened.push({ type: 'gifted', seat: action.seat });
    return undefined;
  },

  buy({ match, seat, happened }, action) {
    if (!match.variant.hasItems) return Refusal.noItem;
    seat.items[action.kind]++;
    happened.push({ type: 'bought', seat: action.seat, kind: action.kind });
    return undefined;
  },

  leave(turn, action) {
    const { match } = turn;
    turn.seat.state = 'left';
    dropOut(match, action.seat);
    const wasOnTurn = match.turn === action.seat;
    const left = { type: 'left', seat: action.seat, next: match.turn, wasOnTurn } as const;
    turn.happened.push(left);
    if (isOver(match)) end(match);
    else if (wasOnTurn) passTurn(turn);
    turn.happened[0] = { ...left, next: match.turn };
    return undefined;
  },
};

function refuseToken(match: Match, seat: number): Refusal | undefined {
  if (match.turn !== seat) return Refusal.notOnTurn;
  return match.phase === 'move' ? undefined : Refusal.notRolled;
}

function takeItem({ variant }: Match, seat: Seat, item: Carried): boolean {
  if (!variant.hasItems || seat.items[item] < 1) return false;
  seat.items[item]--;
  return true;
}

function throwFace(match: Match, face: number, item?: Carried): void {
  match.thrown = { face, steps: item === Kind.double ? face * 2 : face, item };
  match.faces.push(face);
}

/** The roller may still undo it; he sees what would follow. */
function stayOpen({ match, happened, house }: Turn): void {
  match.phase = 'undo';
  const preview = copy(match);
  const follows: Happening[] = [];
  const seat = preview.seats[preview.turn];
  if (seat) settleThrow({ match: preview, seat, house, happened: follows });
  const [rolled] = follows;
  if (rolled?.type === 'rolled') happened.push({ ...rolled, isOpen: true });
}

/** The throw counts. What leaves no choice is played at once. */
function settleThrow(turn: Turn): void {
  const { match, happened } = turn;
  const { thrown, turn: seat } = match;
  if (!thrown) return;
  match.phase = 'move';
  const { moves, launches } = choicesOf(match);
  const isThirdSix = match.faces.slice(-SIXES).join() === Array(SIXES).fill(SIX).join();
  const isStuck = moves.length + launches.length === 0;
  const skip = isThirdSix ? Skip.thirdSix : isStuck ? Skip.stuck : Skip.none;
  const rolled = { type: 'rolled', seat, ...thrown, skip, next: seat, isOpen: false } as const;
  happened.push(rolled);
  if (skip) {
    passTurn(turn);
    happened[happened.indexOf(rolled)] = { ...rolled, next: match.turn };
    return;
  }
  const played = match.seats[playedBy(match, seat)];
  const places = new Set(moves.map((token) => played?.tokens[token]));
  const [onlyMove] = moves;
  const [onlyLaunch] = launches;
  if (places.size === 1 && launches.length === 0 && onlyMove !== undefined) move(turn, onlyMove);
  else if (places.size === 0 && launches.length === 1 && onlyLaunch !== undefined) launch(turn, onlyLaunch);
}

/** Partners sit opposite each other. */
export const partnerOf = ({ seats }: Match, seat: number): number => (seat + 2) % seats.length;

/** The seat whose tokens a seat moves: its partner's when its own are home. */
export function playedBy(match: Match, seat: number): number {
  const own = match.seats[seat];
  return match.variant.hasTeams && own && isSeatHome(match, own) ? partnerOf(match, seat) : seat;
}

/** The tokens that the throw on the table can take out of the base or move. */
export function choicesOf(match: Match): { moves: number[]; launches: number[] } {
  const choices = { moves: [] as number[], launches: [] as number[] };
  const { thrown } = match;
  const played = match.seats[playedBy(match, match.turn)];
  if (match.phase !== 'move' || !thrown || !played) return choices;
  const canLaunch = thrown.face === SIX && thrown.item !== Kind.double;
  const home = homeOf(boardOf(match));
  played.tokens.forEach((index, token) => {
    if (index === BASE) {
      if (canLaunch) choices.launches.push(token);
    } else if (index < home && index + thrown.steps <= home) choices.moves.push(token);
  });
  return choices;
}

function launch({ match, happened }: Turn, token: number): void {
  const played = match.seats[playedBy(match, match.turn)];
  if (!played) return;
  played.tokens[token] = 0;
  played.hasMoved = true;
  rollAgain(match);
  happened.push({ type: 'launched', seat: match.turn, token, next: match.turn });
}

function move(turn: Turn, token: number): void {
  const { match, house, happened } = turn;
  const { thrown, turn: seat } = match;
  const owner = playedBy(match, seat);
  const played = match.seats[owner];
  if (!thrown || !played) return;
  const index = (played.tokens[token] ?? BASE) + thrown.steps;
  played.tokens[token] = index;
  played.hasMoved = true;
  const item = itemUnder(match, played, index);
  const hits = item ? { captured: [], shielded: [] } : hitsAt(match, played, index);
  const placed = item && moveItem(match, item, house.draw);
  if (item && item.kind !== Kind.lucky) turn.seat.items[item.kind]++;
  const broke = hits.captured.flatMap((hit) => capture(turn, hit));
  const moved = {
    type: 'moved',
    seat,
    owner,
    token,
    steps: thrown.steps,
    face: thrown.face,
    index,
    next: seat,
    isHome: isHome(match, index),
    picked: item?.kind,
    placed,
    ...hits,
    broke,
  } as const;
  happened.push(moved);
  const hasWon = finish(turn, owner);
  const isRewarded =
    thrown.face === SIX || hits.captured.length > 0 || item?.kind === Kind.lucky || moved.isHome;
  if (isOver(match)) end(match);
  else if (isRewarded && !hasWon) rollAgain(match);
  else passTurn(turn);
  happened[happened.indexOf(moved)] = { ...moved, next: match.turn };
}

function itemUnder(match: Match, seat: Seat, index: number): ItemAt | undefined {
  const under = ringSquare(boardOf(match), seat.corner, index);
  return match.items.find(({ square }) => square === under);
}

/** Sends tokens home. Gives the seat when it cannot pay for that. */
function capture({ match, seat, house }: Turn, hit: Hit): number[] {
  const victim = match.seats[hit.seat];
  if (!victim) return [];
  for (const token of hit.tokens) victim.tokens[token] = BASE;
  victim.losses += hit.tokens.length;
  seat.captures += hit.tokens.length;
  if (!match.variant.hasBounty || house.canPay(hit.seat)) return [];
  victim.state = 'broke';
  dropOut(match, hit.seat);
  return [hit.seat];
}

/** Its tokens go with it. */
function dropOut(match: Match, number: number): void {
  match.losers.push(number);
  match.seats[number]?.tokens.fill(BASE);
}

/** Whether a seat has just won and plays no more. */
function finish({ match, happened }: Turn, number: number): boolean {
  const seat = match.seats[number];
  if (!seat) return false;
  const { stars, hasTeams } = match.variant;
  const isDone = stars ? starsOf(match, seat) >= stars : isSeatHome(match, seat);
  if (!isDone) return false;
  match.winners.push(number);
  happened.push({ type: 'won', seat: number });
  // In a team it goes on for its partner.
  if (hasTeams) return false;
  seat.state = 'won';
  return true;
}

const isIn = ({ state }: Seat) => state === 'plays';

/** Two win at a large table, one at a small one. A team is out when the second of its partners leaves. */
function isOver(match: Match): boolean {
  const { variant, winners, seats } = match;
  if (variant.hasTeams) {
    const hasWon = (team: number) => winners.filter((seat) => seat % 2 === team).length === 2;
    return seats.some(({ state }) => state === 'left') || [0, 1].some(hasWon);
  }
  const players = seats.filter(({ state }) => state !== 'empty').length;
  return winners.length >= (players > 2 ? 2 : 1) || seats.filter(isIn).length < 2;
}

function end(match: Match): void {
  match.phase = 'over';
  match.turn = NOBODY;
  match.thrown = undefined;
}

function rollAgain(match: Match): void {
  match.phase = 'roll';
  match.thrown = undefined;
}

/** The next seat clockwise that still plays. Its shield ends. */
function passTurn({ match, happened }: Turn): void {
  const { seats } = match;
  rollAgain(match);
  match.faces = [];
  do match.turn = (match.turn + 1) % seats.length;
  while (seats[match.turn]?.state !== 'plays');
  const seat = seats[match.turn];
  if (seat?.shields === undefined) return;
  seat.shields = undefined;
  happened.push({ type: 'unshielded', seat: match.turn });
}

/** Seats by place: winners, then who came farthest, then who dropped out, the last one first. */
export function ranking(match: Match): number[] {
  const { seats, winners, losers, variant } = match;
  const taken = seats.flatMap(({ state }, seat) => (state === 'empty' ? [] : [seat]));
  const progress = (number: number) => {
    const seat = seats[number];
    if (!seat || seat.state === 'left') return Number.NEGATIVE_INFINITY;
    // Captures count only where stars win.
    const stars = variant.stars ? starsOf(match, seat) : 0;
    return seat.tokens.reduce((sum, index) => sum + index, 0) + stars * 1000;
  };
  const others = taken
    .filter((seat) => !winners.includes(seat) && !losers.includes(seat))
    .sort((one, other) => progress(other) - progress(one));
  // Who has all his tokens home in a team may leave it all the same.
  const places = [...new Set([...winners, ...others, ...[...losers].reverse()])];
  if (!variant.hasTeams) return places;
  // A team has one place, that of the pair with most tokens home.
  const score = (team: number) =>
    taken.filter((seat) => seat % 2 === team).reduce((sum, seat) => sum + progress(seat), 0);
  const best = score(0) >= score(1) ? 0 : 1;
  return [...places].sort((one, other) => Math.abs((one % 2) - best) - Math.abs((other % 2) - best));
}

/** A match whose seats can be changed without a trace in the given one. */
const copy = (match: Match): Match => ({
  ...match,
  seats: match.seats.map((seat) => ({ ...seat, tokens: [...seat.tokens], items: { ...seat.items } })),
  faces: [...match.faces],
  winners: [...match.winners],
  losers: [...match.losers],
});
