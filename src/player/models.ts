import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';

// The ranking lives on the servers. Without them there is none.

export class RankingModel extends DataModelBase {
  /** Asks for a page of the friends' ranking, or of everybody's; calls back when it has come. */
  getRankListMess(_nextPage: boolean, _done?: () => void): void {}
  getGlobalRankData(_nextPage: boolean, _done?: () => void): void {}
}

/** Asks players to rate the game. */
export class ShowAssessModel extends DataModelBase {
  /** The question waits for the end of the level-up window. */
  showAssessSwitch = false;
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    RankingModel: RankingModel;
    ShowAssessModel: ShowAssessModel;
  }
}
DataModelManager.register('RankingModel', RankingModel);
DataModelManager.register('ShowAssessModel', ShowAssessModel);
