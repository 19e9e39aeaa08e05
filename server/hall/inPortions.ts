import type { Clock } from '@/base/clock';

/** So many at once, and ms until the next ones. */
const PORTION = 20;
const PAUSE = 5;

/** Does something for thousands, some at a time: others are served meanwhile. `done` follows on the last one. */
export function inPortions<Item>(
  clock: Clock,
  items: readonly Item[],
  work: (item: Item) => void,
  done = () => {},
): void {
  for (const item of items.slice(0, PORTION)) work(item);
  const rest = items.slice(PORTION);
  if (rest.length === 0) done();
  else clock.setTimeout(() => inPortions(clock, rest, work, done), PAUSE);
}
