// Measures the game's fonts in a browser, for texts that are laid out without one. Run it when a font changes:
//   npx tsx scripts/text-widths.ts
import { readFileSync, writeFileSync } from 'node:fs';
import { chromium } from 'playwright-core';
import type { WidthTable } from '../src/engine/text/fonts';
import { findChromium } from './chromium';

/** First and last character of each alphabet, and the letter between two of which its others are measured. */
const ALPHABETS = [
  [0x20, 0x17f, 'n'],
  [0x600, 0x6ff, 'ب'],
  [0x900, 0x97f, 'क'],
  [0x2010, 0x2026, 'n'],
] as const;
const OUT = 'src/engine/text/widths.json';

const faces = JSON.parse(readFileSync('assets/font/fonts.json', 'utf8')).map((face: { file: string }) => ({
  ...face,
  data: readFileSync(`assets/font/${face.file}`).toString('base64'),
}));
const browser = await chromium.launch({ executablePath: findChromium() });
const page = await browser.newPage();
const tables: WidthTable[] = await page.evaluate(
  async ({ faces, alphabets }) => {
    for (const { family, weight, unicodeRange, data } of faces) {
      const face = new FontFace(family, `url(data:font/woff2;base64,${data})`, { weight, unicodeRange });
      document.fonts.add(await face.load());
    }
    const brush = document.createElement('canvas').getContext('2d') as CanvasRenderingContext2D;
    return alphabets.map(([first, last, beside]) => {
      const widths = [600, 800].map((weight) => {
        brush.font = `${weight} 100px Baloo2, BalooBhaijaan2`;
        const none = brush.measureText(beside + beside).width;
        return Array.from({ length: last - first + 1 }, (_, i) => {
          const one = brush.measureText(beside + String.fromCharCode(first + i) + beside).width;
          return Math.round(one - none);
        });
      });
      return { first, widths };
    });
  },
  { faces, alphabets: ALPHABETS },
);
await browser.close();
writeFileSync(OUT, `${JSON.stringify(tables).replaceAll('{', '\n{')}\n`);
console.log(OUT);
