import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { ActivityReply } from './webServices';

/** What an activity's service says when all went well. */
const DONE = '成功';

/** The first member that a value lacks, or has of another kind than the example. Lists hold values like their one row. */
function flawIn(value: unknown, example: unknown, place: string): string | undefined {
  if (Array.isArray(example)) {
    if (!Array.isArray(value)) return place;
    return firstOf(value.entries(), ([index, row]) => flawIn(row, example[0], `${place}[${index}]`));
  }
  if (typeof value !== typeof example || value === null) return place;
  if (typeof example !== 'object') return undefined;
  return firstOf(Object.entries(example as object), ([name, part]) =>
    flawIn(Reflect.get(value as object, name), part, `${place}.${name}`),
  );
}

function firstOf<Item, Found>(items: Iterable<Item>, look: (item: Item) => Found | undefined) {
  for (const item of items) {
    const found = look(item);
    if (found !== undefined) return found;
  }
  return undefined;
}

/** What a web service has answered, when it has all that the example has; else the log says what is wrong. */
export function readReply<Reply>(reply: unknown, example: Reply): Reply | undefined {
  const flaw = flawIn(reply, example, 'reply');
  if (flaw === undefined) return reply as Reply;
  MirvoFacade.getLogger().error(`a web service has answered without a usable ${flaw}`);
  return undefined;
}

/** The same, if an activity's service did what it was asked for. */
export function granted<Reply>(
  result: number,
  reply: ActivityReply | undefined,
  example: Reply,
): Reply | undefined {
  return result === 0 && reply?.msg === DONE ? readReply(reply, example) : undefined;
}
