import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { TimerManager } from '@/core/util/TimerManager';
import { AdManager } from '@/rewards/AdManager';
import type { SavedGame } from './records';

/** Seconds in which the match begins before the saved one takes its place. */
const START = 0.1;

/** Goes from the lobby into a match that was saved; `arrived` is called when it is there. */
export function openSavedGame(game: SavedGame, arrived?: () => void): void {
  const match = DataModelManager.getModel('GameInfoModel');
  AdManager.getInstance().isSaveGame = true;
  match.gameInfo = game.gameInfo;
  DataModelManager.getModel('PlayerInfoModel').InitOfflinePlayerInfo(game);
  match.reconnectState = true;
  const restore = () => MessageCenter.sendMessage(MessageIDS.MsgID_RconnectInfo, { playerInfo: game });
  SceneManager.loadSceneResource(SceneManager.Game_Scene_Name, () => {
    TimerManager.addTimeCallBack(START, restore);
    arrived?.();
  });
}
