import { DataModelManager } from '@/core/model/DataModelManager';
import { PlayerLevelCfgModel } from './PlayerLevelCfgModel';

/** The level of the player on this device; 0 as long as it is not known. */
export function ownLevel(): number {
  const { Score } = DataModelManager.getModel('PersonalInfoModel');
  return PlayerLevelCfgModel.getPlayerShowData(Score)?.level ?? 0;
}
