/** How a text is drawn; lengths in units, colours 0xrrggbb. */
export interface TextLook {
  size: number;
  weight: 600 | 800;
  color: number;
  outlineColor: number;
  /** The outline's full width, of which half shows around the letters; 0 for none. */
  outlineWidth: number;
  /** How far below the letters the outline is drawn once more; 0 for none. */
  shadow: number;
}

const WHITE = 0xffffff;
const DARK = 0x38206e;
const SOFT = 0x6a548e;
const DEEP = 0x2e1678;
const DEEP_RED = 0x5c0a1c;

const plain = { outlineColor: DEEP, outlineWidth: 0, shadow: 0 };

/** The text styles of the whole game. */
export const LOOKS = {
  /** On the ribbon of a window. */
  title: { size: 46, weight: 800, color: WHITE, outlineColor: DEEP_RED, outlineWidth: 10, shadow: 3 },
  /** Game modes, big wins. */
  tile: { size: 60, weight: 800, color: WHITE, outlineColor: DEEP, outlineWidth: 12, shadow: 4 },
  button: { size: 38, weight: 800, color: WHITE, outlineColor: DEEP, outlineWidth: 9, shadow: 2 },
  /** Under icons, on tags. */
  label: { size: 25, weight: 800, color: WHITE, outlineColor: DEEP, outlineWidth: 7, shadow: 0 },
  /** Counters, badges, passing notes. */
  number: { size: 28, weight: 800, color: WHITE, ...plain },
  /** Headings, names, tabs and choices on light ground. */
  head: { size: 32, weight: 800, color: DARK, ...plain },
  /** Sentences. */
  body: { size: 26, weight: 600, color: DARK, ...plain },
  /** Notes. */
  small: { size: 25, weight: 600, color: SOFT, ...plain },
} satisfies Record<string, TextLook>;

/** The outline that belongs to white letters on each colour of the game. */
export const OUTLINES = {
  red: DEEP_RED,
  green: 0x054a21,
  yellow: 0x6a3a00,
  blue: 0x0b2f6b,
  purple: 0x311062,
  orange: 0x652600,
  grey: 0x564d7a,
  violet: DEEP,
};
