export interface MapEntry<Key, Value> {
  key: Key;
  value: Value;
}

/** The number 7 and the text "7" are one key, and so are null and undefined. */
export function looselyEqual(one: unknown, other: unknown): boolean {
  // biome-ignore lint/suspicious/noDoubleEquals: ids come as numbers from the server and as texts from storage
  return one == other;
}

/** A small ordered map. Its JSON form is kept in the player's storage: `{"_elements": [{"key", "value"}]}`. */
export class SelfMap<Key, Value> {
  /** `_elements`: the entries of a stored map, taken over as they are. */
  constructor(private readonly _elements: MapEntry<Key, Value>[] = []) {}

  get elements(): MapEntry<Key, Value>[] {
    return this._elements;
  }

  get size(): number {
    return this._elements.length;
  }

  /** Replaces the value in its place, or appends it. */
  set(key: Key, value: Value): void {
    const entry = this.find(key);
    if (entry) entry.value = value;
    else this._elements.push({ key, value });
  }

  get(key: Key): Value | null {
    return this.find(key)?.value ?? null;
  }

  has(key: Key): boolean {
    return this.find(key) !== undefined;
  }

  delete(key: Key): boolean {
    const index = this._elements.findIndex((entry) => looselyEqual(entry.key, key));
    if (index >= 0) this._elements.splice(index, 1);
    return index >= 0;
  }

  clear(): void {
    this._elements.length = 0;
  }

  keys(): Key[] {
    return this._elements.map((entry) => entry.key);
  }

  values(): Value[] {
    return this._elements.map((entry) => entry.value);
  }

  /** Calls back with each entry, those added meanwhile included. */
  forEach(
    callback: (entry: MapEntry<Key, Value>, index: number, map: this) => unknown,
    receiver?: unknown,
  ): void {
    for (let i = 0; i < this._elements.length; i++) {
      callback.call(receiver, this._elements[i] as MapEntry<Key, Value>, i, this);
    }
  }

  private find(key: Key): MapEntry<Key, Value> | undefined {
    return this._elements.find((entry) => looselyEqual(entry.key, key));
  }
}
