import type { PlayedOnline } from './playOnline';
import { average, groups, runOf } from './Run';

/** Matches against the servers, on lines that fail. */
export const online = runOf<PlayedOnline>({
  worker: 'onlineWorker.ts',
  tell(matches) {
    for (const { name, games } of groups(matches, ({ kind }) => kind)) {
      const minutes = average(games, (game) => game.seconds) / 60;
      const disturbances = average(games, (game) => game.disturbances);
      const undone = average(games, (game) => game.undone);
      const anew = games.reduce((sum, game) => sum + game.askedAnew, 0);
      console.log(
        `${name.padEnd(24)} ${minutes.toFixed(1).padStart(5)} minutes, disturbed ${disturbances.toFixed(1)} times, ${undone.toFixed(1)} rolls undone; asked for the match again without need: ${anew}`,
      );
    }
  },
});
