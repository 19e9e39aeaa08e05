// Reads random and damaged messages: npm run fuzz -- --runs 1000000 --seed 1
// Attacks real servers while others play there: npm run fuzz -- --links 1000 --players 2000
// It goes on for a minute, or for --seconds 600; with --browsers two browsers play each other meanwhile.
// That needs Linux, where this machine has an address for each of them.
// Lets an hour of both pass on a stepped clock: npm run fuzz -- --hours 1 --players 40
import { parseArgs } from 'node:util';
import { seededRandom } from '@/base/random';
import { fuzz } from '../tests/mirvo/fuzz';
import { passHours } from './fuzz/hours';
import { fuzzLinks } from './fuzz/links';
import { serveGame } from './serve';

const { values } = parseArgs({
  options: {
    runs: { type: 'string', default: '1000000' },
    seed: { type: 'string', default: '1' },
    links: { type: 'string' },
    players: { type: 'string', default: '200' },
    accounts: { type: 'string', default: '10000' },
    seconds: { type: 'string', default: '60' },
    browsers: { type: 'boolean', default: false },
    hours: { type: 'string' },
  },
});
if (values.links) {
  const game = values.browsers ? (await serveGame()).folder : undefined;
  const flood = {
    links: Number(values.links),
    players: Number(values.players),
    accounts: Number(values.accounts),
    seconds: Number(values.seconds),
  };
  console.log(await fuzzLinks({ ...flood, game }));
  process.exit(0);
}
if (values.hours) {
  await passHours(Number(values.hours), Number(values.players));
  process.exit(0);
}
const start = performance.now();
const { understood, slowestMs } = fuzz(Number(values.runs), seededRandom(Number(values.seed)));
const seconds = ((performance.now() - start) / 1000).toFixed(1);
console.log(
  `${values.runs} messages in ${seconds} s, ${understood} understood, slowest ${slowestMs.toFixed(1)} ms`,
);
