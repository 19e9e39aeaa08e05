import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';

// Invitations and what can be shared live on the servers.

/** The rewards for inviting others. */
export class InviteGiftModel {
  readonly isShow: boolean = false;
  reqInviteData(): void {}
}

/** What the player may boast of after a match. */
export class ShareGameModel extends DataModelBase {
  /** Sharing is on offer. */
  isShowPanel = false;
  /** The achievement to share; 0 none. */
  isShowSharePanelType = 0;
  requestExpID = 0;
  upGradeLevelShare = true;
  /** Sharing brings experience, and players are told so. */
  isShowTips = false;

  /** Forgets once a day what was offered. */
  recordLocalDays(): void {}
  /** Finds out what may be shared. */
  localShowSharePanelSwitch(): void {}
  /** Chooses the achievement. */
  setShowSharePanelType(): void {}
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    InviteGiftModel: InviteGiftModel;
    ShareGameModel: ShareGameModel;
  }
}
DataModelManager.register('InviteGiftModel', InviteGiftModel);
DataModelManager.register('ShareGameModel', ShareGameModel);
