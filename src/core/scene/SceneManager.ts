import { attempt, clock, type GameNode, patiently, resources, world } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { MessageCenter } from '../event/MessageCenter';
import { MessageIDS } from '../event/MessageIDS';
import { ResourceManager } from '../res/ResourceManager';
import { tellLost } from '../ui/tellLost';
import { host } from '../util/host';

interface Change {
  scene: string;
  /** Called when the scene stands. */
  callbacks: (() => void)[];
}

/** Changes that were asked for, the running one first. */
const changes: Change[] = [];
/** The scene that is being left. */
let left: GameNode | null = null;

const awaitingLobby: (() => void)[] = [];

type Preparation = (ready: (error?: Error) => void) => void;
const preparations = new Map<string, Preparation>();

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

  isInMatch: (): boolean => SceneManager.getcurSceneName() === SceneManager.Game_Scene_Name,

  /** The lobby of this build. */
  getSelectScene(): string {
    return host.isInstantGame() ? SceneManager.LoginFb_Scene_Name : SceneManager.Select_Scene_Name;
  },

  /** Where the player will be when all changes are done. */
  getDestination: (): string => changes.at(-1)?.scene ?? SceneManager.getcurSceneName(),

  /** Whether the running scene is being left, or the next one has not been told yet. */
  isChanging: () => changes.length > 0,

  /** Whether the running scene is only still to be seen. */
  isLeaving: () => left !== null && left === world.scene,

  /** Asked later, the answer says whether the player is still in this scene: what he has waited for opens only there. */
  noteScene(): () => boolean {
    const { scene } = world;
    return () => world.scene === scene && !SceneManager.isLeaving();
  },

  /**
   * Goes back to the lobby, also from a scene that is still loading; there already, it does nothing and calls nobody.
   * Who is on his way to the login goes there, whatever fails meanwhile.
   */
  returnSelectScene(callback?: () => void): void {
    if (changes.at(-1)?.scene === SceneManager.LoginApp_Scene_Name) return;
    const lobby = SceneManager.getSelectScene();
    if (SceneManager.getDestination() !== lobby) SceneManager.loadSceneResource(lobby, callback);
    else if (callback) changes.at(-1)?.callbacks.push(callback);
  },

  /**
   * Changes the scene. Messages wait until the new scene listens: first they are delivered, then the callback
   * runs, then "ChangeSceneEnd" is told. A change that is asked for during another one follows it.
   */
  loadSceneResource(scene: string, callback?: () => void): void {
    const change = { scene, callbacks: callback ? [callback] : [] };
    changes.push(change);
    if (changes.length === 1) begin(change);
  },

  /** Does what belongs into the lobby: now, or when the player is back from his match. Who logs out is spared it. */
  whenInLobby(work: () => void): void {
    const { Game_Scene_Name, LoginApp_Scene_Name } = SceneManager;
    const destination = SceneManager.getDestination();
    if (SceneManager.isInMatch() || destination === Game_Scene_Name) awaitingLobby.push(work);
    else if (destination !== LoginApp_Scene_Name) work();
  },

  /** Has `prepare` load what a scene shows first, each time before it opens. With an error it stays closed. */
  beforeScene(scene: string, prepare: Preparation): void {
    preparations.set(scene, prepare);
  },

  /** Has a scene ready for later; what is needed meanwhile comes first. */
  preloadScene(name: string): void {
    resources.prefetch([[`scenes/${name}`, 'prefab']]);
  },

  /** Loads the overlays that every scene may need at any time. */
  loadPrefabs(): void {
    const manager = ResourceManager.getInstance();
    manager.setLoadPrefabNames(['prefabs/Tips', 'prefabs/Loading'], () => {});
    manager.loadPrefab();
  },
};

function begin({ scene, callbacks }: Change): void {
  const previous = world.sceneName;
  left = world.scene;
  MirvoFacade.getLogger().info(`loadSceneResource setGlobalCacheMessage true preSceneName = ${previous}`);
  MessageCenter.setGlobalCacheMessage(true);
  const since = clock.elapsed();
  MessageCenter.sendMessage(MessageIDS.MsgID_ChangeSceneBeing, undefined, false);
  // Who goes elsewhere gives up the room that he was in, or on his way to.
  MirvoFacade.getCore().playerInfo.room.giveUp();
  // What is being left must not play on behind a slow load. What comes up meanwhile, such as a hint, is alive.
  for (const node of world.canvas?.children ?? []) node.rest();

  const open = (error?: Error | null) => {
    if (error) fail(scene, previous, error);
    else
      world.loadScene(scene, (fault) => {
        if (fault) {
          fail(scene, previous, fault);
          return;
        }
        MirvoFacade.getLogger().info(`${scene} launched after ${Math.round(clock.elapsed() - since)} ms`);
        finish(previous, callbacks);
      });
  };
  const ready = patiently(open, () => open(new Error('its files stay away')));
  const load = () => resources.load(`scenes/${scene}`, 'prefab', ready);
  const prepare = preparations.get(scene);
  if (prepare) prepare((error) => (error ? ready(error) : load()));
  else {
    SceneManager.loadPrefabs();
    load();
  }
}

function finish(previous: string, callbacks: (() => void)[] = []): void {
  left = null;
  MessageCenter.setGlobalCacheMessage(false);
  for (const callback of callbacks) attempt(callback);
  MessageCenter.sendMessage(MessageIDS.MsgID_ChangeSceneEnd, [previous, world.sceneName]);
  if (!SceneManager.isInMatch()) {
    const isInLobby = world.sceneName === SceneManager.getSelectScene();
    for (const work of awaitingLobby.splice(0)) if (isInLobby) attempt(work);
  }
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
    tellLost();
  });
}

function next(): void {
  changes.shift();
  const change = changes[0];
  if (change) begin(change);
}
