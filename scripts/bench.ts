// Measures the game: every file in scripts/bench/ adds its lines to the table.
//   npm run bench            all of them
//   npm run bench -- page    those of page.ts
import { readdirSync } from 'node:fs';
import type { Figure } from './figures';

const wanted = process.argv.slice(2);
for (const file of readdirSync(new URL('./bench', import.meta.url)).sort()) {
  if (wanted.length > 0 && !wanted.includes(file.replace(/\.\w+$/, ''))) continue;
  const { default: measure } = (await import(`./bench/${file}`)) as { default: () => Promise<Figure[]> };
  for (const { name, value } of await measure()) {
    console.log(value.toLocaleString('en', { maximumFractionDigits: 3 }).padStart(12), '', name);
  }
}
