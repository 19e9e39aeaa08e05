import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';

// Friends, chat and invitations live on the servers. Without them nobody asks, writes or answers.

/** The player's friends, and who wants to be one. */
export class FriendsInfoModel extends DataModelBase {
  /** The friend requests. */
  readonly applyFriendsList: object[] = [];

  get isHaveFriendsApply(): boolean {
    return this.applyFriendsList.length > 0;
  }

  /** Asks for a page of friends: of the login platform (1) or the game (2). */
  getFriendsData(
    _type: number,
    _start?: number,
    _count?: number,
    _done?: () => void,
    _withCoinGifts?: number,
  ): void {}
  /** Asks for a page of friend requests. */
  getApplyFriendsData(_start?: number, _count?: number): void {}
  /** Finds out whether friends may send each other coins. */
  checkIsShowSendBeanAction(): void {}
  clearCache(): void {}
}

/** The chat of the lobby. */
export class MainChatModel extends DataModelBase {
  /** Forgets what was said. */
  initChatData(): void {}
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
    FriendsInfoModel: FriendsInfoModel;
    MainChatModel: MainChatModel;
    InviteGiftModel: InviteGiftModel;
    ShareGameModel: ShareGameModel;
  }
}
DataModelManager.register('FriendsInfoModel', FriendsInfoModel);
DataModelManager.register('MainChatModel', MainChatModel);
DataModelManager.register('InviteGiftModel', InviteGiftModel);
DataModelManager.register('ShareGameModel', ShareGameModel);
