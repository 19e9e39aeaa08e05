import { beforeAll, expect, test } from 'vitest';
import { windowID } from '@/core/const/windowID';
import { UIManager } from '@/core/ui/UIManager';
import { Label } from '@/engine';
import { RoomManager } from '@/match/online/RoomManager';
import { find, startGame, until, visible, wait } from '../harness';

const toast = () => visible().find((path) => path.includes('TipsManage'));

// All of the game is compiled here.
beforeAll(startGame, 60_000);

test('a player who wants what is on the servers is told why he has no way there', async () => {
  const wishes = [
    () => UIManager.getInstance().ShowWindow(windowID.WindowID_ShopPanel),
    () => RoomManager.onEnterOnlineGame(3, 2),
  ];
  for (const wish of wishes) {
    wish();
    await until(toast);
    const texts = find('TipsManage')
      .getComponentsInChildren(Label)
      .map((label) => label.text);
    expect(texts).toContain('This needs an account, and in the browser there is none.');
    await wait(4);
    expect(toast()).toBeUndefined();
  }
});
