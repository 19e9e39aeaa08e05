/**
 * The server has counted other points than the board; nothing follows from it.
 * Servers of today never say so.
 */
export const EventPointMismatch = {
  DisposeEvent(): void {},
};
