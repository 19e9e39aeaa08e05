import type { SpriteFrame } from '../pictures';
import { fonts } from './fonts';

/** From one line to the next, as a part of the size. */
export const LINE_HEIGHT = 1.2;

/** A stretch of text in one style, or a picture in its place. */
export interface Run {
  text: string;
  weight: number;
  italic?: boolean;
  underline?: boolean;
  /** 0xrrggbb; absent, the text's own. */
  color?: number;
  outlineColor?: number;
  outlineWidth?: number;
  picture?: SpriteFrame;
  /** The method that a touch calls. */
  click?: string;
}

/** What stands together on one line. Lengths count in sizes of the text. */
export interface Piece {
  run: Run;
  text: string;
  x: number;
  width: number;
}

export interface Line {
  pieces: Piece[];
  width: number;
}

export interface TextLayout {
  lines: Line[];
  /** The size in units at which the text fits. */
  size: number;
  /** Distance of the lines in sizes. */
  lineHeight: number;
  rightToLeft: boolean;
}

/**
 * What a text does in a box that is too small: it makes the node 'grow'; it is set smaller ('shrink'); it goes on
 * in the next line ('wrap'), the node growing downward; or it is 'cut' with "…".
 */
export type Overflow = 'grow' | 'shrink' | 'wrap' | 'cut';

export interface TextBox {
  width: number;
  height: number;
  size: number;
  overflow: Overflow;
  /** Most lines that a wrapped text may have before it is set smaller. */
  maxLines: number;
  /** In sizes; absent, what the letters need. */
  lineHeight?: number;
  /** Whether the lines should be about equally long, as those of a centred text. */
  even?: boolean;
}

/** A text is never set smaller than this part of its size, nor than this size in units. */
const LEAST_PART = 0.6;
const LEAST_SIZE = 20;
/** Only a word that is a little too long for that: it is set smaller by this part at most, and not broken. */
const UNBROKEN = 0.85;
/** Height of a picture in a line, in sizes. */
export const PICTURE_HEIGHT = 1.2;

const DEVANAGARI = /\p{Script=Devanagari}/u;
const RIGHT_TO_LEFT = /^\P{L}*[\p{Script=Arabic}\p{Script=Hebrew}]/u;
/** Begins a text that runs to the left although it starts with another script, such as with a name. */
export const TO_THE_LEFT = '\u200f';
/** The same for a text that runs to the right. */
export const TO_THE_RIGHT = '\u200e';
/** Blanks; single ideographs, which may stand at the end of a line; all other words. */
const WORDS =
  /[ \t]+|[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}]|[^ \t\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}]+/gu;
const BLANK = /^[ \t]/;
const LATIN = /^[\n -\u02af\u2010-\u2026]*$/;
const IDEOGRAPH = /^[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}]/u;

interface Word {
  parts: { run: Run; text: string }[];
  blank: boolean;
  width: number;
}

/** Whether a text begins at the right. */
export function runsToTheLeft(text: string): boolean {
  if (text.startsWith(TO_THE_RIGHT)) return false;
  return text.startsWith(TO_THE_LEFT) || RIGHT_TO_LEFT.test(text);
}

/** Finds the lines of a text and the size at which they fit their box. */
export function layoutText(runs: Run[], box: TextBox): TextLayout {
  const text = runs.map((run) => run.text).join('');
  const lineHeight = box.lineHeight ?? (DEVANAGARI.test(text) ? 1.35 : LINE_HEIGHT);
  const rightToLeft = runsToTheLeft(text);
  const paragraphs = splitWords(runs);
  const { size, lines } = fitLines(paragraphs, box, lineHeight);
  return { lines: lines.map((words) => setLine(words, rightToLeft)), size, lineHeight, rightToLeft };
}

function fitLines(paragraphs: Word[][], box: TextBox, lineHeight: number): { size: number; lines: Word[][] } {
  const { width, size, overflow } = box;
  if (overflow === 'grow' || width <= 0) return { size, lines: paragraphs };
  if (overflow === 'cut') return { size, lines: cut(paragraphs, paragraphs.length, width / size) };
  const longest = Math.max(...paragraphs.flat().map((word) => word.width));
  const smallest = Math.min(size, Math.max(size * LEAST_PART, LEAST_SIZE));
  const whole = width / longest;
  const least = whole < smallest && whole >= smallest * UNBROKEN ? whole : smallest;
  const breakLines = box.even ? wrapEvenly : wrap;
  let mostLines = (_size: number) => box.maxLines;
  if (overflow === 'shrink') {
    const fitting = width / Math.max(...paragraphs.map(widthOf));
    if (fitting >= least) return { size: Math.min(size, fitting), lines: paragraphs };
    mostLines = (size) => Math.max(paragraphs.length, Math.floor(box.height / (size * lineHeight)));
  }
  let fitting = Math.max(least, Math.min(size, whole));
  let lines = breakLines(paragraphs, width / fitting);
  while (lines.length > mostLines(fitting) && fitting > least) {
    fitting = Math.max(least, fitting - size / 20);
    lines = breakLines(paragraphs, width / fitting);
  }
  return { size: fitting, lines: cut(lines, mostLines(fitting), width / fitting) };
}

function splitWords(runs: Run[]): Word[][] {
  const paragraphs: Word[][] = [[]];
  let words = paragraphs[0] as Word[];
  let open = false; // whether the last word may go on in the next run
  for (const run of runs) {
    if (run.picture) {
      words.push({ parts: [{ run, text: '' }], blank: false, width: partWidth(run, '') });
      open = false;
      continue;
    }
    for (const [index, paragraph] of run.text.split('\n').entries()) {
      if (index > 0) {
        words = [];
        paragraphs.push(words);
        open = false;
      }
      for (const text of paragraph.match(WORDS) ?? []) {
        const blank = BLANK.test(text);
        const width = partWidth(run, text);
        const last = words.at(-1);
        if (open && last && !blank && !IDEOGRAPH.test(text)) {
          last.parts.push({ run, text });
          last.width += width;
        } else words.push({ parts: [{ run, text }], blank, width });
        open = !blank && !IDEOGRAPH.test(text);
      }
    }
  }
  return paragraphs;
}

function partWidth(run: Run, text: string): number {
  if (run.picture) return (PICTURE_HEIGHT * run.picture.width) / run.picture.height;
  return fonts.width(text.replace(TO_THE_LEFT, ''), run.weight, run.italic === true);
}

function widthOf(words: Word[]): number {
  return words.reduce((sum, word) => sum + word.width, 0);
}

function wrap(paragraphs: Word[][], width: number): Word[][] {
  const lines: Word[][] = [];
  for (const paragraph of paragraphs) {
    let line: Word[] = [];
    let left = width;
    for (const word of paragraph.flatMap((word) => (word.width > width ? breakWord(word, width) : word))) {
      if (word.width > left && !word.blank && line.length > 0) {
        lines.push(line);
        line = [];
        left = width;
      }
      if (word.blank && line.length === 0 && lines.length > 0) continue;
      line.push(word);
      left -= word.width;
    }
    lines.push(line);
  }
  return lines.map(withoutEnd);
}

/** Wraps into as few lines as `wrap`, and those as short as that allows. */
function wrapEvenly(paragraphs: Word[][], width: number): Word[][] {
  let lines = wrap(paragraphs, width);
  if (lines.length === paragraphs.length) return lines;
  let tooNarrow = Math.max(...paragraphs.flat().map((word) => word.width));
  let enough = width;
  for (let i = 0; i < 6 && tooNarrow < enough; i++) {
    const middle = (tooNarrow + enough) / 2;
    const tried = wrap(paragraphs, middle);
    if (tried.length > lines.length) tooNarrow = middle;
    else {
      lines = tried;
      enough = middle;
    }
  }
  return lines;
}

/** A line without the blanks at its end. */
function withoutEnd(line: Word[]): Word[] {
  const end = line.findLastIndex((word) => !word.blank);
  return line.slice(0, end + 1);
}

function breakWord(word: Word, width: number): Word[] {
  const pieces: Word[] = [];
  let piece: Word = { parts: [], blank: word.blank, width: 0 };
  for (const { run, text } of word.parts) {
    for (const letter of run.picture ? [''] : letters(text)) {
      const more = partWidth(run, letter);
      if (piece.width + more > width && piece.parts.length > 0) {
        pieces.push(piece);
        piece = { parts: [], blank: word.blank, width: 0 };
      }
      piece.parts.push({ run, text: letter });
      piece.width += more;
    }
  }
  return [...pieces, piece];
}

/** Leaves `count` lines and ends with "…" what does not fit. */
function cut(lines: Word[][], count: number, width: number): Word[][] {
  const kept = lines.slice(0, count);
  return kept.map((line, index) => {
    const goesOn = index === count - 1 && lines.length > count;
    return goesOn || widthOf(line) > width + 0.001 ? shorten(line, width) : line;
  });
}

function shorten(line: Word[], width: number): Word[] {
  const parts = line.flatMap((word) => word.parts);
  const last = parts.at(-1);
  if (!last) return line;
  const end = { run: { ...last.run, picture: undefined }, text: '…' };
  let left = width - partWidth(end.run, end.text);
  const kept: Word['parts'] = [];
  for (const { run, text } of parts) {
    const whole = partWidth(run, text);
    if (whole <= left) {
      kept.push({ run, text });
      left -= whole;
      continue;
    }
    let start = '';
    if (!run.picture) {
      for (const letter of letters(text)) {
        if (partWidth(run, start + letter) > left) break;
        start += letter;
      }
    }
    end.run = { ...run, picture: undefined };
    if (start) kept.push({ run: end.run, text: start });
    break;
  }
  return [{ parts: [...kept, end], blank: false, width }];
}

/** What a reader takes for single letters, with their marks. */
export function letters(text: string): string[] {
  // The browser's own means takes long to set up, and Latin letters stand alone.
  if (LATIN.test(text) || !('Segmenter' in Intl)) return [...text];
  return Array.from(new Intl.Segmenter().segment(text), ({ segment }) => segment);
}

/** Joins what stands in one style, so that its letters are set together, and gives everything its place. */
function setLine(words: Word[], rightToLeft: boolean): Line {
  const pieces: Piece[] = [];
  for (const { run, text } of words.flatMap((word) => word.parts)) {
    const last = pieces.at(-1);
    if (last?.run === run && !run.picture) last.text += text;
    else pieces.push({ run, text, x: 0, width: 0 });
  }
  let width = 0;
  for (const piece of pieces) {
    piece.width = partWidth(piece.run, piece.text);
    piece.x = width;
    width += piece.width;
  }
  if (rightToLeft) for (const piece of pieces) piece.x = width - piece.x - piece.width;
  return { pieces, width };
}
