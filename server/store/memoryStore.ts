import type { Store } from './Store';

/** A store that lives as long as the program. */
export function memoryStore(): Store {
  const values = new Map<string, string>();
  /** What the running transaction replaced, newest last. */
  let replaced: [string, string | undefined][] | undefined;

  const write = (key: string, value: string | undefined) => {
    replaced?.push([key, values.get(key)]);
    if (value === undefined) values.delete(key);
    else values.set(key, value);
  };

  return {
    get: (key) => {
      const text = values.get(key);
      return text === undefined ? undefined : JSON.parse(text);
    },
    has: (key) => values.has(key),
    put: (key, value) => write(key, JSON.stringify(value)),
    remove: (key) => write(key, undefined),
    keys: (prefix, most) =>
      [...values.keys()]
        .filter((key) => key.startsWith(prefix))
        .sort()
        .slice(0, most),
    transaction(work) {
      const outer = replaced;
      const own: typeof replaced = [];
      replaced = own;
      try {
        const result = work();
        outer?.push(...own);
        return result;
      } catch (error) {
        replaced = undefined;
        for (const [key, value] of own.reverse()) write(key, value);
        throw error;
      } finally {
        replaced = outer;
      }
    },
  };
}
