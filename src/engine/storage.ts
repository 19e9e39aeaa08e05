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

/** The player's own store on this device. */
export const storage: TextStore = {
  getItem: (key) => current.getItem(key),
  setItem: (key, value) => current.setItem(key, value),
  removeItem: (key) => current.removeItem(key),
  keys: () => current.keys(),
};

/** Chooses the store behind `storage`; the page hands in the browser's. */
export function setStorage(next: TextStore): void {
  current = next;
}
