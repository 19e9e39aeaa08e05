import { attempt, clock, type Loaded, type Prefab, resources, world } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { MessageCenter } from '../event/MessageCenter';
import { MessageIDS } from '../event/MessageIDS';
import { DataModelManager } from '../model/DataModelManager';
import '../res/PreloadGameResModel';
import { ResourceManager } from '../res/ResourceManager';
import { retried } from '../res/SafeLoader';
import { UIManager } from '../ui/UIManager';
import { host } from '../util/host';
import { textOf } from '../util/textOf';

interface Change {
  scene: string;
  callback?: () => void;
}

/** Changes that were asked for, the running one first. */
const changes: Change[] = [];

/** The scenes of the game, and the way from one to the next. */
export const SceneManager = {
  /** The login. */
  LoginApp_Scene_Name: 'LoginApp',
  /** The lobby of the Instant Games build. */
  LoginFb_Scene_Name: 'LoginFb',
  /** The lobby. */
  Select_Scene_Name: 'SelectGame',
  /** A match, in every mode. */
  Game_Scene_Name: 'MainGamePlay',

  getcurSceneName: () => world.sceneName,

  /** The lobby of this build. */
  getSelectScene(): string {
    return host.isInstantGame() ? SceneManager.LoginFb_Scene_Name : SceneManager.Select_Scene_Name;
  },

  /** Goes back to the lobby; there already, it does nothing and calls nobody. */
  returnSelectScene(callback?: () => void): void {
    const lobby = SceneManager.getSelectScene();
    if (SceneManager.getcurSceneName() !== lobby) SceneManager.loadSceneResource(lobby, callback);
  },

  /**
   * Changes the scene. Messages wait until the new scene listens: first they are delivered, then the callback
   * runs, then "ChangeSceneEnd" is told. A change that is asked for during another one follows it.
   */
  loadSceneResource(scene: string, callback?: () => void): void {
    changes.push({ scene, callback });
    if (changes.length === 1) begin({ scene, callback });
  },

  /** Loads a scene without changing to it. */
  preloadScene(name: string, done: Loaded<Prefab>): void {
    resources.load(`scenes/${name}`, 'prefab', done);
  },

  /** Loads the overlays that every scene may need at any time. */
  loadPrefabs(): void {
    const manager = ResourceManager.getInstance();
    manager.setLoadPrefabNames(['prefabs/Tips', 'prefabs/Loading'], () => {});
    manager.loadPrefab();
  },
};

function begin({ scene, callback }: Change): void {
  const previous = world.sceneName;
  MirvoFacade.getLogger().info(`loadSceneResource setGlobalCacheMessage true preSceneName = ${previous}`);
  MessageCenter.setGlobalCacheMessage(true);
  const since = clock.elapsed();
  MessageCenter.sendMessage(MessageIDS.MsgID_ChangeSceneBeing, undefined, false);

  const open = () =>
    retried(
      (done) => world.loadScene(scene, done),
      (error) => {
        if (error) fail(scene, previous, error);
        else {
          MirvoFacade.getLogger().info(`${scene} launched after ${Math.round(clock.elapsed() - since)} ms`);
          finish(previous, callback);
        }
      },
      0,
      scene,
    );
  if (scene === SceneManager.Game_Scene_Name) {
    DataModelManager.getModel('PreloadGameResModel').load(open);
  } else {
    SceneManager.loadPrefabs();
    open();
  }
}

function finish(previous: string, callback?: () => void): void {
  MessageCenter.setGlobalCacheMessage(false);
  if (callback) attempt(callback);
  MessageCenter.sendMessage(MessageIDS.MsgID_ChangeSceneEnd, [previous, world.sceneName]);
  next();
}

/**
 * The old scene still runs, yet its windows are forgotten: it is opened anew, as if the player came back from the
 * one that failed, and he is told.
 */
function fail(scene: string, previous: string, error: Error): void {
  MirvoFacade.getLogger().error(`loadSceneResource failed: ${error}`);
  world.loadScene(previous, () => {
    finish(scene);
    UIManager.getInstance().showTips({ hintText: textOf('AlertText.Common_Netword_Fail') });
  });
}

function next(): void {
  changes.shift();
  const change = changes[0];
  if (change) begin(change);
}
