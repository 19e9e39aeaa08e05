/** What a designer may change about tables and matches. Times in ms unless said otherwise. */
export const tableSettings = {
  /** For so long running matches may go on when the servers are to end. */
  lastMatches: 1_800_000,
  /** At once; their ids have two bytes. */
  mostTables: 32_000,
  /** Computer players take the free seats of a stake table after this time. */
  computersJoinAfter: 3000,
  areComputersOn: true,
  /** From the last player's coming to the first roll. */
  startDelay: 3000,
  /** For so long a match may have begun without a player who was not heard there: his game may not know of it yet. */
  arrival: 30_000,
  /** Who leaves in that time has his stake back: after the first roll so often a day, which no honest line reaches. */
  excusesPerDay: 10,
  /** Seconds that a player has for his roll and for his choice. */
  castSeconds: 10,
  moveSeconds: 10,
  /** What the way of the messages may take of them. */
  grace: 2000,
  /** Seconds of automatic play after which the game asks whether the player is still there. */
  dullSeconds: 870,
  /** How long the game shows a roll, a token that comes out, and each step. */
  show: { roll: 900, launch: 300, step: 250 },
  /** How long a computer player thinks. */
  thinking: 1000,
  /** At most this often somebody at a table hears from a computer player. */
  talkPause: 20_000,
  undo: {
    /** Gems that the first and second undo of a match cost. */
    prices: [1, 2],
    /** Seconds for which a roll can be undone. */
    seconds: 2,
    /** A tap at the last moment still counts. */
    grace: 500,
  },
  store: {
    /** Cards that the first, second and third item of a kind cost. */
    prices: [10, 20, 40],
  },
  /** Stars for a capture, for a token that comes home, and to win on the small board. */
  stars: { capture: 1, home: 1, win: 3 },
  /** Coins for a video after a match that was won or lost, and how many videos a day are paid. */
  video: { won: 1000, lost: 500, perDay: 5 },
  /** For so long players may ask for another match at the same table; the others wait as long for one of them. */
  again: { stay: 30_000, wait: 10_000 },
  /** For so long after a match the room of a team opens again for its members. */
  reunion: 3_600_000,
  /** For so long a player without a link keeps his wish for a seat, his team, and his place among friends. */
  patience: 60_000,
  /** Seconds for which friends can wait in their room. */
  roomSeconds: 600,
  /** For so long their owner may be without a link at his result, where videos are offered. Later he has left. */
  videoSeconds: 120,
  /**
   * Seconds for which friends wait for one who is not ready, of which a fifth is forgotten meanwhile. His game says that he
   * is as soon as he sits. Who is away has more time.
   */
  lateness: { perSecond: 0.2, burst: 25 },
  /**
   * Numbers of friends' rooms that lead nowhere: whoever could try many would find all rooms. Of a class that plays in
   * one home each may mistype several times.
   */
  wrongNumbers: {
    player: { perSecond: 1 / 300, burst: 20 },
    home: { perSecond: 0.5, burst: 200 },
  },
};

export type TableSettings = typeof tableSettings;
