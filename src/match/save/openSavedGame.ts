import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { TimerManager } from '@/core/util/TimerManager';
import { AdManager } from '@/rewards/AdManager';
import type { SavedGame } from './records';

/** Seconds in which the match begins before the saved one takes its place. */
const START = 0.1;

/** Hears when a match has been restored, as long as one is being opened. */
const opening = {};

/**
 * Goes from the lobby into a match that was saved. `restored` is called when it goes on there: until then the
 * player may still lose his way, and needs what is stored.
 */
export function openSavedGame(game: SavedGame, restored: () => void): void {
  const match = DataModelManager.getModel('GameInfoModel');
  AdManager.getInstance().isSaveGame = true;
  match.gameInfo = game.gameInfo;
  DataModelManager.getModel('PlayerInfoModel').InitOfflinePlayerInfo(game);
  match.reconnectState = true;
  const restore = () => MessageCenter.sendMessage(MessageIDS.MsgID_RconnectInfo, { playerInfo: game });
  const end = () => MessageCenter.delListen(opening);
  SceneManager.loadSceneResource(SceneManager.Game_Scene_Name, () => {
    // The rules begin to listen later, and so hear it first.
    MessageCenter.addListen(
      opening,
      () => {
        end();
        restored();
      },
      MessageIDS.MsgID_RconnectInfo,
    );
    MessageCenter.addListen(opening, end, MessageIDS.MsgID_ChangeSceneBeing);
    TimerManager.addTimeCallBack(START, restore);
  });
}
