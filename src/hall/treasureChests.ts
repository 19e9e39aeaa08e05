import { ConstDefine } from '@/core/const/ConstDefine';
import {
  CReqDispatchTreasureMsgPara,
  CReqFetchTreasureMsgPara,
  CReqOpenTreasureMsgPara,
  E_TARVO_TREASURE_CHEST_TYPE,
} from '@/protocol/lobby/treasureChest';
import { claim } from './claims';
import { ask, type DoneOf } from './send';
import { signed } from './signed';

const TreasureChestType = E_TARVO_TREASURE_CHEST_TYPE.E_PLAY_INFO_TRESURE_CHEST;

/** Chests that are given for staying. They lie in the backpack, whose model asks for them. */
export const treasureChests = {
  /** Asks for the chests that the player has. */
  reqFetchTreasureMsgPara(done: DoneOf<typeof CReqFetchTreasureMsgPara>) {
    const request = signed(new CReqFetchTreasureMsgPara()).fill({ TreasureChestType });
    ask(request.fill({ StartIndex: 0, FetcNum: ConstDefine.FetcNum }), done);
  },

  /** Asks for a chest. */
  reqDispatchTreasureMsgPara(done: DoneOf<typeof CReqDispatchTreasureMsgPara>) {
    claim(signed(new CReqDispatchTreasureMsgPara()).fill({ TreasureChestType }), done);
  },

  /** Opens a chest. */
  reqOpenTreasureMsgPara(TreasureID: number, done: DoneOf<typeof CReqOpenTreasureMsgPara>) {
    claim(signed(new CReqOpenTreasureMsgPara()).fill({ TreasureChestType, TreasureID }), done);
  },
};
