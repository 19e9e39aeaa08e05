/** There is nothing to be had; clients only look whether it is 0. */
export const NOT_AVAILABLE = -1;

/** What rewards call the kinds of goods that coins and items are. */
export const COINS = 1;
export const PROPS = 7;
