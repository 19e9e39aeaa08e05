import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';
import type { ExperiencePoints } from '@/protocol/experience';
import { experiencePoints } from '../state/experiencePoints';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';

/** Notes with this player what the match has earned him. */
export function earnExperience(self: PlayerInfoItem): void {
  const game = DataModelManager.getModel('GameInfoModel');
  const points = experiencePoints();
  self.KickExp = self.KickCount * points.kickChessExp;
  self.ArrivedExp = self.arrivedCount * points.arrivedChessExp;
  self.WinGetExp = game.isMiniGame() ? 0 : pointsForPlace(self, points);
  self.AddExp = self.KickExp + self.ArrivedExp + self.WinGetExp;
}

/** Teams earn them together; else nobody does who has neither captured a token nor brought one home. */
function pointsForPlace({ KickCount, arrivedCount }: PlayerInfoItem, points: ExperiencePoints): number {
  const game = DataModelManager.getModel('GameInfoModel');
  const place = DataModelManager.getModel('PlayerInfoModel').winID.indexOf(ConstDefine.MyLocalSeatID);
  if (game.isTeamUp()) return place === 0 || place === 1 ? points.winForTeamUp : 0;
  if (KickCount === 0 && arrivedCount === 0) return 0;
  const seats = game.isPrivateRoom()
    ? DataModelManager.getModel('PrivateRoomModel').playerNum
    : game.playerNum;
  const byPlace =
    seats === ConstDefine.PLAYER_TWO
      ? [points.winForTwoPlayer]
      : [points.winForFourPlayerFirst, points.winForFourPlayerSecond];
  return byPlace[place] ?? 0;
}
