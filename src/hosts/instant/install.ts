/// <reference types="facebook-instant-games" />
import { promisedWithin } from '@/base/within';
import { host } from '@/core/util/host';

/** What the page around the game offers, beside the host's own kit. */
interface HostPage {
  /** Shows another page inside this one: the host lets no window open. */
  openPageInWebview(address: string): void;
}

/** Ms that the host may take for what it does by itself; a player who is asked may take his time. */
const PATIENCE = 10_000;
const soon = <Answer>(answer: Promise<Answer>) => promisedWithin(PATIENCE, answer);

/** Has the game use the Instant Games host that its page runs in. */
export function installInstantHost(): void {
  const { player } = FBInstant;
  Object.assign(host, {
    openPage: (address: string) => (globalThis as unknown as HostPage).openPageInWebview(address),
    readPlayerData: (keys: string[]) => soon(player.getDataAsync(keys)),
    writePlayerData: async (entries: Record<string, unknown>) => {
      await soon(player.setDataAsync(entries));
    },
    canCreateShortcut: () => soon(FBInstant.canCreateShortcutAsync()),
    createShortcut: () => FBInstant.createShortcutAsync(),
    connectedPlayers: async () =>
      (await soon(player.getConnectedPlayersAsync())).map((friend) => friend.getID()),
    subscribeBot: async () => {
      if (!(await soon(player.canSubscribeBotAsync()))) return false;
      await player.subscribeBotAsync();
      return true;
    },
    logEvent: (name: string, value: number, details: Record<string, string>) => {
      FBInstant.logEvent(name, value, details);
    },
    quit: () => FBInstant.quit(),
  } satisfies Partial<typeof host>);
}
