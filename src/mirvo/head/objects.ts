import { platform } from '../platform';

type Tree = Record<string, unknown>;
// biome-ignore lint/suspicious/noExplicitAny: a class with whatever arguments it takes
type Class = abstract new (...args: any[]) => object;

/** Makes `child` a subclass of `parent`. */
export function inherits(child: Class, parent: Class): void {
  Object.setPrototypeOf(child, parent);
  Object.setPrototypeOf(child.prototype, parent.prototype);
}

/** Makes `child` a subclass of `parent` and constructs one. */
export function createInheritObject<Child extends object, Args extends unknown[]>(
  child: new (...args: Args) => Child,
  parent: Class,
  ...args: Args
): Child {
  inherits(child, parent);
  return new child(...args);
}

export function argumentToArray<Item>(args: ArrayLike<Item>): Item[] {
  return Array.from(args);
}

/**
 * Calls `visitor` for each key until it returns true. `sorted`: in ascending order;
 * `numeric`: the keys are passed, and ordered, as whole numbers.
 */
export function iterateObject<Value>(
  map: Record<string, Value>,
  visitor: (key: string | number, value: Value, index: number) => unknown,
  sorted = false,
  numeric = false,
): void {
  const entries = Object.entries(map).map(([key, value]) => ({
    key: numeric ? Number.parseInt(key, 10) : key,
    value,
  }));
  if (sorted) entries.sort((a, b) => (a.key < b.key ? -1 : a.key > b.key ? 1 : 0));
  entries.some(({ key, value }, index) => visitor(key, value, index) === true);
}

export function getObjectKeys(map: object): string[] {
  return Object.keys(map);
}

/** Removes the listed keys, all when there is no list, and returns how many it was given. */
export function clearKeysForObject(map: Tree, keys: readonly string[] = Object.keys(map)): number {
  for (const key of keys) delete map[key];
  return keys.length;
}

/** Visits every value that is no map or list, depth first; its path is the keys joined by points. */
export function objectWalk(
  map: object,
  visitor: (path: string, value: unknown) => void,
  sorted = false,
  above = '',
): void {
  iterateObject(
    map as Tree,
    (key, value) => {
      const path = above + key;
      if (typeof value === 'object' && value !== null) objectWalk(value, visitor, sorted, `${path}.`);
      else visitor(path, value);
    },
    sorted,
  );
}

/** A present value that is no list becomes a list of one. */
export function arrayify<Value>(value: Value | Value[]): Value | Value[] {
  return value && !Array.isArray(value) ? [value] : value;
}

/** Runs `work` after the work in progress. */
export function callOnNextUpdate(work: () => void): void {
  platform.setTimeout(work, 0);
}
