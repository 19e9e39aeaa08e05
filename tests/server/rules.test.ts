import { describe, expect, test } from 'vitest';
import { seededRandom } from '@/base/random';
import { BASE } from '../../server/game/boards';
import {
  type Carried,
  type Draw,
  isHome,
  isShielded,
  type Match,
  NOBODY,
  starsOf,
  type Variant,
} from '../../server/game/match';
import { newMatch } from '../../server/game/newMatch';
import {
  type Action,
  choicesOf,
  type Happening,
  type House,
  play,
  playedBy,
  Refusal,
  ranking,
} from '../../server/game/play';
import { Mode, playModeOf } from '../../server/game/rooms';

const chance = (seed: number): Draw => {
  const next = seededRandom(seed);
  return (low, high) => low + Math.floor(next() * (high - low + 1));
};

const house: House = { draw: chance(1), canPay: () => true };
const classic: Variant = { board: 'classic', seats: 4 };

/** A match in which these tokens stand on their paths; the others are in their bases, and seat 0 is on turn. */
function laid(variant: Variant, tokens: Record<number, number[]>): Match {
  const taken = Array.from({ length: variant.seats }, (_, seat) => seat);
  const match = newMatch(variant, taken, chance(2));
  match.turn = 0;
  match.seats.forEach((seat, number) => {
    seat.tokens = [...(tokens[number] ?? []), BASE, BASE, BASE, BASE].slice(0, 4);
  });
  return match;
}

function acted(match: Match, ...actions: Action[]): { match: Match; happened: Happening[] } {
  const happened: Happening[] = [];
  let now = match;
  for (const action of actions) {
    const outcome = play(now, action, house);
    if ('refusal' in outcome) throw new Error(`${action.type} refused: ${outcome.refusal}`);
    now = outcome.match;
    happened.push(...outcome.happened);
  }
  return { match: now, happened };
}

const roll = (face: number, item?: Carried): Action => ({ type: 'roll', seat: 0, face, item });

describe('a throw', () => {
  test.each([
    ['moves nothing out of a full base', [], [roll(5)], 'skip 1', 1],
    ['of six asks which token comes out', [], [roll(6)], '', 0],
    ['of six takes the last one out by itself', [56, 56, 55], [roll(6)], 'launched 3', 0],
    ['moves the only token by itself', [10], [roll(5)], 'moved 0 to 15', 1],
    ['moves one of two on the same square', [10, 10], [roll(5)], 'moved 0 to 15', 1],
    ['leaves a choice between two squares', [10, 12], [roll(5)], '', 0],
    ['of six leaves a choice between base and board', [10], [roll(6)], '', 0],
    ['of six earns another one', [10, 56, 56, 56], [roll(6)], 'moved 0 to 16', 0],
    ['that leads home earns another one', [51, 56], [roll(5)], 'moved 0 to 56', 0],
    ['that overshoots is lost', [55, 56, 56, 56], [roll(2)], 'skip 1', 1],
  ])('%s', (_, tokens, actions, what, next) => {
    const { match, happened } = acted(laid(classic, { 0: tokens }), ...actions);
    const told = happened.map((event) => {
      if (event.type === 'rolled') return event.skip ? `skip ${event.skip}` : '';
      if (event.type === 'moved') return `moved ${event.token} to ${event.index}`;
      return event.type === 'launched' ? `launched ${event.token}` : event.type;
    });
    expect(told.filter(Boolean).join()).toBe(what);
    expect(match.turn).toBe(next);
  });

  test('is lost when it is the third six of a turn', () => {
    const { match, happened } = acted(laid(classic, { 0: [3, 56, 56, 56] }), roll(6), roll(6), roll(6));
    expect(happened.at(-1)).toMatchObject({ type: 'rolled', skip: 2, next: 1 });
    expect(match.seats[0]?.tokens[0]).toBe(15);
  });

  test('can be undone until it is accepted, and shows the roller alone what would follow', () => {
    const open = acted(laid(classic, { 0: [10] }), { type: 'roll', seat: 0, face: 5, canUndo: true });
    expect(open.happened).toMatchObject([{ type: 'rolled', face: 5, isOpen: true, next: 0 }]);
    expect(open.match.seats[0]?.tokens[0]).toBe(10);
    const undone = acted(open.match, { type: 'undo', seat: 0, face: 2 }, { type: 'accept', seat: 0 });
    expect(undone.match.seats[0]?.tokens[0]).toBe(12);
  });

  test('belongs to the seat on turn, once', () => {
    const match = laid(classic, { 0: [10, 12] });
    const refusals = (now: Match, ...actions: Action[]) =>
      actions.map((action) => (play(now, action, house) as { refusal?: number }).refusal);
    const { notOnTurn, hasRolled, notRolled, noItem, wrongToken } = Refusal;
    const move = (token: number, seat = 0): Action => ({ type: 'move', seat, token });
    expect(refusals(match, { ...roll(1), seat: 1 } as Action, move(0), roll(1, 2))).toEqual([
      notOnTurn,
      notRolled,
      noItem,
    ]);
    const rolled = acted(match, roll(1)).match;
    expect(
      refusals(rolled, roll(1), move(3), move(-1), move(0, 1), { type: 'launch', seat: 0, token: 3 }),
    ).toEqual([hasRolled, wrongToken, wrongToken, notOnTurn, wrongToken]);
  });
});

// Seat 0 comes to ring square 20; seat 1 has it at index 7, seat 2 at 46, seat 3 at 33.
describe('a capture', () => {
  test.each([
    ['takes a lone opponent', { 1: [7] }, [1], 0],
    ['takes one of each of two opponents', { 1: [7], 3: [33] }, [1, 3], 0],
    ['spares two that stand together', { 1: [7, 7] }, [], 1],
    ['takes the third beside two', { 1: [7, 7], 3: [33] }, [3], 0],
  ])('%s', (_, tokens, captured, next) => {
    const { match, happened } = acted(laid(classic, { ...tokens, 0: [16] }), roll(4));
    const moved = happened.find(({ type }) => type === 'moved');
    expect(moved).toMatchObject({
      index: 20,
      captured: captured.map((seat) => ({ seat, tokens: [0] })),
      next,
    });
    for (const seat of captured) expect(match.seats[seat]?.tokens[0]).toBe(BASE);
    expect(match.seats[0]?.captures).toBe(captured.length);
  });

  test('spares everybody on a safe square, and a shield until its owner is on turn', () => {
    const safe = acted(laid(classic, { 0: [17], 1: [8] }), roll(4));
    expect(safe.match.seats[1]?.tokens[0]).toBe(8);
    const shielded = laid(classic, { 0: [16], 1: [7] });
    if (shielded.seats[1]) shielded.seats[1].shields = 1;
    const { match, happened } = acted(shielded, roll(4));
    expect(happened).toMatchObject([
      { type: 'rolled' },
      { type: 'moved', captured: [], shielded: [{ seat: 1, tokens: [0] }], next: 1 },
      { type: 'unshielded', seat: 1 },
    ]);
    expect(match.seats[1]?.tokens[0]).toBe(7);
  });

  test('spares the tokens that a player at home has shielded for his partner', () => {
    const match = laid(
      { ...classic, hasTeams: true, hasItems: true },
      { 0: [56, 56, 56, 56], 1: [3], 2: [46, 0] },
    );
    match.items = [];
    if (match.seats[0]) match.seats[0].items[4] = 1;
    const moved = acted(match, { type: 'shield', seat: 0 }, roll(1), { type: 'move', seat: 0, token: 1 });
    const { happened } = acted(moved.match, { ...roll(4), seat: 1 } as Action);
    expect(happened.at(-1)).toMatchObject({ captured: [], shielded: [{ seat: 2, tokens: [0] }] });
  });

  test('a player who has come home behind his shield can raise another one for his partner', () => {
    const match = laid({ ...classic, hasTeams: true, hasItems: true }, { 0: [56, 56, 56, 50], 2: [46] });
    match.items = [];
    if (match.seats[0]) match.seats[0].items[4] = 2;
    const shield: Action = { type: 'shield', seat: 0 };
    const { match: home } = acted(match, shield, roll(6), shield);
    expect([0, 2].map((seat) => isShielded(home, seat))).toEqual([false, true]);
  });

  test('spares partners, and they protect each other', () => {
    const teams = { ...classic, hasTeams: true };
    expect(acted(laid(teams, { 0: [16], 2: [46] }), roll(4)).match.seats[2]?.tokens[0]).toBe(46);
    expect(acted(laid(teams, { 0: [16], 1: [7], 3: [33] }), roll(4)).match.seats[1]?.tokens[0]).toBe(7);
  });

  test('puts out who cannot pay for it', () => {
    const match = laid({ ...classic, seats: 2, hasBounty: true }, { 0: [29], 1: [7, 20] });
    const outcome = play(match, roll(4), { ...house, canPay: () => false });
    expect(outcome).toMatchObject({ match: { phase: 'over', turn: NOBODY } });
    expect('match' in outcome && ranking(outcome.match)).toEqual([0, 1]);
  });
});

test('the team that has all its tokens home has won, however many the other one has captured', () => {
  const whole = [56, 56, 56, 56];
  const match = laid({ ...classic, hasTeams: true }, { 0: [50, 56, 56, 56], 1: whole, 2: whole });
  match.winners = [1, 2];
  Object.assign(match.seats[1] ?? {}, { captures: 9 });
  expect(ranking(acted(match, roll(6)).match)).toEqual([2, 0, 1, 3]);
});

test('of those who have lost the one whose tokens came farther stands first, however many the other has captured', () => {
  const whole = [56, 56, 56, 56];
  const match = laid(classic, { 0: [50, 56, 56, 56], 1: whole, 2: [30], 3: [56, 56, 56, 50] });
  match.winners = [1];
  Object.assign(match.seats[2] ?? {}, { captures: 5 });
  expect(ranking(acted(match, roll(6)).match)).toEqual([1, 0, 3, 2]);
});

test('an item is picked up where a token stops, lies elsewhere then, and works on the next throw', () => {
  const power = { ...classic, hasItems: true };
  const match = laid(power, { 0: [10] });
  match.items = [
    { square: 12, kind: 2 },
    { square: 15, kind: 1 },
  ];
  const picked = acted(match, roll(5));
  expect(picked.happened.at(-1)).toMatchObject({ type: 'moved', picked: 1, next: 0 });
  expect(picked.match.items.map(({ kind }) => kind)).toEqual([2, 1]);
  expect(picked.match.items[1]?.square).not.toBe(15);
  match.items.pop();
  const carrying = acted(match, roll(2)).match;
  carrying.turn = 0;
  const { happened } = acted(carrying, roll(6, 2));
  expect(happened).toMatchObject([
    { face: 6, steps: 12, item: 2 },
    { type: 'moved', index: 24, next: 0 },
  ]);
});

const variants: [string, Variant][] = [
  ['two', { board: 'classic', seats: 2 }],
  ['four', { board: 'classic', seats: 4, hasBounty: true }],
  ['power', { board: 'classic', seats: 4, hasItems: true }],
  ['small board', { board: 'small', seats: 2, hasItems: true, stars: 3 }],
  ['two against two', { board: 'classic', seats: 4, hasTeams: true, hasItems: true }],
];

test.each(variants)('whole matches end as they should: %s', (_, variant) => {
  for (let seed = 0; seed < 25; seed++) {
    const draw = chance(seed);
    const taken = Array.from({ length: variant.seats }, (_, seat) => seat);
    let match = newMatch(variant, taken, draw);
    let steps = 0;
    while (match.phase !== 'over' && steps++ < 5000) {
      const before = JSON.stringify(match);
      const { turn: seat, phase } = match;
      const { moves, launches } = choicesOf(match);
      const owned = match.seats[seat]?.items ?? { 2: 0, 3: 0, 4: 0 };
      const item = owned[2] ? 2 : owned[3] ? 3 : undefined;
      const pick = draw(0, moves.length + launches.length - 1);
      const action: Action =
        phase === 'roll'
          ? { type: 'roll', seat, face: draw(1, 6), item }
          : pick < moves.length
            ? { type: 'move', seat, token: moves[pick] ?? -1 }
            : { type: 'launch', seat, token: launches[pick - moves.length] ?? -1 };
      const outcome = play(match, action, { draw, canPay: () => draw(0, 9) > 0 });
      if (JSON.stringify(match) !== before) throw new Error(`${action.type} changed the state it was given`);
      if ('refusal' in outcome) throw new Error(`${action.type} refused: ${outcome.refusal}`);
      match = outcome.match;
    }
    expect(match).toMatchObject({ phase: 'over', turn: NOBODY });
    const places = ranking(match);
    expect([...places].sort()).toEqual(taken);
    const best = match.seats[places[0] ?? -1];
    if (!best) throw new Error('nobody has won');
    const hasDone = variant.stars
      ? starsOf(match, best) >= variant.stars
      : best.tokens.every((index) => isHome(match, index));
    expect(hasDone || variant.hasBounty).toBe(true);
    if (variant.hasTeams) {
      expect((places[0] ?? 0) % 2).toBe((places[1] ?? 0) % 2);
      expect(playedBy(match, places[0] ?? 0)).not.toBe(places[0]);
    }
  }
});

test.each([
  [Mode.classic, 2, {}, 1],
  [Mode.classic, 4, {}, 2],
  [Mode.power, 4, { hasItems: true }, 4],
  [Mode.teams, 4, { hasTeams: true }, 5],
  [Mode.friends, 4, {}, 7],
  [Mode.friends, 4, { hasItems: true, hasTeams: true }, 10],
])('mode %i of %i players with %o is remembered among friends as %i', (mode, players, variant, expected) => {
  expect(playModeOf({ mode, players }, variant)).toBe(expected);
});
