/** A message that the device shows later, while the game is closed. */
export interface Notice {
  title: string;
  content: string;
  /** Ms since 1970. */
  fireTime: number;
}

/**
 * What the program that holds the game does for it. The members serve a plain page; the Android
 * application and the Instant Games host put their own in their place at boot.
 */
export const host = {
  /** Whether this is the Instant Games build; its page sets the flag before any script runs. */
  isInstantGame: (): boolean => Reflect.get(globalThis, 'mirvo-boot-config-isInFacebook') === true,

  /** Version name of the installed Android package; absent elsewhere. */
  packageVersion: (): string | undefined => undefined,

  /** Shows a page beside the game. */
  openPage: (address: string): void => {
    globalThis.open?.(address, '_blank', 'noopener');
  },

  /** Leaves a page to the browser around the game. A game that stands by itself stays open beside it. */
  openPageOutside: (address: string): void => {
    globalThis.open?.(address, window.parent === window ? '_blank' : '_parent', 'noopener');
  },

  /** Whether the device has a store of its own, in which the game can be rated. */
  hasStore: (): boolean => false,

  /** Opens the game's page in the device's own store; false where there is none. */
  openStore: (): boolean => false,

  /** Has the device show these messages, in place of all earlier ones. */
  setNotices: (_notices: Notice[]): void => {},

  /** Reads what the host keeps for this player, by key. A plain page keeps nothing. */
  readPlayerData: (_keys: string[]): Promise<Record<string, unknown>> =>
    Promise.reject(new Error('this host keeps no data of players')),

  /** Has the host keep these values for this player. */
  writePlayerData: (_entries: Record<string, unknown>): Promise<void> =>
    Promise.reject(new Error('this host keeps no data of players')),

  /** Whether the game can be put on the device's home screen, and the request to do so. */
  canCreateShortcut: async (): Promise<boolean> => false,
  createShortcut: async (): Promise<void> => {},

  /** Ids of the player's friends at the Instant Games host who play, too. */
  connectedPlayers: async (): Promise<string[]> => [],

  /** Asks the player whether the game's bot may write to him, where the host lets it; tells whether it may. */
  subscribeBot: async (): Promise<boolean> => false,

  /** Tells the host's own statistics of an event. */
  logEvent: (_name: string, _value: number, _details: Record<string, string>): void => {},

  /** Tells the analytics what the player did; dropped where there are none. */
  notifyReport: (_type: number, _subtype: number, ..._values: (string | number)[]): void => {},

  /** Lets the player send a picture (a JPEG data address) and a link to somebody, where the device can. */
  sharePicture: async (picture: string, link: string): Promise<void> => {
    const content = await (await fetch(picture)).blob();
    const files = [new File([content], 'picture.jpg', { type: content.type })];
    if (navigator.canShare?.({ files })) await navigator.share({ files, text: link });
    else await navigator.share({ url: link });
  },

  /** Has the game start anew, with the newest code that its page can get. */
  restart: (): void => {
    globalThis.location?.reload();
  },

  /** Brings the newest version. A page always starts with it; an application gets it from its store. */
  update: (): void => host.restart(),

  /** Ends the game, as far as the host lets it. */
  quit: (): void => {
    globalThis.close?.();
    // A page that the player has opened himself cannot be closed, but left.
    globalThis.history?.go(-1 - Number(globalThis.history.state));
  },
};

/** Ends the game, as far as the host lets it. */
export function OnExitGame(): void {
  host.quit();
}
