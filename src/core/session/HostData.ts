import { assign } from '@/base/assign';
import { host } from '@/core/util/host';
import { looselyEqual } from '@/core/util/SelfMap';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

/** Values by key, as the Instant Games host keeps them for a player. */
export type Entries = Record<string, unknown>;

const ATTEMPTS = 3;

/** The player's data at the Instant Games host. A failed access is tried again, three times in all. */
export class HostData {
  /** The entries read so far. */
  known: Entries = {};

  /** Stores the entries that differ from what is known; calls back whether they are stored. */
  async write(
    entries: Entries | undefined,
    done?: (stored: boolean) => void,
    attempts = ATTEMPTS,
  ): Promise<void> {
    if (!entries) {
      done?.(false);
      return;
    }
    const changed = Object.entries(entries).filter(([key, value]) => !this.holds(key, value));
    // They are no longer as they were read.
    for (const [key] of changed) delete this.known[key];
    const stored =
      changed.length === 0 ||
      (await attempt(() => host.writePlayerData(Object.fromEntries(changed)), attempts));
    MirvoFacade.getLogger().info(`setDataAsync changed = ${changed.length} stored = ${stored !== false}`);
    done?.(stored !== false);
  }

  /** Reads entries and keeps them. */
  async read(
    keys: string[],
    done?: (read: boolean, entries?: Entries) => void,
    attempts = ATTEMPTS,
  ): Promise<void> {
    const entries = await attempt(() => host.readPlayerData(keys), attempts);
    if (entries === false) {
      done?.(false);
      return;
    }
    MirvoFacade.getLogger().info(`getDataAsync keys = ${Object.keys(entries)}`);
    assign(this.known, entries);
    done?.(true, entries);
  }

  private holds(key: string, value: unknown): boolean {
    return Object.hasOwn(this.known, key) && looselyEqual(this.known[key], value);
  }
}

/** What the access gives; false when it failed each time. */
async function attempt<Result>(access: () => Promise<Result>, attempts: number): Promise<Result | false> {
  for (let left = attempts - 1; ; left--) {
    try {
      return await access();
    } catch (error) {
      MirvoFacade.getLogger().error(`player data of the host: attempts left = ${left} error = ${error}`);
      if (left <= 0) return false;
    }
  }
}
