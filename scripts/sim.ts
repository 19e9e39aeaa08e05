// Plays the real game without pictures, as often as wanted, and tells what went wrong:
//   npm run sim -- --games 1000     whole local games
//   npm run sim -- --online 1000    matches against the servers, on lines that fail
//   npm run sim -- --books 1000     matches whose servers are killed: no coin may be made
//   npm run sim -- --walks 1000     a player who does anything at any time, around his matches
//   npm run sim -- --lives 200      the same in five visits, with an account that lives on
//   npm run sim -- --meetings 300   three real games on one pair of servers, whose players meet
//   npm run sim -- --faults 1000    one call at a time goes wrong, and then all must be right again
//   BEFORE=FOLDER npm run sim -- --releases 100    the release in that folder is replaced by this one
// The same number is the same game again; this tells a walk step by step:
//   npm run sim -- --walks 1 --first 17 --steps
import { fork } from 'node:child_process';
import { availableParallelism } from 'node:os';
import { fileURLToPath } from 'node:url';
import { parseArgs } from 'node:util';
import type { Played, Run } from './sim/Run';
import { books } from './sim/tellBooks';
import { games } from './sim/tellGames';
import { online } from './sim/tellOnline';
import { faults, lives, meetings, releases, walks } from './sim/tellWalks';

/** What can be played, by the option that asks for it. */
const runs: { readonly [option: string]: Run } = {
  games,
  online,
  books,
  walks,
  lives,
  meetings,
  faults,
  releases,
};

const { values } = parseArgs({
  options: {
    ...Object.fromEntries(Object.keys(runs).map((name) => [name, { type: 'string' }] as const)),
    /** Prints what happens as it happens. */
    steps: { type: 'boolean', default: false },
    /** The number of the first game. */
    first: { type: 'string', default: '0' },
    processes: { type: 'string', default: String(availableParallelism()) },
  },
});
const asked = Object.keys(runs).find((name) => name in values) ?? 'games';
const { worker, tell } = runs[asked] as Run;
const first = Number(values.first);
const end = first + Number((values as Record<string, unknown>)[asked] ?? 100);
const processes = Math.min(Number(values.processes), end - first);

const start = performance.now();
const lost: string[] = [];
const played: Played[] = [];

/** Faults are told at once: a long run can be read while it goes on. */
function note(game: Played): void {
  played.push(game);
  if (played.length % 100 === 0) console.log(`${played.length} of ${end - first} played`);
  if (game.faults.length === 0) return;
  const trail = game.trail && !values.steps ? `${game.trail.join('\n')}\n` : '';
  console.log(`\n${trail}${asked} ${game.game} (${game.kind}):\n  ${game.faults.join('\n  ')}`);
}

/** Plays one process's share of the games. */
function playShare(index: number): Promise<void> {
  const share = [first + index, processes, end].map(String);
  const script = fileURLToPath(new URL(`./sim/${worker}`, import.meta.url));
  const child = fork(script, [...share, ...(values.steps ? ['steps'] : [])]);
  child.on('message', (game) => note(game as Played));
  return new Promise((done) => {
    child.on('exit', (code) => {
      if (code !== 0) lost.push(`process ${index} ended with ${code}`);
      done();
    });
  });
}

await Promise.all(Array.from({ length: processes }, (_, index) => playShare(index)));
played.sort((one, other) => one.game - other.game);
const seconds = (performance.now() - start) / 1000;
console.log(`${asked}: ${played.length} played in ${seconds.toFixed(1)} s on ${processes} processes`);
tell(played);

const faulty = played.filter(({ faults }) => faults.length > 0);
for (const line of lost) console.log(`\n${line}`);
const numbers = faulty.length > 0 ? `: ${faulty.map(({ game }) => game).join(', ')}` : '';
console.log(`\n${faulty.length + lost.length} stalled or broke a rule${numbers}`);
process.exit(faulty.length + lost.length > 0 || played.length < end - first ? 1 : 0);
