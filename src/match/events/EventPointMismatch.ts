/** The server has counted other points than the board; nothing follows from it. */
export const EventPointMismatch = {
  DisposeEvent(): void {},
};
