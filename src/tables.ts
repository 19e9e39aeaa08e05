import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { EntryCfgModel } from '@/core/config/EntryCfgModel';
import { LocalPushCfgModel } from '@/core/config/LocalPushCfgModel';
import { StateConfigModel } from '@/core/config/StateConfigModel';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { BubbleCfgModel } from '@/lobby/main/BubbleCfgModel';
import { AbTestModel } from '@/login/AbTestModel';
import { UpgradeCfgModel } from '@/login/UpgradeCfgModel';
import { OfflineProbabilityModel } from '@/match/dice/OfflineProbabilityModel';
import { RoomCfgModel } from '@/match/online/RoomCfgModel';
import { PlayerLevelCfgModel } from '@/player/PlayerLevelCfgModel';
import { AdsCfgModel } from '@/rewards/ads/AdsCfgModel';
import { ActivityInletModel } from '@/rewards/inlets/ActivityInletModel';
import { shopItems } from '@/shop/shopItems';

/** Has every owner of a configuration table take it: now the copies on this device, after each login the server's. */
export function loadTables(): void {
  const takeAndTell = () => {
    takeTables();
    MessageCenter.sendMessage('TablesInUse', undefined, false);
  };
  MessageCenter.addListen(takeTables, takeAndTell, MessageIDS.MsgID_TablesArrived);
  // The messages of the device name the player, who may have got his name with this login.
  MessageCenter.addListen(takeTables, () => LocalPushCfgModel.loadLocalPushCfg(), MessageIDS.MsgID_LoginEnd);
  takeTables();
}

function takeTables(): void {
  CommonCfgModel.loadCommonSetting(() => AbTestModel.init());
  EntryCfgModel.loadEntrySetting();
  BubbleCfgModel.loadBubbleSetting();
  LocalPushCfgModel.loadLocalPushCfg();
  PlayerLevelCfgModel.loadPlayerLevelSetting();
  RoomCfgModel.loadRoomSetting();
  OfflineProbabilityModel.loadConfig();
  DataModelManager.getModel('GoodsModel').loadGoodsSetting();
  shopItems.load();
  StateConfigModel.loadStateSetting();
  UpgradeCfgModel.loadConfig();
  ActivityInletModel.loadActivityInletSetting();
  AdsCfgModel.loadAdsSetting();
}

/** The prefabs of the tiles in the lobby of who is logged in. A plain page has other tiles. */
export function lobbyTiles(): string[] {
  return EntryCfgModel.getEntryCfgData().map((row) => EntryCfgModel.getEntryItemUrl(row.EntryType, true));
}
