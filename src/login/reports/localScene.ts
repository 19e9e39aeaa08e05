/*
 * Finds a fixed scene id in a table whose entries are either one number for a game type or a
 * second table by player count.
 */
import { GameTypes } from '@/core/const/PublicEnum';

const {
  GT_Local,
  GT_Computer,
  GT_PropsComputer,
  GT_TeamUpLocal,
  GT_TeamPropsLocal,
  GT_PropsLocal,
  GT_FiveLocal,
  GT_FivePropsLocal,
  GT_SixLocal,
  GT_SixPropsLocal,
} = GameTypes;

/** What stands for the scene id of a game without a server: by game type, then by players. */
const scenes: { [gameType: number]: number | { [playerNum: number]: number } } = {
  [GT_Local]: { 2: 1000452, 3: 1001452, 4: 1002452 },
  [GT_Computer]: { 2: 2000452, 4: 2001452 },
  [GT_PropsComputer]: { 2: 2002452, 4: 2003452 },
  [GT_TeamUpLocal]: 3000452,
  [GT_TeamPropsLocal]: 3001452,
  [GT_PropsLocal]: { 2: 4000452, 3: 4001452, 4: 4002452 },
  [GT_FiveLocal]: 1003452,
  [GT_FivePropsLocal]: 4003452,
  [GT_SixLocal]: 1004452,
  [GT_SixPropsLocal]: 4004452,
};

/**
 * Unlisted types and counts give 0: GT_Computer with 2 players gives 2000452, with 3 gives 0.
 * GT_FiveLocal holds a plain number, so playerNum is ignored.
 */
export function localScene(gameType: number, playerNum: number): number {
  const scene = scenes[gameType] ?? 0;
  return typeof scene === 'number' ? scene : (scene[playerNum] ?? 0);
}
