// Portraits: those that a player can choose, and those of the computer players.
import { COMPUTERS, PLAYERS } from '../pieces/portrait.mjs';

export const playerHeads = { scale: 2, pictures: PLAYERS, sheets: { indian: /indian/, women: /women/, men: /man/ } };
export const computerHeads = { scale: 1.5, pictures: COMPUTERS };
