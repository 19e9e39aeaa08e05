import { host } from '@/core/util/host';
import { UITool } from '@/core/util/UITool';
import { randomInt } from '@/engine';
import { textOf } from '@/text';
import { ShareInviteManager, ShareKind, ShareType, shareLinks } from './ShareInviteManager';

/** A link into the game. In the Instant Games host a picture and a text go with it. */
interface SharedLink {
  /** A text of `InviteContent`, for the game that is opened by it. */
  shareParams?: string;
  /** The page that it leads over, one of `shareLinks`. */
  page?: string;
  /** A JPEG data address. */
  picture?: () => string | undefined;
  /** An invitation when absent. */
  text?: string;
  /** Everybody may see it, and not only those whom the player chooses. */
  isPublic?: boolean;
  /** Called once, when the player has shared it. */
  shared?: () => void;
}

const { APK_FACEBOOK, APK_MESSENGER, MINI_FACEBOOK, MINI_MESSENGER } = ShareKind;
/** A host's answer to a share. */
const DONE = 1;
const invitations = ['ShareText.Invite_gift_text1', 'ShareText.Invite_gift_text2'];

const invitation = () => textOf(invitations[randomInt(0, invitations.length - 1)] ?? '');

/** Lets the player share a link, whichever host the game runs in. */
export function shareLink(link: SharedLink): void {
  const { shareParams = '', page = shareLinks.LINK_NOTTEXT, isPublic = false } = link;
  let { shared } = link;
  // The host may tell more than once that it was shared.
  const callback = (result?: number) => {
    if (result !== DONE) return;
    const tell = shared;
    shared = undefined;
    tell?.();
  };
  if (host.isInstantGame()) {
    const share = { imgData: link.picture?.(), shareText: link.text ?? invitation(), shareParams, callback };
    ShareInviteManager.shareToMini(share, isPublic ? MINI_FACEBOOK : MINI_MESSENGER);
  } else if (UITool.isAndroid()) {
    const share = { type: ShareType.TYPE_DIALOG_LINK, content: page + shareParams, callback };
    ShareInviteManager.shareToApk(share, isPublic ? APK_FACEBOOK : APK_MESSENGER);
  }
}
