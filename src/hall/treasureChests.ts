import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';
import {
  CReqDispatchTreasureMsgPara,
  CReqFetchTreasureMsgPara,
  CReqOpenTreasureMsgPara,
  E_TARVO_TREASURE_CHEST_TYPE,
} from '@/protocol/lobby/treasureChest';
import { claim } from './claims';
import { ask } from './send';
import { signed } from './signed';

const TreasureChestType = E_TARVO_TREASURE_CHEST_TYPE.E_PLAY_INFO_TRESURE_CHEST;

const backpack = () => DataModelManager.getModel('BackpackDataModel');

/** Chests that are given for staying. They lie in the backpack, whose model takes all answers. */
export const treasureChests = {
  /** Asks for the chests that the player has. */
  reqFetchTreasureMsgPara() {
    const request = signed(new CReqFetchTreasureMsgPara()).fill({ TreasureChestType });
    return ask(request.fill({ StartIndex: 0, FetcNum: ConstDefine.FetcNum }), (_result, answer) =>
      backpack().rsqFetchTreasureMsgPara(answer),
    );
  },

  /** Asks for a chest. */
  reqDispatchTreasureMsgPara() {
    const request = signed(new CReqDispatchTreasureMsgPara()).fill({ TreasureChestType });
    return claim(request, (_result, answer) => backpack().rsqDispatchTreasureMsgPara(answer));
  },

  /** Opens the chest in the backpack. */
  reqOpenTreasureMsgPara() {
    const request = signed(new CReqOpenTreasureMsgPara()).fill({ TreasureChestType });
    return claim(request.fill({ TreasureID: backpack().treasureID }), (_result, answer) =>
      backpack().rsqOpenTreasureMsgPara(answer),
    );
  },
};
