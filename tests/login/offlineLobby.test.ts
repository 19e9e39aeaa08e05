import { expect, test } from 'vitest';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { storage, world } from '@/engine';
import { startGame, touch, until, wait } from '../harness';
import { tap } from '../lobby/visit';
import { asGuest, enterApp, good, servers, tryLogin } from './hosts';

enterApp();
await startGame();
const windows = UIManager.getInstance();
const session = () => DataModelManager.getModel('SessionModel');

/** A known player whose login has failed; the servers are back. */
async function enterOffline(): Promise<void> {
  for (const key of storage.keys()) storage.removeItem(key);
  session().clearUserInfo();
  await tryLogin('LoginApp', good, asGuest);
  await tryLogin('LoginApp', { ...good, loginStatus: 502 }, async () => {});
  servers.intercept = () => undefined;
  await until(() => world.sceneName === 'SelectGame' && !world.changing);
  await wait(4);
}

test('a touch on "Mission" logs in who plays without the servers, as those beside it do', async () => {
  await enterOffline();
  await touch('Buttons/_BtnTask');
  await until(() => session().isOnline, 10);
  await wait(5);
});

test('who logs in by "Mail" is not led to the set-up that he has left', async () => {
  await enterOffline();
  await tap('_Offline/_BtnComputer');
  windows.goBack();
  await wait(1);
  windows.HideWindow(windowID.WindowID_SharePresent); // this page has had a video ready since it was online
  await wait(1);
  await touch('Buttons/_BtnMail');
  await until(() => session().isOnline, 10);
  await wait(2);
  expect(windows.getCurWindow(windowID.WindowID_ComputerPanel)).toBe(false);
});
