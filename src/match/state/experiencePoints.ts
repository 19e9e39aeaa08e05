import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { DataModelManager } from '@/core/model/DataModelManager';
import { type ExperiencePoints, type LevelExp, pointsIn } from '@/protocol/experience';

/** The experience that this match gives. */
export const experiencePoints = (): ExperiencePoints =>
  pointsIn(
    CommonCfgModel.getCommonDataByKey<LevelExp>('LevelExp'),
    DataModelManager.getModel('GameInfoModel').isMiniGame(),
  );
