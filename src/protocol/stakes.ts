/** What a row of the room table says of a stake. */
interface Stake {
  GameType: number;
  playerNum: number;
  /** Coins up to which it is meant; richer players are to play for a higher one. */
  maxbean: number;
}

/** Coins above which a stake is closed. Who has more than the table knows of could play nowhere, so there it is open. */
export function mostCoinsFor(stake: Stake, all: readonly Stake[]): number {
  const { GameType, playerNum, maxbean } = stake;
  const hasHigher = all.some(
    (other) => other.GameType === GameType && other.playerNum === playerNum && other.maxbean > maxbean,
  );
  return hasHigher ? maxbean : Number.POSITIVE_INFINITY;
}
