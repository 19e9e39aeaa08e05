import { LocalManager } from '@/core/storage/LocalManager';

const keyOf = (mode: string) => `FirstPlayTeamUp${mode}`;

/** The tutorial of games in teams, which is offered once on each device. */
export const FirstTeamUp = {
  /** Whether there is one to offer: a game of type `GT_TeamGide` cannot be played yet. */
  hasTutorial: false,

  /** Whether it was offered already. */
  getFirstPlayTeamUp: (mode: string): boolean => LocalManager.getString(keyOf(mode)) === keyOf(mode),
  setFirstPlayTeamUp: (mode: string): boolean => LocalManager.setString(keyOf(mode), keyOf(mode)),
};
