import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';

/** What the player may boast of after a match. `achievements.ts` chooses it. */
export class ShareGameModel extends DataModelBase {
  /** Sharing is on offer here. */
  isShowPanel = false;
  /** The achievement to share, a value of `SharePanelType`; 0 for none. */
  isShowSharePanelType = 0;
  /** What the servers call the experience for it. */
  requestExpID = 0;
  /** Sharing brings experience, and players are told so. */
  isShowTips = false;
  /** Beginners are not asked to share anything. */
  upGradeLevelShare = true;
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    ShareGameModel: ShareGameModel;
  }
}
DataModelManager.register('ShareGameModel', ShareGameModel);
