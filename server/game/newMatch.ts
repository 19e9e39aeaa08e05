import { BASE, cornerOf } from './boards';
import type { Draw, Match, Seat, Variant } from './match';
import { layItems } from './squares';

/** Tokens of a seat. */
const TOKENS = 4;

/** Lays the table for the seats that are taken. */
export function newMatch(variant: Variant, taken: readonly number[], draw: Draw): Match {
  const stock = variant.stars ? 1 : 0;
  const seats = Array.from({ length: variant.seats }, (_, seat): Seat => {
    const tokens = Array(TOKENS).fill(BASE);
    // Where stars are counted, two tokens are on their way already.
    if (variant.stars) tokens.fill(0, 0, 2);
    return {
      state: taken.includes(seat) ? 'plays' : 'empty',
      corner: cornerOf(variant.seats, seat),
      team: variant.hasTeams ? seat % 2 : seat,
      tokens,
      items: { 2: stock, 3: stock, 4: stock },
      hasGift: false,
      captures: 0,
      losses: 0,
      hasMoved: false,
    };
  });
  return {
    variant,
    seats,
    items: variant.hasItems ? layItems(variant.board, draw) : [],
    turn: taken[draw(0, taken.length - 1)] ?? 0,
    phase: 'roll',
    faces: [],
    winners: [],
    losers: [],
  };
}
