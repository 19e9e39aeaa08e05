import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import type { CNotifyChatMsg, CRspFetchChatMsg, CRspSendChatMsg } from '@/protocol/lobby/chat';

// Chat and invitations live on the servers.

/** The chat of the lobby. */
export class MainChatModel extends DataModelBase {
  /** Forgets what was said. */
  initChatData(): void {}
  /** Takes what became of a message, what friends wrote meanwhile, and what others say. */
  onRspSendChat(_result: number, _answer?: InstanceType<typeof CRspSendChatMsg>): void {}
  onFetchUnreadMsg(_result: number, _answer?: InstanceType<typeof CRspFetchChatMsg>): void {}
  updateWorldChatData(_notice: InstanceType<typeof CNotifyChatMsg>): void {}
}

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

  /** Forgets once a day what was offered. */
  recordLocalDays(): void {}
  /** Finds out what may be shared. */
  localShowSharePanelSwitch(): void {}
  /** Chooses the achievement. */
  setShowSharePanelType(): void {}
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    MainChatModel: MainChatModel;
    InviteGiftModel: InviteGiftModel;
    ShareGameModel: ShareGameModel;
  }
}
DataModelManager.register('MainChatModel', MainChatModel);
DataModelManager.register('InviteGiftModel', InviteGiftModel);
DataModelManager.register('ShareGameModel', ShareGameModel);
