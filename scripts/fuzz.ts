// Reads random and damaged messages: npm run fuzz -- --runs 1000000 --seed 1
// Attacks real servers while others play there: npm run fuzz -- --links 1000 --runs 1000000 --players 2000
// That needs Linux, where this machine has an address for each of them.
import { parseArgs } from 'node:util';
import { seededRandom } from '@/base/random';
import { fuzz } from '../tests/mirvo/fuzz';
import { fuzzLinks } from './fuzz/links';

const { values } = parseArgs({
  options: {
    runs: { type: 'string', default: '1000000' },
    seed: { type: 'string', default: '1' },
    links: { type: 'string' },
    players: { type: 'string', default: '200' },
    accounts: { type: 'string', default: '10000' },
  },
});
if (values.links) {
  const [links, runs, players, accounts] = [values.links, values.runs, values.players, values.accounts].map(
    Number,
  ) as [number, number, number, number];
  console.log(await fuzzLinks({ links, runs, players, accounts }));
  process.exit(0);
}
const start = performance.now();
const { understood, slowestMs } = fuzz(Number(values.runs), seededRandom(Number(values.seed)));
const seconds = ((performance.now() - start) / 1000).toFixed(1);
console.log(
  `${values.runs} messages in ${seconds} s, ${understood} understood, slowest ${slowestMs.toFixed(1)} ms`,
);
