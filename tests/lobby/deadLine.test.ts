import { expect, test } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import { WindowUrl, windowID } from '@/core/const/windowID';
import { SceneManager } from '@/core/scene/SceneManager';
import { Label, resources, world } from '@/engine';
import { nodeAssets } from '@/engine/node/assets';
import { leave } from '@/match/ctrl/leaveLocalGame';
import type { OfflineCtrl } from '@/match/ctrl/OfflineCtrl';
import { enterLocalMatch } from '@/match/state/enterLocalMatch';
import { find, startGame, until, visible, wait } from '../harness';
import { openMatch, rules } from '../match/play';

const shipped = nodeAssets();

/** The line is dead when this module is asked for. */
function openWithout(module = ''): void {
  resources.open({
    ...shipped,
    loadModule: async (path) => {
      if (path === module) throw new Error('the line is dead');
      return shipped.loadModule(path);
    },
  });
}

const isOnScreen = (name: string) => visible().some((path) => path.includes(`${name}/`));

test('who leaves a match is in the lobby also when the window of its set-up cannot be loaded', async () => {
  await startGame();
  await openMatch({ playerNum: 2, gameType: GameTypes.GT_Computer, playerTypes: [1, 2], robotLevel: [1, 1] });
  openWithout(WindowUrl[windowID.WindowID_OfflineSelectPanel]);
  leave(rules() as OfflineCtrl, GameTypes.GT_Computer);
  await until(() => world.sceneName === SceneManager.getSelectScene() && !world.changing);
  await wait(1);
  expect(isOnScreen('MainSelectPanel1')).toBe(true);
}, 60_000);

test('a game whose items cannot be loaded leads back to its set-up, and says why', async () => {
  openWithout('prefabs/PropsItemInfo');
  const names = ['Priya', 'Lucas'];
  enterLocalMatch({ playerNum: 2, color: 2, names, gameType: GameTypes.GT_PropsLocal });
  await until(() => isOnScreen('Offline2Panel'));
  expect(find('ShowBgText').getComponent(Label)?.text).toBe('Please check your network connection.');
});
