import { existsSync, readFileSync } from 'node:fs';
import { posix } from 'node:path';
import { expect, test } from 'vitest';
import { FIRST_PREFABS } from '../scripts/vite-assets';

/** Everybody waits for the first script. These come with their first use, or when the lobby stands. */
const LATER = [
  /^src\/(mirvo\/gamesvr|protocol\/(gamesvr|logic\/(?!enums)))/,
  /^src\/match\/(?!(dice|guide|online|power|reports|robot|rooms|save|share|social|state|token)\/)/,
  /^src\/lobby\/(?!(chat|coins|invite|main|notice|scene|shop)\/)/,
  /\/\w+(?<!\/MainSelect)Panel\d*\.tsx?$/,
  /^node_modules\/(?!(@noble|fflate|idb-keyval|pixi|sprintf-js|txml))/,
];

/** What a file needs before it can run: types and later imports are left out. */
function neededBy(file: string): string[] {
  if (!/\.tsx?$/.test(file)) return [];
  const code = readFileSync(file, 'utf8');
  const imports = code.matchAll(/^(?:import|export)\s+(?!type\b)(?:[^'";]*?\sfrom\s+)?['"]([^'"]+)['"]/gm);
  return [...imports].flatMap(([, path = '']) => {
    if (path.startsWith('virtual:')) return FIRST_PREFABS.map((name) => `assets/${name}.tsx`);
    if (!/^(@\/|\.)/.test(path)) return `node_modules/${path}`;
    const target = path.startsWith('@/') ? `src/${path.slice(2)}` : posix.join(file, '..', path);
    const found = ['', '.ts', '.tsx', '/index.ts', '/index.tsx'].find(
      (end) => /\.\w+$/.test(target + end) && existsSync(target + end),
    );
    if (found === undefined) throw new Error(`${file} imports "${path}", which is not there`);
    return target + found;
  });
}

test('the first script brings nothing that is needed later', () => {
  /** Each file with the way that leads to it. */
  const ways = new Map([['src/main.ts', 'src/main.ts']]);
  for (const [file, way] of ways) {
    for (const needed of neededBy(file)) if (!ways.has(needed)) ways.set(needed, `${way} > ${needed}`);
  }
  const early = [...ways].filter(([file]) => LATER.some((place) => place.test(file)));
  expect(early.map(([, way]) => way)).toEqual([]);
  expect(ways.size).toBeGreaterThan(300); // else the ways have not been found
});
