/** The lucky wheel. The servers turn it. */
export const SharePresentModel = {
  /** The wheel is on offer. */
  isShowLottery: (): boolean => false,
  /** Turns are left. */
  isLottery: (): boolean => false,
};
