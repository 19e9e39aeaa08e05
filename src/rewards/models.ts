import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';

// Gifts and what is given for watching advertisements live on the servers. Without them there are none.

/** How often rewarded videos may be watched in a day, and were. */
export class AdsModel extends DataModelBase {
  getWatchTotal(_placement: string): number {
    return 0;
  }
  getWatchCount(_placement: string): number {
    return 0;
  }
  /** Seconds between two videos. */
  getCoolingCdTime(_placement: string): number {
    return 0;
  }
}

/** The gifts of the first days. */
export class NewUserActivityModel extends DataModelBase {
  /** 0: none; 1: they open by themselves; 2: an icon leads there. -1 until it is known. */
  showType = -1;
  /** Whether they may open; absent until somebody decides. */
  canShow?: boolean;
}

/** What everybody is told after the login. */
export class AnnouncementModel extends DataModelBase {
  /** Takes what the login service tells before anybody is logged in. */
  setLoginBeforeAnnouncement(_reply: object): void {}
  /** Shows that the game is closed for now; whether it is. */
  checkLoginBeforeAnnouncement(): boolean {
    return false;
  }
  checkLoginAfterAnnouncement(): void {}
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    AdsModel: AdsModel;
    NewUserActivityModel: NewUserActivityModel;
    AnnouncementModel: AnnouncementModel;
  }
}
DataModelManager.register('AdsModel', AdsModel);
DataModelManager.register('NewUserActivityModel', NewUserActivityModel);
DataModelManager.register('AnnouncementModel', AnnouncementModel);
