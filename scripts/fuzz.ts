// Reads random and damaged messages: npm run fuzz -- --runs 1000000 --seed 1
import { parseArgs } from 'node:util';
import { seededRandom } from '@/base/random';
import { fuzz } from '../tests/mirvo/fuzz';

const { values } = parseArgs({
  options: { runs: { type: 'string', default: '1000000' }, seed: { type: 'string', default: '1' } },
});
const start = performance.now();
const { understood, slowestMs } = fuzz(Number(values.runs), seededRandom(Number(values.seed)));
const seconds = ((performance.now() - start) / 1000).toFixed(1);
console.log(
  `${values.runs} messages in ${seconds} s, ${understood} understood, slowest ${slowestMs.toFixed(1)} ms`,
);
