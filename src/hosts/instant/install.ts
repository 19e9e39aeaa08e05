/// <reference types="facebook-instant-games" />
import { host } from '@/core/util/host';

/** What the page around the game offers, beside the host's own kit. */
interface HostPage {
  /** Shows another page inside this one: the host lets no window open. */
  openPageInWebview(address: string): void;
}

/** Has the game use the Instant Games host that its page runs in. */
export function installInstantHost(): void {
  const { player } = FBInstant;
  Object.assign(host, {
    openPage: (address: string) => (globalThis as unknown as HostPage).openPageInWebview(address),
    readPlayerData: (keys: string[]) => player.getDataAsync(keys),
    writePlayerData: async (entries: Record<string, unknown>) => {
      await player.setDataAsync(entries);
    },
    canCreateShortcut: () => FBInstant.canCreateShortcutAsync(),
    createShortcut: () => FBInstant.createShortcutAsync(),
    connectedPlayers: async () => (await player.getConnectedPlayersAsync()).map((friend) => friend.getID()),
    subscribeBot: async () => {
      if (!(await player.canSubscribeBotAsync())) return false;
      await player.subscribeBotAsync();
      return true;
    },
    logEvent: (name: string, value: number, details: Record<string, string>) => {
      FBInstant.logEvent(name, value, details);
    },
    quit: () => FBInstant.quit(),
  } satisfies Partial<typeof host>);
}
