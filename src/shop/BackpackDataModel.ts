import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';

/** The skins that every player owns. */
export const BUBBLE_DEFAULT_SKIN_ID = 452020100;
export const DICE_DEFAULT_SKIN_ID = 452020200;
export const THEME_DEFAULT_SKIN_ID = 452020300;

/** What the player owns and has put on. The hall holds it: without it he has the skins that everybody has. */
export class BackpackDataModel extends DataModelBase {
  bubbleSkinId = BUBBLE_DEFAULT_SKIN_ID;
  diceSkinId = DICE_DEFAULT_SKIN_ID;
  themeSkinId = THEME_DEFAULT_SKIN_ID;
  /** Cards that pay for items during a match. */
  cardNum = 0;
  /** The gems. */
  readonly gemObj = { num: 0 };
  /** Games towards the chest for staying: played, and needed. */
  progress = 0;
  condition = 0;

  /** Asks the hall for everything. */
  getBackpackData(): void {}
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    BackpackDataModel: BackpackDataModel;
  }
}
DataModelManager.register('BackpackDataModel', BackpackDataModel);
