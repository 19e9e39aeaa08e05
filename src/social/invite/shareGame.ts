import { UITool } from '@/core/util/UITool';
import type { GameNode } from '@/engine';
import { textOf } from '@/text';
import { ShareInviteManager, ShareKind, ShareType, shareLinks } from './ShareInviteManager';
import { sharePictureOf } from './SharePictures';

const { APK_MESSENGER, MINI_MESSENGER } = ShareKind;

/** Tells people outside the game of it. `window` has the `SharePictures`. */
export function shareGame(window: GameNode): void {
  if (UITool.isMini()) {
    const shareText = textOf('FriendSystem.Friend_list_invitefirends');
    ShareInviteManager.shareToMini({ imgData: sharePictureOf(window), shareText }, MINI_MESSENGER);
  } else if (UITool.isAndroid()) {
    const content = shareLinks.LINK_NOTTEXT;
    ShareInviteManager.shareToApk({ type: ShareType.TYPE_DIALOG_LINK, content }, APK_MESSENGER);
  }
}
