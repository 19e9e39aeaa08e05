// Reads random and damaged messages: npm run fuzz -- --runs 1000000 --seed 1
// Sends them to real servers, beside links that say nothing: npm run fuzz -- --links 1000 --runs 1000000
import { parseArgs } from 'node:util';
import { seededRandom } from '@/base/random';
import { fuzz } from '../tests/mirvo/fuzz';
import { fuzzLinks } from './fuzz/links';

const { values } = parseArgs({
  options: {
    runs: { type: 'string', default: '1000000' },
    seed: { type: 'string', default: '1' },
    links: { type: 'string' },
  },
});
if (values.links) {
  console.log(await fuzzLinks(Number(values.links), Number(values.runs)));
  process.exit(0);
}
const start = performance.now();
const { understood, slowestMs } = fuzz(Number(values.runs), seededRandom(Number(values.seed)));
const seconds = ((performance.now() - start) / 1000).toFixed(1);
console.log(
  `${values.runs} messages in ${seconds} s, ${understood} understood, slowest ${slowestMs.toFixed(1)} ms`,
);
