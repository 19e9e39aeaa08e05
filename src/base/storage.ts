/** A synchronous store of texts. A full store throws on `setItem`. */
export interface TextStore {
  getItem(key: string): string | null;
  setItem(key: string, value: string): void;
  removeItem(key: string): void;
  /** All keys, in a stable order. */
  keys(): string[];
}

/** A store that lives as long as the program. */
export function memoryStore(entries: Iterable<[string, string]> = []): TextStore {
  const texts = new Map(entries);
  return {
    getItem: (key) => texts.get(key) ?? null,
    setItem: (key, value) => void texts.set(key, String(value)),
    removeItem: (key) => void texts.delete(key),
    keys: () => [...texts.keys()].sort(),
  };
}

let current = memoryStore();
/** What a full store did not take. */
const refused = new Map<string, string>();

/** The player's own store on this device. What it is too full to keep, it gives back until the program ends. */
export const storage: TextStore = {
  getItem: (key) => refused.get(key) ?? current.getItem(key),
  setItem(key, value) {
    refused.set(key, value);
    current.setItem(key, value);
    refused.delete(key);
  },
  removeItem(key) {
    refused.delete(key);
    current.removeItem(key);
  },
  keys: () => [...new Set([...current.keys(), ...refused.keys()])].sort(),
};

/** Chooses the store behind `storage`; the page hands in the browser's. */
export function setStorage(next: TextStore): void {
  current = next;
  refused.clear();
}
