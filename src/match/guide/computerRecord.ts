import { GameTypes } from '@/core/const/PublicEnum';
import { LocalManager } from '@/core/storage/LocalManager';

// The player's first games against the computer, one record for classic and one for power games: 100, and 10 more
// for each further game; the last digit is 1 after the first win. From then on, and from 200 on, it stays.

const FIRST = 100;
const GAME = 10;
const END = 200;

const classic = { read: LocalManager.getRobotClassic, write: LocalManager.setRobotClassic };
const power = { read: LocalManager.getRobotProps, write: LocalManager.setRobotProps };

/** Whether a record is that of a beginner: no win yet, and few games. */
export const isBeginner = (record: number | null) => record === null || (record < END && record % GAME === 0);

/** Notes a game against the computer. */
export function noteGame(gameType: number, won: boolean): void {
  const { read, write } = gameType === GameTypes.GT_Computer ? classic : power;
  const record = read();
  if (isBeginner(record)) write((record === null ? FIRST : record + GAME) + (won ? 1 : 0));
}
