import { beforeAll, beforeEach, expect, test } from 'vitest';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { GameManager } from '@/core/scene/GameManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { ScreenAdapter } from '@/core/scene/ScreenAdapter';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { ServerTime } from '@/core/util/ServerTime';
import { application, Component, environment, resources, world } from '@/engine';
import { nodeAssets } from '@/engine/node/assets';
import { find, startGame, time, touch, until, visible, wait } from '../harness';

const { Game_Scene_Name: MATCH, Select_Scene_Name: LOBBY } = SceneManager;

let log: unknown[] = [];
const listener = {};

// All of the game is compiled here.
beforeAll(async () => {
  environment.system = 'android';
  await startGame();
}, 60_000);

beforeEach(async () => {
  log = [];
  MessageCenter.delListen(listener);
  SceneManager.returnSelectScene();
  await until(() => world.sceneName === LOBBY && !world.changing);
});

test('messages wait for the new scene, then the callback runs, then the end is told', async () => {
  class Newcomer extends Component {
    override onLoad() {
      log.push('load');
      MessageCenter.addListen(listener, (data) => log.push(data), MessageIDS.MsgID_UpdateShopType);
    }
    override start() {
      log.push('start');
    }
  }
  MessageCenter.addListen(listener, (pair) => log.push(pair), MessageIDS.MsgID_ChangeSceneEnd);
  const source = nodeAssets();
  const scene = await source.loadModule(`scenes/${MATCH}`);
  const withNewcomer = { ...(scene.default as object), parts: [{ kind: Newcomer, fields: {} }] };
  resources.open({
    ...source,
    loadModule: async (path) =>
      path === `scenes/${MATCH}` ? { default: withNewcomer } : source.loadModule(path),
  });
  SceneManager.loadSceneResource(MATCH, () => log.push('called'));
  MessageCenter.sendMessage(MessageIDS.MsgID_UpdateShopType, 3);
  // Asked for while the match is loading, so it follows; the lobby loads once for both.
  SceneManager.returnSelectScene(() => log.push('left'));
  SceneManager.returnSelectScene(() => log.push('also left'));
  expect(log).toEqual([]);
  await until(() => log.includes('also left'));
  await wait(1);
  expect(log).toEqual(['load', 3, 'called', [LOBBY, MATCH], 'start', 'left', 'also left', [MATCH, LOBBY]]);
  SceneManager.returnSelectScene(() => log.push('never'));
  resources.open(source);
});

test('a scene that cannot be had leads back to the old one, and the player is told', async () => {
  SceneManager.loadSceneResource('Nowhere', () => log.push('never'));
  const old = world.scene;
  await until(() => world.scene !== old);
  await until(() => visible().some((path) => path.includes('TipsManage')));
  MessageCenter.addListen(listener, (data) => log.push(data), MessageIDS.MsgID_UpdateShopType);
  MessageCenter.sendMessage(MessageIDS.MsgID_UpdateShopType, 4);
  expect([world.sceneName, log]).toEqual([LOBBY, [4]]);
});

test('who is sent to the login comes there, though a way into a room fails meanwhile', async () => {
  SceneManager.loadSceneResource(SceneManager.LoginApp_Scene_Name);
  SceneManager.returnSelectScene(() => log.push('never'));
  await until(() => !SceneManager.isChanging());
  expect([world.sceneName, log]).toEqual([SceneManager.LoginApp_Scene_Name, []]);
});

test('the back key asks before it ends the game, and only the answer counts', async () => {
  const quit = host.quit;
  host.quit = () => log.push('quit');
  const press = () => application.emit('keydown', 'GoBack');
  press();
  await until(() => UIManager.getInstance().GetWindow(windowID.WindowID_Alert));
  await wait(0.5);
  press();
  expect(find('_ConfirmBtn').activeInTree).toBe(true);
  await touch('_CancelBtn');
  await wait(0.5);
  expect([UIManager.getInstance().GetWindow(windowID.WindowID_Alert), log]).toEqual([null, []]);
  press();
  await until(() => UIManager.getInstance().GetWindow(windowID.WindowID_Alert));
  await wait(0.5);
  await touch('_ConfirmBtn');
  expect(log).toEqual(['quit']);
  host.quit = quit;
});

test('in a match the back key leaves the match', async () => {
  SceneManager.loadSceneResource(MATCH);
  await until(() => world.sceneName === MATCH && !world.changing);
  log = [];
  MessageCenter.addListen(listener, () => log.push('exit'), MessageIDS.MsgID_ExitGame);
  application.emit('keydown', 'Escape');
  application.emit('keydown', 'GoBack');
  expect(log).toEqual(['exit']);
  expect(UIManager.getInstance().GetWindow(windowID.WindowID_Alert)).toBeNull();
});

test("the first scene's second manager is dropped", async () => {
  SceneManager.loadSceneResource(SceneManager.LoginApp_Scene_Name);
  await until(() => world.sceneName === SceneManager.LoginApp_Scene_Name && !world.changing);
  expect(world.root.getComponentsInChildren(GameManager)).toHaveLength(1);
});

test("the server's clock goes on by the time that passes, with frames or without", async () => {
  const answered = Date.UTC(2030, 0, 1);
  ServerTime.set(answered);
  await wait(60);
  time.advance(60_000); // the page is hidden
  expect(ServerTime.now() - answered).toBe(120_000);
});

test.each([
  [false, 2.1, [true, true]],
  [false, 1.95, [false, false]],
  [true, 1.95, [false, true]],
])('Instant Games %s, height to width %d: very tall %j', (instant, ratio, tall) => {
  const { isInstantGame } = host;
  Object.assign(host, { isInstantGame: () => instant });
  const { windowWidth, windowHeight } = environment;
  Object.assign(environment, { windowWidth: 1000, windowHeight: 1000 * ratio });
  expect([ScreenAdapter.isIphoneX(), ScreenAdapter.isIphoneX(false)]).toEqual(tall);
  Object.assign(environment, { windowWidth, windowHeight });
  host.isInstantGame = isInstantGame;
});
