import { windowID } from '@/core/const/windowID';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, Label, world } from '@/engine';
import { touch, visible, wait } from '../harness';

/** Few pictures a second are enough: nobody looks at what moves. */
const FRAME = 0.1;

const windows = UIManager.getInstance();
const { WindowID_MainSelectPanel: LOBBY } = windowID;

/** Texts that are to be seen; how long something lasts is another one each time. */
const textsOf = (node?: GameNode | null): string[] =>
  (node?.getComponentsInChildren(Label) ?? [])
    .filter((label) => label.node.activeInTree)
    .flatMap((label) => label.text.replace(/(\d+ ?(d|h|min|s)\b ?)+/g, '…') || []);

/** Closes what is open, and tells what it says. */
async function closeAll(): Promise<string[]> {
  const told: string[] = [];
  for (;;) {
    const open = windows.showWindowsIds.filter((id) => id !== LOBBY).at(-1);
    if (open === undefined) return told;
    told.push(textsOf(windows.GetWindow(open)?.node).join(' | '));
    windows.HideWindow(open);
    await wait(1, FRAME);
  }
}

/** What the player sees: what opens by itself, the lobby, and the windows behind its buttons. */
export async function look(): Promise<Record<string, string[]> & { popups: string[] }> {
  const popups = await closeAll();
  // Bubbles come and go, each for some seconds.
  await wait(30, 0.5);
  const lobby = textsOf(world.root.findDeep('Canvas'));
  const buttons: Record<string, string[]> = {};
  for (const button of [
    'InentClasslc/_BtnBg',
    '_BtnShop',
    '_BtnMail',
    '_BtnFriends',
    '_BtnTask',
    '_BtnRankList',
  ]) {
    await touch(button);
    await wait(2, FRAME);
    buttons[button] = await closeAll();
  }
  const signs = visible().filter((path) => /ActivityInlet|_Right\/\w+$|Dot$/i.test(path));
  return { popups, lobby, signs, ...buttons };
}
