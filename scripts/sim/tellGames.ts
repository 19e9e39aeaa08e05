import type { Played } from './playGame';
import { average, groups, runOf } from './Run';

const levels = ['', 'easy', 'normal', 'hard'];

/** Whole local games, of every kind and level. */
export const games = runOf<Played>({
  worker: 'worker.ts',
  tell(played) {
    const speed = 1000 / average(played, ({ milliseconds }) => milliseconds);
    const saved = played.reduce((sum, { cuts }) => sum + cuts, 0);
    console.log(`${speed.toFixed(1)} games a second on one core`);
    console.log(`${saved} were saved, left and loaded on the way\n`);
    for (const { name, games } of groups(played, ({ kind }) => kind)) {
      const rolls = average(games, (game) => game.rolls).toFixed(0);
      const minutes = average(games, (game) => game.seconds) / 60;
      const longest = Math.max(...games.map((game) => game.seconds)) / 60;
      const cost = average(games, (game) => game.milliseconds).toFixed(0);
      console.log(
        `${name.padEnd(24)} ${rolls.padStart(5)} rolls ${minutes.toFixed(1).padStart(5)} minutes, longest ${longest.toFixed(1).padStart(5)}, played in ${cost.padStart(4)} ms`,
      );
    }
    console.log();
    const duels = played.filter(({ kind }) => kind.includes('1 against'));
    for (const { name, games } of groups(duels, ({ kind, level }) => `${levels[level]}: ${kind}`)) {
      const won = 100 * average(games, (game) => Number(game.computerWon));
      console.log(`${name.padEnd(32)} the computer won ${won.toFixed(0)} %`);
    }
  },
});
