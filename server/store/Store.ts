/** Keeps plain values under texts. Everything that one transaction changes is kept, or nothing of it. */
export interface Store {
  /** A copy of its own for each caller. */
  get<Value>(key: string): Value | undefined;
  has(key: string): boolean;
  put(key: string, value: unknown): void;
  remove(key: string): void;
  /** The keys that begin so, in order: all, or the first ones. */
  keys(prefix: string, most?: number): string[];
  /** Runs the work; when it throws, nothing that it wrote is kept. Transactions may hold others. */
  transaction<Result>(work: () => Result): Result;
}
