import type { GameCounts } from '@/core/session/PersonalInfoModel';
import { calInteger2Percent } from '@/core/util/amounts';
import { PlayerLevelCfgModel } from '@/player/PlayerLevelCfgModel';
import { textOf } from '@/text';

/** The matches of all kinds together. */
export function totals({ AllWin, AllTotal }: GameCounts): string[] {
  return [String(AllTotal), String(AllWin), calInteger2Percent(AllWin, AllTotal)];
}

/** Matches won, of how many, for each kind that is shown. */
export function records(counts: GameCounts): string[] {
  return [
    [counts.ComputerWin, counts.ComputerTotal],
    [counts.FriendWin, counts.FriendTotal],
    [counts.ClassicWin, counts.ClassicTotal],
    [counts.PowerWin + counts.PowerMiniMapWin, counts.PowerTotal + counts.PowerMiniMapTotal],
  ].map((pair) => pair.join('/'));
}

/** The level that a score stands for. */
export function levelText(score: number): string {
  const level = PlayerLevelCfgModel.getPlayerShowData(score)?.level ?? 1;
  return `${textOf('label_text.PersonalInfo_Level')}${level}`;
}
