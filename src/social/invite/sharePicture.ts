import { host } from '@/core/util/host';
import { ScreenShot } from '@/core/widgets/ScreenShot';
import type { GameNode } from '@/engine';
import { isInApp } from '@/hosts/android/bridge';
import { ShareInviteManager, ShareKind, ShareType, shareLinks } from './ShareInviteManager';

/**
 * Lets the player send the picture of a node that is laid out for it, with the way into the game. `subtype`, a value of
 * `ShareSubTypes`, tells where it was shared. In the Instant Games host a text goes with it, to a place of this `kind`.
 */
export function sharePicture(
  node: GameNode,
  subtype: number,
  shareText: string,
  kind: number = ShareKind.MINI_FACEBOOK,
): void {
  const shareParams = `subtype=${subtype}`;
  if (host.isInstantGame()) {
    const imgData = ScreenShot.getShareDataURL(node);
    ShareInviteManager.shareToMini({ imgData, shareText, shareParams }, kind);
  } else if (isInApp()) {
    const share = {
      type: ShareType.TYPE_DIALOG_PICTURE,
      content: shareLinks.LINK_NOTTEXT + shareParams,
      imagePath: ScreenShot.getShareDataURL(node),
    };
    ShareInviteManager.shareToApk(share, ShareKind.APK_FACEBOOK);
  } else ScreenShot.shareCapture(node, subtype);
}
