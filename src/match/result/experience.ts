import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';

const usual = {
  kickChessExp: 2,
  arrivedChessExp: 2,
  winForTwoPlayer: 5,
  winForFourPlayerFirst: 7,
  winForFourPlayerSecond: 3,
  winForTeamUp: 5,
};

type Points = typeof usual;

/** Notes with this player what the match has earned him. */
export function earnExperience(self: PlayerInfoItem): void {
  const game = DataModelManager.getModel('GameInfoModel');
  const table = CommonCfgModel.getCommonDataByKey<Partial<Points> & { minimap?: Partial<Points> }>(
    'LevelExp',
  );
  const points = { ...usual, ...(game.isMiniGame() ? table?.minimap : table) };
  self.KickExp = self.KickCount * points.kickChessExp;
  self.ArrivedExp = self.arrivedCount * points.arrivedChessExp;
  self.WinGetExp = game.isMiniGame() ? 0 : pointsForPlace(self, points);
  self.AddExp = self.KickExp + self.ArrivedExp + self.WinGetExp;
}

/** Teams earn them together; else nobody does who has neither captured a token nor brought one home. */
function pointsForPlace({ KickCount, arrivedCount }: PlayerInfoItem, points: Points): number {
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
