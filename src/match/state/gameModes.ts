import { GameTypes as Type } from '@/core/const/PublicEnum';
import type { BoardName } from './boardGeometry';

const localTeam = [Type.GT_TeamUpLocal, Type.GT_TeamGide, Type.GT_TeamPropsLocal];
const onlineTeam = [Type.GT_TeamUpOnline, Type.GT_TeamPropsOnline];
const localProps = [
  Type.GT_PropsLocal,
  Type.GT_HandGuide,
  Type.GT_PropsComputer,
  Type.GT_TeamPropsLocal,
  Type.GT_FivePropsLocal,
  Type.GT_SixPropsLocal,
];
const onlineProps = [Type.GT_PropsOnline, Type.GT_MinimapPropsOnline, Type.GT_TeamPropsOnline];
const computer = [Type.GT_Computer, Type.GT_PropsComputer];
const small = [Type.GT_MinimapPropsOnline, Type.GT_MinimapOnline];
const five = [Type.GT_FiveLocal, Type.GT_FivePropsLocal];
const six = [Type.GT_SixLocal, Type.GT_SixPropsLocal];
const online = [Type.GT_Online, Type.GT_FriendToPlay, Type.GT_PropsOnline, ...onlineTeam, ...small];

const set = (...types: Type[]): ReadonlySet<number> => new Set(types);

/** The game types of each kind of match. */
export const gameModes = {
  /** Played on the game server. */
  online: set(...online),
  /** Pass and play. */
  offline: set(
    Type.GT_Local,
    Type.GT_TeamUpLocal,
    Type.GT_PropsLocal,
    Type.GT_TeamPropsLocal,
    ...five,
    ...six,
  ),
  computer: set(...computer),
  localProps: set(...localProps),
  onlineProps: set(...onlineProps),
  props: set(...localProps, ...onlineProps),
  localTeam: set(...localTeam),
  onlineTeam: set(...onlineTeam),
  team: set(...localTeam, ...onlineTeam),
  small: set(...small),
  five: set(...five),
  six: set(...six),
  tutorial: set(Type.GT_HandGuide, Type.GT_TeamGide),
  /** Items are suggested. */
  prompts: set(Type.GT_PropsOnline, Type.GT_PropsComputer, Type.GT_TeamPropsOnline),
  /** One person plays on this device. */
  onePerson: set(...online, ...computer),
};

/** The board that a game type is played on. */
export function boardOf(gameType: number): BoardName {
  for (const board of ['small', 'five', 'six'] as const) if (gameModes[board].has(gameType)) return board;
  return 'classic';
}

/** The type that a room plays; those of the grand prix count in hundreds above it. */
export const playedIn = (roomType: number): number => roomType % 100;
