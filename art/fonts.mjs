// The two font families of the game, in the two weights that it uses.
import { copyFileSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';

// Without blanks: Firefox takes no name from a script in which a word begins with a figure.
const FAMILIES = [
  { family: 'Baloo2', from: 'baloo-2', scripts: ['latin', 'latin-ext', 'devanagari'] },
  { family: 'BalooBhaijaan2', from: 'baloo-bhaijaan-2', scripts: ['arabic'] },
];
const WEIGHTS = [600, 800];

/** Copies the font files, and lists in fonts.json which letters each of them holds. */
export function writeFonts(folder) {
  mkdirSync(folder, { recursive: true });
  const list = FAMILIES.flatMap(({ family, from, scripts }) => {
    const source = new URL(`node_modules/@fontsource/${from}/`, import.meta.url);
    const letters = JSON.parse(readFileSync(new URL('unicode.json', source), 'utf8'));
    return scripts.flatMap((script) => WEIGHTS.map((weight) => {
      const file = `${from}-${script}-${weight}.woff2`;
      copyFileSync(new URL(`files/${from}-${script}-${weight}-normal.woff2`, source), `${folder}/${file}`);
      return { family, weight, file, unicodeRange: letters[script] };
    }));
  });
  writeFileSync(`${folder}/fonts.json`, `${JSON.stringify(list, null, 2)}\n`);
}
