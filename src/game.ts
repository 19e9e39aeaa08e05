import { clock } from '@/base/clock';
import '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { UserLocalDataKey } from '@/core/const/UserLocalDataKey';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { ResourceLoader } from '@/core/res/ResourceLoader';
import { safeLoadResWithType } from '@/core/res/SafeLoader';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { host } from '@/core/util/host';
import { type AssetKind, resources, screen, world } from '@/engine';
import '@/hall/HallManager';
import { isInApp } from '@/hosts/android/bridge';
import { installAndroidHost } from '@/hosts/android/install';
import { installInstantHost } from '@/hosts/instant/install';
import '@/login/facade';
import '@/login/miniGame/BootBehavior';
import '@/login/ReconnectManager';
import '@/lobby/invite/launchLinks';
import { keepTrue } from '@/lobby/scene/keepTrue';
import { OFFLINE_TILE, prepareOffline } from '@/lobby/scene/prepareOffline';
import { listenToLinks } from '@/match/online/listenToLinks';
import { interruptedGame } from '@/match/save/savedGames';
import { bootMirvo } from '@/mirvo/boot';
import { loadRareHosts } from '@/mirvo/core/hostAdapters';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { selectTable, tableOfLanguage } from '@/text';
import './models';
import { loadTables, lobbyTiles } from './tables';

const TALL_INSTANT_GAME = 1.6;
/** Ms in which the player sees what has come, before the game goes on getting ready. */
const FIRST_LOOK = 400;
const LOBBY_WINDOW = 'prefabs/MainSelectPanel1';
/** A login of the Instant Games host stops for its questions. */
const REGION_WINDOW = 'prefabs/Region/NewRegionPanel';

/**
 * Starts the game in the running engine. Resolves when there is something to see: the login where a host can log
 * the player in, else the lobby.
 */
export async function startGame(): Promise<void> {
  const isInstantGame = host.isInstantGame();
  const isHosted = isInstantGame || isInApp();
  if (isInstantGame) {
    screen.tallRatio = TALL_INSTANT_GAME;
    installInstantHost();
  } else if (isInApp()) installAndroidHost();
  bootMirvo();
  if (isInstantGame) await loadRareHosts();
  MirvoFacade.getCore(); // asks where the servers are
  listenToLinks();
  keepTrue();
  // All of it is asked for at once and arrives in this order: texts and tables are there before any scene.
  selectTable(tableOfLanguage(LocalManager.getLanguageType()));
  loadTables();
  interruptedGame.rescue();
  const lobbyEntered = new Promise<void>((done) => {
    MessageCenter.addListen(startGame, () => done(), MessageIDS.MsgID_LoginEnd);
  });
  const launch = isInApp() ? SceneManager.LoginApp_Scene_Name : 'Launch';
  const first = isInstantGame ? 'FbLaunch' : launch;
  await openFirst(first);
  const lobby = [`scenes/${SceneManager.getSelectScene()}`, LOBBY_WINDOW];
  // What a player is asked before he comes into the lobby comes before that.
  if (isInstantGame) await new Promise<void>((done) => resources.loadBare(REGION_WINDOW, () => done()));
  const shown = load(`scenes/${first}`);
  if (isHosted) {
    const coming = [...lobby, ...lobbyTiles()].map((path) => resources.prefetch([[path, 'prefab']]));
    const isKnown = LocalManager.getString(UserLocalDataKey.LocalData_Uin) !== null;
    if (isInApp() && !isKnown) void Promise.all(coming).then(prepareOffline); // he is at the choice of a login
    await shown;
  } else {
    const offline = load(OFFLINE_TILE, 'spriteFrame');
    await Promise.all([shown, ...lobby.map((path) => load(path)), offline, lobbyEntered]);
  }
  // With the first sound the device opens its output, for which the page stands still.
  clock.setTimeout(() => {
    ResourceLoader.loadRes(`sound/effect/${AudioEffectName.Effect_comm_click}`, 'sound');
  }, FIRST_LOOK);
}

/**
 * The first scene; it holds the node that lives for the whole run. The page's own screen covers it until its pictures
 * have come: who is known is being logged in meanwhile.
 */
function openFirst(scene: string): Promise<void> {
  return new Promise((done, fail) => {
    world.loadScene(scene, (error) => (error ? fail(error) : done()), true);
  });
}

/** Has something ready, so that it is there as soon as it is shown. */
function load(path: string, kind: AssetKind = 'prefab'): Promise<void> {
  return new Promise((done, fail) => {
    safeLoadResWithType(path, kind, (error) => (error ? fail(error) : done()));
  });
}
