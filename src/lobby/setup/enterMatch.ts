import { UISoundManager } from '@/core/audio/UISoundManager';
import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';

/** Keeps touches off until the match is there; the spinner waits for slow devices. */
export function waitForMatch(): void {
  UIManager.getInstance().showLoading({ showDelay: 1, closeTime: 60 });
  UISoundManager.getInstance().stopMusic();
}

/** Notes what is played now; the shop's offers go by it. */
export function rememberGame(): void {
  const { gameType, playerNum } = DataModelManager.getModel('GameInfoModel');
  LocalManager.setString(ConstDefine.LocalSavedData.LastGameType, `${gameType},${playerNum}`);
}

/** Starts the match that the models have been set up for. */
export function enterMatch(): void {
  waitForMatch();
  SceneManager.loadSceneResource(SceneManager.Game_Scene_Name);
}
