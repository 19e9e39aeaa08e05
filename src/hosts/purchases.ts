/** What every host says when the player has changed his mind. */
export const CANCELLED = -2;
/** He has paid, and the servers have not delivered it: they will, as soon as the host reaches them. */
export const NOT_DELIVERED_YET = -3;
