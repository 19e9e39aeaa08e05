import { readFileSync } from 'node:fs';

/** What tables hold as numbers; some write them as texts. */
export const numberKinds = {
  number: { what: 'a number', isOne: (value: unknown) => typeof value === 'number' },
  digits: {
    what: 'a number in quotes',
    isOne: (value: unknown) => typeof value === 'string' && /^-?\d+$/.test(value),
  },
};
type Kind = keyof typeof numberKinds;

/** A single value of a table: its column, such as "/shopItem/price", and its place, such as "/shopItem/12/price". */
interface Cell {
  column: string;
  place: string;
  value: unknown;
}

export function cellsOf(value: unknown, column = '', place = ''): Cell[] {
  if (typeof value !== 'object' || value === null) return [{ column, place, value }];
  // Rows are numbered, in a list or by their ids.
  return Object.entries(value).flatMap(([key, member]) =>
    cellsOf(member, /^\d+$/.test(key) ? column : `${column}/${key}`, `${place}/${key}`),
  );
}

/** The columns of numbers in the tables as they are released: the files themselves are the operator's to change. */
const released = new Map(
  readFileSync(new URL('./numbers.txt', import.meta.url), 'utf8')
    .split('\n')
    .map((line) => line.split(' ') as [column: string, kind: Kind]),
);

/** Throws when a table has something else where a number belongs: "500" added to 10 coins makes 10500 of them. */
export function checkNumbers(name: string, content: unknown): void {
  const cells = cellsOf(content);
  for (const { column, place, value } of cells) {
    const kind = released.get(name + column);
    if (kind && !numberKinds[kind].isOne(value))
      throw new Error(`${place} is ${JSON.stringify(value)}, not ${numberKinds[kind].what}`);
  }
  checkTimes(cells);
}

/** A time stands there twice: as a number, which counts, and as people read it, in UTC. Who changes one means both. */
function checkTimes(cells: readonly Cell[]): void {
  const values = new Map(cells.map(({ place, value }) => [place, value]));
  for (const [place, text] of values) {
    if (!place.endsWith('/time_string')) continue;
    const number = place.replace(/string$/, 'stamp');
    const seconds = Date.parse(`${text}Z`) / 1000;
    if (values.get(number) !== seconds)
      throw new Error(`${number} is ${values.get(number)}, but ${text} in UTC is ${seconds}`);
  }
}
