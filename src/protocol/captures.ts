/** What a capture costs its victim and brings its captor, in coins, in the rooms where captures are paid for. */
export const captureCoins = (stake: number) => ({
  cost: Math.round(stake * 0.05),
  reward: Math.round(stake * 0.04),
});
