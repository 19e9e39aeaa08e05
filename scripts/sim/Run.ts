/** What every game that was played tells. */
export interface Played {
  /** Its number: the same number is the same game again. */
  game: number;
  kind: string;
  /** Processor time that it took. */
  milliseconds: number;
  faults: string[];
  /** What has happened, and when; read where something went wrong. */
  trail?: string[];
}

/** One thing that `npm run sim` can play. */
export interface Run<Game extends Played = Played> {
  /** The script that plays a share of the games, with `playShare`. */
  worker: string;
  /** Tells what is worth knowing of all of them, beside their faults. */
  tell(games: Game[]): void;
}

/** A run whose games tell more than all others. */
export const runOf = <Game extends Played>(run: Run<Game>) => run as unknown as Run;

export const average = <Game>(games: readonly Game[], value: (game: Game) => number) =>
  games.reduce((sum, game) => sum + value(game), 0) / games.length;

export const groups = <Game, Key>(games: readonly Game[], key: (game: Game) => Key) =>
  [...new Set(games.map(key))].map((name) => ({ name, games: games.filter((game) => key(game) === name) }));
