import { tableSettings } from './game/settings';

/** What an operator may change. Waits are in ms. */
export const defaultSettings = {
  /** Game servers and rooms are called by small numbers: on the wire they have two bytes. */
  gameServerId: 3001,

  /** A link is closed when it sends faster for long, or shows no ticket in time. */
  links: {
    messagesPerSecond: 50,
    burst: 300,
    ticketWait: 10_000,
    /** At most so many at once, in all and from one address. */
    most: 10_000,
    mostPerAddress: 1_000,
  },

  http: {
    requestsPerSecond: 20,
    burst: 200,
    longestBody: 65_536,
  },

  newPlayer: {
    coins: 10_000,
    gems: 20,
    itemCards: 0,
  },

  tables: tableSettings,

  /** Answers to requests that only tests and the developers' own machine may ask. */
  testSwitches: false,
};

export type Settings = typeof defaultSettings;
