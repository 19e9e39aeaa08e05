import { expect, test } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import { WindowUrl, windowID } from '@/core/const/windowID';
import { SceneManager } from '@/core/scene/SceneManager';
import { resources, world } from '@/engine';
import { nodeAssets } from '@/engine/node/assets';
import { leave } from '@/match/ctrl/leaveLocalGame';
import type { OfflineCtrl } from '@/match/ctrl/OfflineCtrl';
import { startGame, until, visible, wait } from '../harness';
import { openMatch, rules } from '../match/play';

test('who leaves a match is in the lobby also when the window of its set-up cannot be loaded', async () => {
  await startGame();
  await openMatch({ playerNum: 2, gameType: GameTypes.GT_Computer, playerTypes: [1, 2], robotLevel: [1, 1] });
  const shipped = nodeAssets();
  resources.open({
    ...shipped,
    loadModule: async (path) => {
      if (path === WindowUrl[windowID.WindowID_OfflineSelectPanel]) throw new Error('the line is dead');
      return shipped.loadModule(path);
    },
  });
  leave(rules() as OfflineCtrl, GameTypes.GT_Computer);
  await until(() => world.sceneName === SceneManager.getSelectScene() && !world.changing);
  await wait(1);
  expect(visible().some((path) => path.includes('MainSelectPanel1/'))).toBe(true);
}, 60_000);
