import type { Guest } from './Guest';

/** Who plays together, in a team or in a friends' room, as their games should show it. */
export interface Company {
  phase: 'gathers' | 'searches' | 'plays' | 'rests';
  isTeam: boolean;
  /** What leads there: a token, or a number. */
  key: string;
  stake: number;
  owner: number;
  members: { uin: number; isAway: boolean; isReady: boolean }[];
}

export const companions = (guests: readonly Guest[]): Company['members'] =>
  guests.map(({ profile, session, isReady }) => ({ uin: profile.uin, isAway: !session, isReady }));
