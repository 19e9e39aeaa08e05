import { reportError } from '@/base/attempt';
import faces from '../../../assets/font/fonts.json';
import { inTime } from '../patience';
import { type Fonts, fontOf } from '../text/fonts';
import { webAssets } from './assets';
import { download } from './download';

/** One file of a font, for one alphabet in one weight. */
interface Face {
  weight: number;
  letters: RegExp;
  make(bytes: ArrayBuffer): FontFace;
  url: string;
  loading: Promise<void> | null;
  /** Loaded, or given up. */
  done: boolean;
}

/** Letters of every language that the game speaks at its start. */
const LATIN = 'Aa';
/** Widths are measured at this size, in pixels, and kept up to so many texts. */
const MEASURED_SIZE = 100;
const KEPT = 5000;

const loadable: Face[] = faces.map(({ family, weight, file, unicodeRange }) => {
  const entry = webAssets.manifest.font[`font/${file.replace(/\.\w+$/, '')}`];
  if (!entry) throw new Error(`There is no font file ${file}`);
  const ranges = unicodeRange.replace(
    /U\+(\w+)(?:-(\w+))?,?/g,
    (_, first, last = first) => `\\u{${first}}-\\u{${last}}`,
  );
  return {
    weight,
    letters: new RegExp(`[${ranges}]`, 'u'),
    make: (bytes) => new FontFace(family, bytes, { weight: String(weight), unicodeRange }),
    url: webAssets.url(entry),
    loading: null,
    done: false,
  };
});

async function load(face: Face): Promise<void> {
  const font = download(face.url).then((bytes) => face.make(bytes).load());
  // Without it the text is set in a font of the device. One that comes later is there for the next texts.
  await inTime(font.then((loaded) => document.fonts.add(loaded)).then(measureAnew, reportError));
  face.done = true;
}

/** How many font files are on their way. */
export function fontsLoading(): number {
  return loadable.filter((face) => face.loading && !face.done).length;
}

const brush = document.createElement('canvas').getContext('2d') as CanvasRenderingContext2D;
const widths = new Map<string, number>();

/** WebKit goes on measuring with the font that stood in for a late one, until the brush has had another. */
function measureAnew(): void {
  widths.clear();
  brush.font = '1px serif';
}

/** The fonts as the page sets them; each alphabet is loaded with the first text that needs it. */
export const webFonts: Fonts = {
  width(text, weight, italic) {
    const key = `${weight}${italic}${text}`;
    let width = widths.get(key);
    if (width === undefined) {
      brush.font = fontOf(weight, italic, MEASURED_SIZE);
      width = brush.measureText(text).width / MEASURED_SIZE;
      if (widths.size >= KEPT) widths.clear();
      widths.set(key, width);
    }
    return width;
  },

  load(text, weight) {
    const missing = loadable.filter(
      (face) => !face.done && face.weight === weight && face.letters.test(text),
    );
    if (missing.length === 0) return null;
    const loads = missing.map((face) => {
      face.loading ??= load(face);
      return face.loading;
    });
    return Promise.all(loads);
  },
};

/** Resolves when no font is on its way any more. */
export async function fontsLoaded(): Promise<void> {
  await Promise.all(loadable.map((face) => face.loading));
}

/** Loads what the first texts need. */
export async function loadFirstFonts(): Promise<void> {
  await Promise.all([webFonts.load(LATIN, 600), webFonts.load(LATIN, 800)]);
}
