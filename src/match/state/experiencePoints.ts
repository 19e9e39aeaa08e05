import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { DataModelManager } from '@/core/model/DataModelManager';

const usual = {
  /** For each token that is captured, or comes home. */
  kickChessExp: 2,
  arrivedChessExp: 2,
  winForTwoPlayer: 5,
  winForFourPlayerFirst: 7,
  winForFourPlayerSecond: 3,
  winForTeamUp: 5,
};

export type ExperiencePoints = typeof usual;

/** The experience that this match gives. The small board has numbers of its own. */
export function experiencePoints(): ExperiencePoints {
  const table = CommonCfgModel.getCommonDataByKey<
    Partial<ExperiencePoints> & { minimap?: Partial<ExperiencePoints> }
  >('LevelExp');
  const isSmall = DataModelManager.getModel('GameInfoModel').isMiniGame();
  return { ...usual, ...(isSmall ? table?.minimap : table) };
}
