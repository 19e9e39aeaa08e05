type Handler = (...args: never[]) => unknown;

interface Listener {
  type: string;
  handler: Handler;
  target: unknown;
  once: boolean;
  dead: boolean;
}

/** The listeners of one node, called in the order in which they came. */
export class Listeners {
  private list: Listener[] = [];

  has(type: string): boolean {
    return this.list.some((listener) => listener.type === type);
  }

  add(type: string, handler: Handler, target: unknown, once = false): void {
    this.list.push({ type, handler, target, once, dead: false });
  }

  /** Removes what matches all the given values; absent ones match everything. */
  remove(type?: string, handler?: Handler, target?: unknown): void {
    this.drop(
      (listener) =>
        (type === undefined || listener.type === type) &&
        (handler === undefined || listener.handler === handler) &&
        (target === undefined || listener.target === target),
    );
  }

  private drop(isMeant: (listener: Listener) => boolean): void {
    this.list = this.list.filter((listener) => {
      listener.dead ||= isMeant(listener);
      return !listener.dead;
    });
  }

  emit(type: string, args: unknown[]): void {
    // The list is replaced, never changed, by `remove`; `add` may only append: a fixed end is enough.
    const list = this.list;
    const end = list.length;
    for (let i = 0; i < end; i++) {
      const listener = list[i];
      if (!listener || listener.dead || listener.type !== type) continue;
      if (listener.once) this.drop((other) => other === listener);
      (listener.handler as (...values: unknown[]) => unknown).apply(listener.target, args);
    }
  }
}
