// Plays whole games through the real scene, without pictures: npm run sim -- --games 1000
import { fork } from 'node:child_process';
import { availableParallelism } from 'node:os';
import { fileURLToPath } from 'node:url';
import { parseArgs } from 'node:util';
import type { Played } from './sim/playGame';

const { values } = parseArgs({
  options: {
    games: { type: 'string', default: '100' },
    /** The number of the first game; the same number is the same game again. */
    first: { type: 'string', default: '0' },
    processes: { type: 'string', default: String(availableParallelism()) },
  },
});
const first = Number(values.first);
const end = first + Number(values.games);
const processes = Math.min(Number(values.processes), end - first);

const start = performance.now();
const played: Played[] = [];
const lost: string[] = [];
await Promise.all(
  Array.from({ length: processes }, (_, index) => {
    const worker = fork(fileURLToPath(new URL('./sim/worker.ts', import.meta.url)), [
      String(first + index),
      String(processes),
      String(end),
    ]);
    worker.on('message', (game) => played.push(game as Played));
    return new Promise<void>((done) => {
      worker.on('exit', (code) => {
        if (code !== 0) lost.push(`process ${index} ended with ${code}`);
        done();
      });
    });
  }),
);
const seconds = (performance.now() - start) / 1000;

const average = (games: Played[], value: (game: Played) => number) =>
  games.reduce((sum, game) => sum + value(game), 0) / games.length;
const groups = <Key>(games: Played[], key: (game: Played) => Key) =>
  [...new Set(games.map(key))].map((name) => ({ name, games: games.filter((game) => key(game) === name) }));

played.sort((one, other) => one.game - other.game);
console.log(`${played.length} games in ${seconds.toFixed(1)} s on ${processes} processes`);
console.log(`${(1000 / average(played, (game) => game.milliseconds)).toFixed(1)} games a second on one core`);
console.log(`${played.reduce((sum, { cuts }) => sum + cuts, 0)} were saved, left and loaded on the way\n`);
for (const { name, games } of groups(played, ({ kind }) => kind)) {
  const minutes = average(games, (game) => game.seconds) / 60;
  const longest = Math.max(...games.map((game) => game.seconds)) / 60;
  const cost = average(games, (game) => game.milliseconds);
  console.log(
    `${name.padEnd(24)} ${average(games, ({ rolls }) => rolls)
      .toFixed(0)
      .padStart(
        5,
      )} rolls ${minutes.toFixed(1).padStart(5)} minutes, longest ${longest.toFixed(1).padStart(5)}, played in ${cost.toFixed(0).padStart(4)} ms`,
  );
}
console.log();
const levels = ['', 'easy', 'normal', 'hard'];
const duels = played.filter(({ kind }) => kind.startsWith('1 against'));
for (const { name, games } of groups(duels, ({ kind, level }) => `${levels[level]}: ${kind}`)) {
  console.log(
    `${name.padEnd(32)} the computer won ${(100 * average(games, (game) => Number(game.computerWon))).toFixed(0)} %`,
  );
}
const faulty = played.filter(({ faults }) => faults.length > 0);
for (const { game, kind, faults } of faulty)
  console.log(`\ngame ${game} (${kind}):\n  ${faults.join('\n  ')}`);
for (const line of lost) console.log(`\n${line}`);
console.log(`\n${faulty.length + lost.length} stalled or broke a rule`);
process.exitCode = faulty.length + lost.length > 0 || played.length < end - first ? 1 : 0;
