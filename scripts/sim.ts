// Plays whole games through the real scene, without pictures: npm run sim -- --games 1000
// Matches against the servers, on lines that fail: npm run sim -- --online 1000
// A player who does anything at any time, around his matches: npm run sim -- --walks 1000
// The same walk step by step: npm run sim -- --walks 1 --first 17 --steps
import { fork } from 'node:child_process';
import { availableParallelism } from 'node:os';
import { fileURLToPath } from 'node:url';
import { parseArgs } from 'node:util';
import type { Played } from './sim/playGame';
import type { PlayedOnline } from './sim/playOnline';
import type { Walked } from './sim/walk/takeWalk';

const { values } = parseArgs({
  options: {
    games: { type: 'string', default: '100' },
    online: { type: 'string' },
    walks: { type: 'string' },
    /** Prints what happens on a walk as it happens. */
    steps: { type: 'boolean', default: false },
    /** The number of the first game; the same number is the same game again. */
    first: { type: 'string', default: '0' },
    processes: { type: 'string', default: String(availableParallelism()) },
  },
});
const first = Number(values.first);
const end = first + Number(values.walks ?? values.online ?? values.games);
const processes = Math.min(Number(values.processes), end - first);

const start = performance.now();
const lost: string[] = [];

/** Shares the games among processes, and gives them in their order. */
async function playAll<Game extends { game: number }>(script: string): Promise<Game[]> {
  const games: Game[] = [];
  await Promise.all(
    Array.from({ length: processes }, (_, index) => {
      const worker = fork(fileURLToPath(new URL(`./sim/${script}`, import.meta.url)), [
        String(first + index),
        String(processes),
        String(end),
        ...(values.steps ? ['steps'] : []),
      ]);
      worker.on('message', (game) => games.push(game as Game));
      return new Promise<void>((done) => {
        worker.on('exit', (code) => {
          if (code !== 0) lost.push(`process ${index} ended with ${code}`);
          done();
        });
      });
    }),
  );
  return games.sort((one, other) => one.game - other.game);
}

const average = <Game>(games: Game[], value: (game: Game) => number) =>
  games.reduce((sum, game) => sum + value(game), 0) / games.length;
const groups = <Game, Key>(games: Game[], key: (game: Game) => Key) =>
  [...new Set(games.map(key))].map((name) => ({ name, games: games.filter((game) => key(game) === name) }));

/** Tells what went wrong, and ends. */
function judge(games: { game: number; kind: string; faults: string[] }[]): never {
  const faulty = games.filter(({ faults }) => faults.length > 0);
  for (const { game, kind, faults } of faulty)
    console.log(`\ngame ${game} (${kind}):\n  ${faults.join('\n  ')}`);
  for (const line of lost) console.log(`\n${line}`);
  console.log(`\n${faulty.length + lost.length} stalled or broke a rule`);
  process.exit(faulty.length + lost.length > 0 || games.length < end - first ? 1 : 0);
}

if (values.walks) {
  const walks = await playAll<Walked>('walkWorker.ts');
  const cost = average(walks, ({ milliseconds }) => milliseconds);
  const seconds = (performance.now() - start) / 1000;
  console.log(`${walks.length} walks in ${seconds.toFixed(1)} s, ${cost.toFixed(0)} ms each on one core`);
  for (const { game, faults, trail } of walks)
    if (faults.length > 0 && !values.steps) console.log(`\nwalk ${game}:\n${trail.join('\n')}`);
  judge(walks);
}

if (values.online) {
  const matches = await playAll<PlayedOnline>('onlineWorker.ts');
  console.log(`${matches.length} matches in ${((performance.now() - start) / 1000).toFixed(1)} s`);
  for (const { name, games } of groups(matches, ({ kind }) => kind)) {
    const minutes = average(games, (game) => game.seconds) / 60;
    const disturbances = average(games, (game) => game.disturbances);
    const anew = games.reduce((sum, game) => sum + game.askedAnew, 0);
    console.log(
      `${name.padEnd(24)} ${minutes.toFixed(1).padStart(5)} minutes, disturbed ${disturbances.toFixed(1)} times; asked for the match again without need: ${anew}`,
    );
  }
  judge(matches);
}

const played = await playAll<Played>('worker.ts');
const seconds = (performance.now() - start) / 1000;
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
const duels = played.filter(({ kind }) => kind.includes('1 against'));
for (const { name, games } of groups(duels, ({ kind, level }) => `${levels[level]}: ${kind}`)) {
  console.log(
    `${name.padEnd(32)} the computer won ${(100 * average(games, (game) => Number(game.computerWon))).toFixed(0)} %`,
  );
}
judge(played);
