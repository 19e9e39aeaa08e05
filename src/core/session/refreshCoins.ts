import { DataModelManager } from '@/core/model/DataModelManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { EM_INFO_BIT_FLAG } from '@/protocol/lobby/personalInfo';

/** Asks the server for the player's coins, which every coin display then shows. */
export function OnOnlyRefreshCoins(callback?: (result: number) => void): void {
  const { loginRes } = DataModelManager.getModel('SessionModel');
  if (loginRes !== 0) {
    callback?.(loginRes);
    return;
  }
  MirvoFacade.getHallManager().queryTarvoPersonalInfo(EM_INFO_BIT_FLAG.EM_INFO_BEAN, null, (result, info) => {
    if (info?.Result === 0) DataModelManager.getModel('PersonalInfoModel').Bean = info.Bean;
    callback?.(result);
  });
}
