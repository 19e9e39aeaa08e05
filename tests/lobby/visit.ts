import { windowID } from '@/core/const/windowID';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, Label, world } from '@/engine';
import { find, touch, until, wait } from '../harness';

/** A touch, and what moves after it. */
export async function tap(path: string | GameNode): Promise<void> {
  await touch(path);
  await wait(0.6);
}

/** What the toast says after a touch. */
export async function answer(path: string | GameNode): Promise<string | undefined> {
  UIManager.getInstance().hideTips();
  await tap(path);
  return find('TipsManage/ShowBgText').getComponentInChildren(Label)?.text;
}

/** A new lobby as after the login, whose other windows are not made yet. */
export async function openLobby(): Promise<void> {
  for (const name of [SceneManager.LoginApp_Scene_Name, SceneManager.getSelectScene()]) {
    SceneManager.loadSceneResource(name);
    await until(() => world.sceneName === name && !world.changing);
  }
  await until(() => UIManager.getInstance().GetWindow(windowID.WindowID_MainSelectPanel));
  await wait(1);
}
