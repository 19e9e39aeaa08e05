import tables from './widths.json';

/** Widths of neighbouring characters in hundredths of the text's size: for the weight 600, then for 800. */
export interface WidthTable {
  first: number;
  widths: number[][];
}

/** What a text needs to know of the fonts. */
export interface Fonts {
  /** The width of a text as a multiple of its size. */
  width(text: string, weight: number, italic: boolean): number;
  /** Loads what is still missing to draw the text; null when nothing is. */
  load(text: string, weight: number): Promise<unknown> | null;
}

/** The CSS font of a text. Each family has the letters that the one before lacks. */
export function fontOf(weight: number, italic: boolean, size: number): string {
  return `${italic ? 'italic ' : ''}${weight} ${size}px Baloo2, BalooBhaijaan2, sans-serif`;
}

/** Of characters that the game's fonts do not have: most are signs or ideographs. */
const OTHER_WIDTH = 1;

/** Arabic letters that are longer at the end of a word, by about so much. */
const LONG_ENDS = /[بتثسشصضفقكلني](?!\p{L})/gu;
const LONG_END = 0.45;

/** Adds up the widths of single characters, for texts that nobody sees. */
const widthTables: Fonts = {
  width(text, weight) {
    let width = LONG_END * (text.match(LONG_ENDS)?.length ?? 0);
    for (const character of text) {
      const code = character.codePointAt(0) as number;
      const table = tables.find(
        ({ first, widths }) => code >= first && code < first + (widths[0]?.length ?? 0),
      );
      width += table ? (table.widths[weight > 700 ? 1 : 0]?.[code - table.first] ?? 0) / 100 : OTHER_WIDTH;
    }
    return width;
  },
  load: () => null,
};

/** The fonts in use: those of the page, or their widths alone. */
export let fonts: Fonts = widthTables;

export function setFonts(next: Fonts = widthTables): void {
  fonts = next;
}
