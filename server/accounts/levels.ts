import { type ExperiencePoints, type LevelExp, pointsIn } from '@/protocol/experience';
import type { ConfigTables } from '../config/ConfigTables';

/** The level that goes with so much experience. */
export function levelOf(tables: ConfigTables, experience: number): number {
  const levels = tables.read<{ id: string; totalExp: string }[]>('PlayerScoreCfg');
  // The first level begins with nothing, whatever its row says.
  const reached = levels.filter(({ totalExp }, i) => i === 0 || experience >= Number(totalExp));
  return Number(reached.at(-1)?.id ?? 1);
}

/** Tells what a match is given experience for, by the table as it stands at each call. */
export function experiencePoints(tables: ConfigTables): (isSmallBoard: boolean) => ExperiencePoints {
  const common = tables.view((read) => read<[{ LevelExp?: LevelExp }]>('TarvoCommonCfg')[0]);
  return (isSmallBoard) => pointsIn(common().LevelExp, isSmallBoard);
}
