// Measures the game: every file in scripts/bench/ adds its lines to the table.
import { readdirSync } from 'node:fs';
import type { Figure } from './figures';

for (const file of readdirSync(new URL('./bench', import.meta.url)).sort()) {
  const { default: measure } = (await import(`./bench/${file}`)) as { default: () => Promise<Figure[]> };
  for (const { name, value } of await measure()) {
    console.log(value.toLocaleString('en', { maximumFractionDigits: 3 }).padStart(12), '', name);
  }
}
