/**
 * Reads a table of named numbers. A line gives the number of its first name; the names behind it
 * count on from there. A line without names (`1500,1520-1527`) holds numbers that belong to other
 * products; they are called by their number. `#` begins a remark.
 */
export function numbered<const Text extends string>(text: Text, reservedPrefix = ''): Numbered<Text> {
  const table: Record<string, number> = Object.create(null);
  for (const line of text.split('\n')) {
    if (line === '' || line.startsWith('#')) continue;
    const [numbers = '', ...names] = line.split(' ');
    names.forEach((name, index) => {
      table[name] = Number(numbers) + index;
    });
    if (names.length > 0) continue;
    for (const range of numbers.split(',')) {
      const [first = 0, last = first] = range.split('-').map(Number);
      for (let value = first; value <= last; value++) table[reservedPrefix + value] = value;
    }
  }
  return Object.freeze(table) as Numbered<Text>;
}

export type Numbered<Text extends string> = { readonly [Name in Names<Text>]: number };

type Names<Text extends string, Found = never> = Text extends `${infer Line}\n${infer Rest}`
  ? Names<Rest, Found | NamesOfLine<Line>>
  : Found | NamesOfLine<Text>;

type NamesOfLine<Line extends string> = Line extends `#${string}`
  ? never
  : Line extends `${number} ${infer Rest}`
    ? Words<Rest>
    : never;

type Words<Text extends string, Found = never> = Text extends `${infer Word} ${infer Rest}`
  ? Words<Rest, Found | Word>
  : Found | Text;
