import { host } from '@/core/util/host';
import { ScreenShot } from '@/core/widgets/ScreenShot';
import type { GameNode } from '@/engine';
import { ShareInviteManager, ShareKind } from './ShareInviteManager';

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
  if (!host.isInstantGame()) {
    ScreenShot.shareCapture(node, subtype);
    return;
  }
  const imgData = ScreenShot.getShareDataURL(node);
  ShareInviteManager.shareToMini({ imgData, shareText, shareParams: `subtype=${subtype}` }, kind);
}
