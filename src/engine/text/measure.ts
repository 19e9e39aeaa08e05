import tables from './widths.json';

/** Widths of neighbouring characters in hundredths of the text's size: for the weight 600, then for 800. */
export interface WidthTable {
  first: number;
  widths: number[][];
}

/** The width of a text as a multiple of its size. */
export type Measure = (text: string, weight: number, italic: boolean) => number;

/** Of characters that the game's fonts do not have: most are signs or ideographs. */
const OTHER_WIDTH = 1;

/** Adds up the widths of the characters, much as the fonts would set them. */
const fromTables: Measure = (text, weight) => {
  let width = 0;
  for (const character of text) {
    const code = character.codePointAt(0) as number;
    const table = tables.find(
      ({ first, widths }) => code >= first && code < first + (widths[0]?.length ?? 0),
    );
    width += table ? (table.widths[weight > 700 ? 1 : 0]?.[code - table.first] ?? 0) / 100 : OTHER_WIDTH;
  }
  return width;
};

let measure = fromTables;

/** The width of a text as a multiple of its size. */
export function textWidth(text: string, weight: number, italic = false): number {
  return measure(text, weight, italic);
}

/** Has texts measured by who draws them. */
export function setMeasure(next: Measure = fromTables): void {
  measure = next;
}
