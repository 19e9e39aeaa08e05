import '@/core/audio/UISoundManager';
import { BubbleCfgModel } from '@/core/config/BubbleCfgModel';
import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { EntryCfgModel } from '@/core/config/EntryCfgModel';
import { LocalPushCfgModel } from '@/core/config/LocalPushCfgModel';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { LoginType } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { ResourceLoader } from '@/core/res/ResourceLoader';
import { safeLoadResWithType } from '@/core/res/SafeLoader';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { host } from '@/core/util/host';
import { screen, world } from '@/engine';
import { OfflineProbabilityModel } from '@/match/dice/OfflineProbabilityModel';
import { interruptedGame } from '@/match/save/savedGames';
import { bootMirvo } from '@/mirvo/boot';
import { RoomCfgModel } from '@/online/RoomCfgModel';
import '@/online/services';
import { PlayerLevelCfgModel } from '@/player/PlayerLevelCfgModel';
import { selectTable, tableOfLanguage } from '@/text';
import './models';

const TALL_INSTANT_GAME = 1.6;
const LOBBY_WINDOW = 'prefabs/MainSelectPanel1';

/** Starts the game in the running engine and resolves when the lobby stands. */
export async function startGame(): Promise<void> {
  if (host.isInstantGame()) screen.tallRatio = TALL_INSTANT_GAME;
  bootMirvo();
  // All of it is asked for at once and arrives in this order: texts and tables are there before any scene.
  selectTable(tableOfLanguage(LocalManager.getLanguageType()));
  loadShippedTables();
  const login = openLogin();
  const lobby = SceneManager.getSelectScene();
  const lobbyLoaded = Promise.all([loadPrefab(`scenes/${lobby}`), loadPrefab(LOBBY_WINDOW)]);
  ResourceLoader.loadRes(`sound/effect/${AudioEffectName.Effect_comm_click}`, 'sound');
  await login;
  await lobbyLoaded;
  DataModelManager.getModel('GameInfoModel').userLoginType = LoginType.OfflineLogin;
  LocalManager.removeEveryDay();
  LocalManager.removeEveryWeek();
  interruptedGame.rescue();
  await new Promise<void>((done) => {
    SceneManager.loadSceneResource(lobby, () => {
      MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
      done();
    });
  });
}

/** The tables that a player without the servers plays by. */
function loadShippedTables(): void {
  CommonCfgModel.loadCommonSetting();
  EntryCfgModel.loadEntrySetting();
  BubbleCfgModel.loadBubbleSetting();
  LocalPushCfgModel.loadLocalPushCfg();
  PlayerLevelCfgModel.loadPlayerLevelSetting();
  RoomCfgModel.loadRoomSetting();
  OfflineProbabilityModel.loadConfig();
  DataModelManager.getModel('GoodsModel').loadGoodsSetting();
}

/** The first scene; it holds the node that lives for the whole run. */
function openLogin(): Promise<void> {
  return new Promise((done, fail) => {
    world.loadScene(SceneManager.LoginApp_Scene_Name, (error) => (error ? fail(error) : done()));
  });
}

/** Has a scene or a window ready, so that it is there as soon as it is shown. */
function loadPrefab(path: string): Promise<void> {
  return new Promise((done, fail) => {
    safeLoadResWithType(path, 'prefab', (error) => (error ? fail(error) : done()));
  });
}
