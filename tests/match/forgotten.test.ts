import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { expect, test } from 'vitest';
import { SceneManager } from '@/core/scene/SceneManager';
import { world } from '@/engine';
import { startGame, touch, until, wait } from '../harness';

setFlagsFromString('--expose_gc');
const collectGarbage = runInNewContext('gc') as () => void;

const currentScene = () => new WeakRef(world.scene as object);

test('nothing holds a match once it has been left', async () => {
  await startGame();
  await wait(1);
  await touch('_BtnComputer');
  await wait(0.5);
  await touch('_P4');
  await touch('_EnterGame');
  await until(() => world.sceneName === SceneManager.Game_Scene_Name);
  await wait(20);
  const match = currentScene();
  await touch('_Top/_BtnClose');
  await wait(0.5);
  await touch('Alert/_ConfirmBtn');
  await until(() => world.sceneName === SceneManager.Select_Scene_Name);
  await wait(1);
  // A file that is still being read may hold it for a moment.
  const isForgotten = () => {
    collectGarbage();
    return match.deref() === undefined;
  };
  await expect.poll(isForgotten).toBe(true);
});
