/** The squares of each quarter of the board as the server numbers them, from 1; the lists agree place by place. */
export type Quarters = readonly (readonly number[])[];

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
