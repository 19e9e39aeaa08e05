// Makes everything under assets/ that is drawn or rendered: node make.mjs [part of a path ...]
import { mkdirSync } from 'node:fs';
import { dirname } from 'node:path';
import { fileURLToPath } from 'node:url';
import { SHEETS } from './atlases/index.mjs';
import { writeFonts } from './fonts.mjs';
import { SINGLES } from './singles.mjs';
import { EFFECTS, MUSIC } from './sounds/index.mjs';
import { recordEffect, recordLoop } from './sounds/studio/record.mjs';
import { writeSheet } from './tools/atlas.mjs';
import { writeSingle } from './tools/single.mjs';
import { writeSound } from './tools/sound.mjs';

/**
 * Resolved from the place of this module, not from the working directory, so the output lands in
 * the same folder wherever the script is started.
 */
const ASSETS = fileURLToPath(new URL('../assets', import.meta.url));
const asked = process.argv.slice(2);
/**
 * Without arguments everything is made; otherwise one word found inside the path is enough. The
 * fonts go by the fixed word "font": "fon" asks for them, "font/" does not.
 */
const wanted = (path) => asked.length === 0 || asked.some((word) => path.includes(word));

if (wanted('font')) writeFonts(`${ASSETS}/font`);
for (const [path, sheet] of Object.entries(SHEETS).filter(([path]) => wanted(path))) {
  // The folder has to exist before the sheet is written into it.
  mkdirSync(dirname(`${ASSETS}/${path}`), { recursive: true });
  await writeSheet(`${ASSETS}/${path}`, sheet);
}
// The singles are started together, while sheets and sounds wait for one another.
await Promise.all(Object.entries(SINGLES).filter(([path]) => wanted(path)).map(([path, picture]) => writeSingle(`${ASSETS}/${path}`, picture)));
for (const [path, recipe] of Object.entries(EFFECTS).filter(([path]) => wanted(path))) writeSound(`${ASSETS}/${path}`, await recordEffect(recipe));
for (const [path, recipe] of Object.entries(MUSIC).filter(([path]) => wanted(path))) writeSound(`${ASSETS}/${path}`, await recordLoop(recipe));
