import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { CgiUrlManager } from '@/hall/CgiUrlManager';
import type { CanLoginReply } from '@/hall/webServices';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';

/** Whether the player has to read something, and cannot log in. */
export const isRefused = ({ canlogin, announcementcontent }: CanLoginReply) =>
  canlogin === 0 || Boolean(announcementcontent);

/** Whether the player may not play from where he is; then he is told so, and leaves. */
export function isKeptOut({ canlogin }: CanLoginReply): boolean {
  if (canlogin === 0) alertAndQuit('AlertText.Login_NO_IP', 'AlertText.Button_Common_Yes');
  return canlogin === 0;
}

/** Whether the game is closed for now; then the player reads why, and nothing leads on from there. */
export function isClosed(reply: CanLoginReply, isIn = false): boolean {
  const announcements = DataModelManager.getModel('AnnouncementModel');
  announcements.setLoginBeforeAnnouncement(reply, isIn);
  return announcements.checkLoginBeforeAnnouncement();
}

/** The player was in when the game was closed, and reads why. */
let isShutOut = false;
/** What was answered last: the game may be open again when a match ends. */
let latest: CanLoginReply | undefined;

/** Asks for who is in already. Whoever plays hears of it after his match, and may go on when the game is open again. */
export function askEntrance(): void {
  const { openid } = MirvoFacade.getCore().playerInfo;
  const address = CgiUrlManager.getCgiUrl().EuConfigUrl ?? '';
  MirvoFacade.getHallManager().reqCheckCanLoginMsgPara(address, openid, (_result, reply) => {
    if (!reply) return;
    latest = reply;
    if (isRefused(reply)) {
      SceneManager.whenInLobby(() => {
        if (reply !== latest) return;
        isShutOut = !isKeptOut(reply) && isClosed(reply, true);
      });
    } else if (isShutOut) {
      isShutOut = false;
      DataModelManager.getModel('AnnouncementModel').setLoginBeforeAnnouncement(reply, true);
      UIManager.getInstance().HideWindow(windowID.WindowID_AnnouncementPanel);
    }
  });
}

export function alertAndQuit(text: string, button: string): void {
  UIManager.getInstance().ask({
    mainText: textOf(text),
    singleText: textOf(button),
    singleCallBack: () => host.quit(),
  });
}
