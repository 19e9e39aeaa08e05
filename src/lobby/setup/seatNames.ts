import { textOf } from '@/text';
import type { SeatNames } from './localSeats';

/** The names of players who have none, in the player's language. */
export const seatNames: SeatNames = {
  player: (number) => textOf('label_text.Scene_local_PlayerName1').replace('1', String(number)),
  computer: (number) => `${textOf('label_text.Scene_Computer_Title')}${number}`,
};
