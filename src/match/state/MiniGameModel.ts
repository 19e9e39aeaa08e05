import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';

/** What a match on the small board begins with, and what its stars are given for. */
export class MiniGameModel extends DataModelBase {
  /** This player's items. */
  itemInfoList: { itemId: number; itemNum: number }[] = [];
  /** By local seat, the tokens that begin on the board, and their path indexes. */
  activeChessList: { chessIndex: number; chessPos: number }[][] = [];
  /** Stars for a capture, for a token home, and those that win the match. */
  kickScore = 0;
  finishScore = 0;
  winSettleScore = 0;
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    MiniGameModel: MiniGameModel;
  }
}
DataModelManager.register('MiniGameModel', MiniGameModel);
