import { DataModelManager } from '@/core/model/DataModelManager';

/** The coins of the player on this device. */
export const ownCoins = (): number => DataModelManager.getModel('PersonalInfoModel').Bean;
