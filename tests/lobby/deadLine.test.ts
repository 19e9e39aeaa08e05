import { expect, test, vi } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import { WindowUrl, windowID } from '@/core/const/windowID';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { application, environment, Label, resources, world } from '@/engine';
import { nodeAssets } from '@/engine/node/assets';
import { leave } from '@/match/ctrl/leaveLocalGame';
import type { OfflineCtrl } from '@/match/ctrl/OfflineCtrl';
import { enterLocalMatch } from '@/match/state/enterLocalMatch';
import { textOf } from '@/text';
import { find, startGame, touch, until, visible, wait } from '../harness';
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

test.each([
  [GameTypes.GT_HandGuide, 'prefabs/NewHandGuide'],
  [GameTypes.GT_TeamGide, 'prefabs/TeamDirection'],
])('no tutorial (%i) begins without who teaches, and the player is told', async (gameType, teacher) => {
  openWithout(teacher);
  await until(() => !isOnScreen('TipsManage'));
  enterLocalMatch({ playerNum: 4, color: 4, names: [], gameType });
  await until(() => isOnScreen('MainSelectPanel1') && isOnScreen('TipsManage'));
  expect(find('ShowBgText').getComponent(Label)?.text).toBe('Please check your network connection.');
  expect(SceneManager.isInMatch()).toBe(false);
});

test('when its code is gone the game offers to start anew: after the match, and when that is needed again', async () => {
  const restart = vi.spyOn(host, 'restart').mockReturnValue();
  openWithout(WindowUrl[windowID.WindowID_Setting]);
  await openMatch({ playerNum: 2, gameType: GameTypes.GT_Computer, playerTypes: [1, 2], robotLevel: [1, 1] });
  environment.isOutdated = true;
  application.emit('outdated');
  await wait(1);
  expect(isOnScreen('Alert')).toBe(false);
  leave(rules() as OfflineCtrl, GameTypes.GT_Computer);
  await until(() => isOnScreen('Alert'));
  expect(find('Alert/_MessageLab').getComponent(Label)?.text).toBe(textOf('Lobby.New_Release'));
  await touch('Alert/_CancelBtn');
  await until(() => !isOnScreen('Alert'));
  UIManager.getInstance().ShowWindow(windowID.WindowID_Setting);
  await until(() => isOnScreen('Alert'));
  expect(restart).not.toHaveBeenCalled();
  await touch('Alert/_ConfirmBtn');
  expect(restart).toHaveBeenCalledTimes(1);
  environment.isOutdated = false;
});
