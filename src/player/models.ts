import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';

/** Asks players to rate the game. */
export class ShowAssessModel extends DataModelBase {
  /** The question waits for the end of the level-up window. */
  showAssessSwitch = false;
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    ShowAssessModel: ShowAssessModel;
  }
}
DataModelManager.register('ShowAssessModel', ShowAssessModel);
