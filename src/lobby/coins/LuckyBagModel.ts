/** The older help for players without coins, which is earned by watching videos and sharing. A plain page has neither. */
export const LuckyBagModel = {
  /** The offer is made because somebody could not pay his stake. */
  isShowNotEnoughCoins: false,
  /** Finds out whether any of it is left today; `isCheck` offers nothing. */
  reqQueryDiBaoADInfo(_isCheck = false): void {},
  /** Whether all of it is used up. */
  getIsDiBaoOver: (): boolean => true,
  showDiBao(): void {},
};
