import { beforeAll, expect, test } from 'vitest';
import { PLAYER_TYPE } from '@/core/const/ConstDefine';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { resources, setSoundOutput, world } from '@/engine';
import { nodeAssets } from '@/engine/node/assets';
import { startGame, time, touch, until, wait } from '../harness';
import { dice, openMatch, roster } from './play';

beforeAll(startGame);

const { PT_NORMAL, PT_ROBOT } = PLAYER_TYPE;
const { Game_Scene_Name: MATCH, Select_Scene_Name: LOBBY, LoginFb_Scene_Name: NEXT } = SceneManager;

/** Lets frames pass without waiting for what loads. */
function play(seconds: number): void {
  for (let i = 0; i < seconds * 60; i++) {
    time.advance(1000 / 60);
    world.frame(1 / 60);
  }
}

test('a match that is being left rests behind a slow load, and takes no message of the next scene', async () => {
  await openMatch({
    gameType: GameTypes.GT_Computer,
    playerNum: 4,
    playerTypes: [PT_NORMAL, PT_ROBOT, PT_ROBOT, PT_ROBOT],
  });
  const sounds: string[] = [];
  setSoundOutput({
    play: (clip) => {
      sounds.push(clip.name);
      return { stop() {}, setVolume() {} };
    },
    resume() {},
  });
  await touch(dice().throwBtn.node);
  sounds.length = 0;

  const source = nodeAssets();
  let arrive = () => {};
  const way = new Promise<void>((done) => {
    arrive = done;
  });
  resources.open({
    ...source,
    loadModule: async (path) => {
      if (path.startsWith('scenes/')) await way;
      return source.loadModule(path);
    },
  });
  const heard: string[] = [];
  const dying = {};
  MessageCenter.addListen(dying, () => heard.push(world.sceneName), 'InitTipsSwitch');
  SceneManager.loadSceneResource(NEXT, () => MessageCenter.delListen(dying));
  MessageCenter.sendMessage('InitTipsSwitch');
  play(10);
  expect([world.sceneName, sounds, heard]).toEqual([MATCH, [], []]);

  // A window that comes up meanwhile goes with its scene.
  UIManager.getInstance().ShowWindow(windowID.WindowID_Alert, { mainText: 'Wait' });
  play(1);
  arrive();
  await until(() => world.sceneName === NEXT);
  expect([heard, UIManager.getInstance().isShowWindow()]).toEqual([[NEXT], false]);
  resources.open(source);
  setSoundOutput(undefined);
});

test('who leaves a match that is still loading comes back to the lobby', async () => {
  SceneManager.returnSelectScene();
  await until(() => world.sceneName === LOBBY && !SceneManager.isChanging());
  SceneManager.loadSceneResource(MATCH);
  let left = false;
  roster.ExitGame(() => {
    left = true;
  });
  await until(() => left);
  await wait(1);
  expect(world.sceneName).toBe(LOBBY);
});
