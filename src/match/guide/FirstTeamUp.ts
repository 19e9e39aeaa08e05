import { LocalManager } from '@/core/storage/LocalManager';

const keyOf = (mode: string) => `FirstPlayTeamUp${mode}`;

/** The tutorial of games in teams, which is offered once on each device. */
export const FirstTeamUp = {
  /** Whether it was offered already. */
  getFirstPlayTeamUp: (mode: string): boolean => LocalManager.getString(keyOf(mode)) === keyOf(mode),
  setFirstPlayTeamUp: (mode: string): boolean => LocalManager.setString(keyOf(mode), keyOf(mode)),
};
