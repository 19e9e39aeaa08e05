/** The squares of each quarter of the board as the server numbers them, from 1; the lists agree place by place. */
export type Quarters = readonly (readonly number[])[];

export const classicQuarters: Quarters = [
  [5, 56, 45, 4, 55, 46, 3, 54, 47, 2, 53, 48, 1, 52, 49, 76, 51, 50],
  [18, 62, 6, 17, 61, 7, 16, 60, 8, 15, 59, 9, 14, 58, 10, 13, 12, 11],
  [31, 68, 19, 30, 67, 20, 29, 66, 21, 28, 65, 22, 27, 64, 23, 26, 25, 24],
  [44, 74, 32, 43, 73, 33, 42, 72, 34, 41, 71, 35, 40, 70, 36, 39, 38, 37],
];

export const smallQuarters: Quarters = [
  [2, 29, 24, 1, 28, 25, 40, 27, 26],
  [9, 32, 3, 8, 31, 4, 7, 6, 5],
  [16, 35, 10, 15, 34, 11, 14, 13, 12],
  [23, 38, 17, 22, 37, 18, 21, 20, 19],
];

/** The index of a server's square as the player on this device sees the board. */
export function localSquare(quarters: Quarters, square: number, ownSeat: number, playerNum: number): number {
  for (const [quarter, list] of quarters.entries()) {
    const place = list.indexOf(square + 1);
    if (place < 0) continue;
    // Two players sit opposite each other.
    const turned = playerNum === 2 && ownSeat === 1 ? quarter + 2 : quarter - ownSeat + 4;
    return (quarters[turned % 4]?.[place] ?? 1) - 1;
  }
  return 0;
}
