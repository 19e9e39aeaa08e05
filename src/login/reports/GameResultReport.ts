/** The results of computer games, counted by the servers. They count no game of a player who is not logged in. */
export const GameResultReport = {
  reportResult(_won: boolean): void {},

  /** Sends the results that wait; calls back when there are none. */
  reportByOfflineToOnline(nothingWaits: () => void): void {
    nothingWaits();
  },
};
