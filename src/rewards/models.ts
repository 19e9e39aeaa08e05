import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';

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
    AnnouncementModel: AnnouncementModel;
  }
}
DataModelManager.register('AnnouncementModel', AnnouncementModel);
