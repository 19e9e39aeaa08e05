import { expect, test } from 'vitest';
import { seededRandom } from '@/base/random';
import { nothing } from '../../server/game/Bank';
import { ringSquare } from '../../server/game/boards';
import { careAgainst, chooseAs, showsCare } from '../../server/game/computers';
import { boardOf, type Draw, isHome, Kind, type Match } from '../../server/game/match';
import { newMatch } from '../../server/game/newMatch';
import { type Action, choicesOf, play, ranking } from '../../server/game/play';
import type { Room } from '../../server/game/rooms';
import { hitsAt } from '../../server/game/squares';

const random = seededRandom(3);
const draw: Draw = (low, high) => low + Math.floor(random() * (high - low + 1));

/** Captures when he can, then brings a token out, else runs with the first one. */
function chooseAsMost(match: Match): Action {
  const { turn: seat, thrown } = match;
  const { moves, launches } = choicesOf(match);
  const own = match.seats[seat];
  const at = (token: number) => own?.tokens[token] ?? 0;
  const captures = (token: number) =>
    own && hitsAt(match, own, at(token) + (thrown?.steps ?? 0)).captured.length > 0;
  const [launch] = launches;
  const hit = moves.find(captures);
  if (hit === undefined && launch !== undefined) return { type: 'launch', seat, token: launch };
  const [first = 0] = moves.toSorted((one, other) => at(other) - at(one));
  return { type: 'move', seat, token: hit ?? first };
}

/** Percent of classic matches of two that such a player wins after so many others. */
function wins(matches: number): number {
  const count = 500;
  let won = 0;
  for (let game = 0; game < count; game++) {
    let match = newMatch({ board: 'classic', seats: 2 }, [0, 1], draw);
    let shown = 0.5;
    while (match.phase !== 'over') {
      const { turn: seat } = match;
      const care = careAgainst({ ...nothing, matches }, { stake: 2000 } as Room, shown);
      const choose = () => (seat === 0 ? chooseAsMost(match) : chooseAs(match, care, draw));
      const action = match.phase === 'roll' ? { type: 'roll' as const, seat, face: draw(1, 6) } : choose();
      if (!action) throw new Error('a computer player does not know what to do');
      const isCareful = seat === 0 && action.type !== 'roll' ? showsCare(match, action) : undefined;
      if (isCareful !== undefined) shown = (shown + Number(isCareful)) / 2;
      const outcome = play(match, action, { draw, canPay: () => true });
      if ('refusal' in outcome) throw new Error(`refused with ${outcome.refusal}`);
      match = outcome.match;
    }
    if (ranking(match)[0] === 0) won++;
  }
  return (100 * won) / count;
}

test('most people win half of their matches at low stakes, and come to that in steps', () => {
  const [fourth = 0, seventh = 0, later = 0] = [3, 6, 50].map(wins);
  expect(fourth).toBeGreaterThan(seventh + 5);
  expect(seventh).toBeGreaterThan(later + 5);
  expect(Math.abs(later - 50)).toBeLessThan(6);
});

test('no computer player passes by a win', () => {
  const match = newMatch({ board: 'small', seats: 2, hasItems: true, stars: 3 }, [0, 1], draw);
  const [own, other] = match.seats;
  if (!own || !other) throw new Error('nobody is there');
  const home = [...Array(40).keys()].findIndex((index) => isHome(match, index));
  // One step brings the third token home, or another one away from three pursuers.
  own.tokens = [home, home, home - 1, 20];
  other.tokens = [-1, 2, 3, 4];
  Object.assign(match, { turn: 0, phase: 'move', thrown: { face: 1, steps: 1 } });
  for (const care of [-1, 0, 1]) expect(chooseAs(match, care, draw)).toMatchObject({ token: 2 });
});

test('who has chosen his roll uses it for what he chose it for', () => {
  const match = newMatch({ board: 'classic', seats: 2, hasItems: true }, [0, 1], draw);
  const [own] = match.seats;
  if (!own) throw new Error('nobody is there');
  own.tokens = [30, 5, -1, -1];
  const square = ringSquare(boardOf(match), own.corner, 7) ?? 0;
  match.items = [{ square, kind: Kind.lucky }];
  Object.assign(match, { turn: 0, phase: 'move', thrown: { face: 2, steps: 2 } });
  expect(chooseAs(match, 0, draw)).toMatchObject({ token: 0 });
  Object.assign(match, { thrown: { face: 2, steps: 2, item: Kind.control } });
  expect(chooseAs(match, 0, draw)).toMatchObject({ token: 1 });
});
