import { UIManager } from '@/core/ui/UIManager';
import { ScreenShot } from '@/core/widgets/ScreenShot';
import { type GameNode, instantiate, world } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { SNSReport } from '@/login/reports/SNSReport';
import { ReportType } from '@/login/reports/SnsType';
import { SharePictures, sharePictureOf } from '@/social/invite/SharePictures';
import { shareLink } from '@/social/invite/shareLink';
import { textOf } from '@/text';

/** What takes the place of a video that cannot be shown: the player may share the game for the same reward. */
export interface ShareOptions {
  /** A value of `ShareSubTypes`. */
  shareType: number;
  /** The picture that goes along in the Instant Games host; one of the game when absent. */
  shareImage?: GameNode;
  /** The game was shared, in whichever host. */
  shareFinishFun?: () => void;
  /** Called before the player is asked, and when he does not want to. */
  actionFun?: () => void;
  cancelShareFun?: () => void;
  /** Shares in another way. */
  shareFun?: () => void;
}

/** Says that there is no video, and asks for a share. */
export function shareInstead(options: ShareOptions): void {
  options.actionFun?.();
  UIManager.getInstance().ask({
    alertTitle: textOf('Tips.CommonTip'),
    mainText: textOf('Tips.Ads_notAds_to_Share'),
    cancelText: textOf('AlertText.Button_Common_Cancel'),
    confirmText: textOf('label_text.Button_Common_Share'),
    cancelCallback: () => options.cancelShareFun?.(),
    confirmCallback: () => (options.shareFun ? options.shareFun() : share(options)),
  });
}

function share({ shareType, shareImage, shareFinishFun }: ShareOptions): void {
  if (!NetworkManager.onlineNetworkCheck()) return;
  SNSReport.notifyReport(ReportType.ShareSnsType, shareType);
  shareLink({
    shareParams: `subtype=${shareType}`,
    picture: () => (shareImage ? ScreenShot.getShareDataURL(shareImage) : anyPicture()),
    isPublic: true,
    shared: shareFinishFun,
  });
}

function anyPicture(): string {
  const pictures = instantiate(SharePictures());
  world.root.addChild(pictures);
  try {
    return sharePictureOf(pictures);
  } finally {
    pictures.destroy();
  }
}
