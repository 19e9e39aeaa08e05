import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { deployment } from '@/core/const/deployment';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { toast } from '@/core/ui/toast';
import { TimerManager } from '@/core/util/TimerManager';
import { UITool } from '@/core/util/UITool';
import { OvraManager } from '@/hosts/android/OvraManager';
import { instantShare } from '@/hosts/instant/share';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';

/** Where a share goes: to an application of the device, or through the Instant Games host. */
export const ShareKind = {
  APK_SYSTEM: 0,
  APK_WHATSAPP: 1,
  APK_FACEBOOK: 2,
  APK_MESSENGER: 3,
  /** The host's own dialog. */
  MINI_FACEBOOK: 4,
  /** A conversation that the player chooses. */
  MINI_MESSENGER: 5,
} as const;

/** What the Android application shares, and whether the player sees it before. */
export const ShareType = {
  TYPE_SILENT_TEXT: 0,
  TYPE_DIALOG_TEXT: 1,
  TYPE_SILENT_LINK: 2,
  TYPE_DIALOG_LINK: 3,
  TYPE_SILENT_PICTURE: 4,
  TYPE_DIALOG_PICTURE: 5,
} as const;

/** The game's pages that lead into it. What a writer of `InviteContent` gives is put right behind one. */
export const shareLinks = {
  get LINK_NOTTEXT(): string {
    return pageOf('NotText');
  },
  get LINK_SHARE(): string {
    return pageOf('Index');
  },
  get LINK_2V2(): string {
    return pageOf('TeamUp2V2');
  },
  get LUCKY_BAG(): string {
    return pageOf('LuckyBag');
  },
};

export interface MiniShareParams {
  /** A JPEG data address. */
  imgData?: string;
  shareText?: string;
  /** A text of `InviteContent`, for the game that is opened by the share. */
  shareParams?: string;
  intent?: 'INVITE' | 'REQUEST' | 'CHALLENGE' | 'SHARE';
  /** 1 done, 0 failed or cancelled. Without a result the player is only back in the game. */
  callback?: (result?: number) => void;
}

export interface ApkShareParams {
  /** A value of `ShareType`. */
  type?: number;
  title?: string;
  /** The text or the link. */
  content?: string;
  /** Addresses of pictures. */
  imagePath?: string;
  thumbPath?: string;
  /** Called with 1 when the player has shared, by whatever way in the end. */
  callback?: (result: number) => void;
}

const { System, Facebook, Messenger, WhatsApp } = ConstDefine.ShareChannelId;
const { APK_SYSTEM, APK_WHATSAPP, APK_FACEBOOK, APK_MESSENGER, MINI_FACEBOOK, MINI_MESSENGER } = ShareKind;

const WHATSAPP = 'com.whatsapp';
/** Two applications that stand in for each other. */
const apps = {
  [APK_FACEBOOK]: { name: 'com.facebook.katana', channel: Facebook, other: APK_MESSENGER },
  [APK_MESSENGER]: { name: 'com.facebook.orca', channel: Messenger, other: APK_FACEBOOK },
} as const;
type App = keyof typeof apps;

/** What the application says of a share; anything else is a failure. */
const Outcome = { NONE: 0, DONE: 1, ENDED: 2 };
const MOST_RETRIES = 2;
const RETRY_DELAY = 0.5;

const ovra = () => OvraManager.getInstance();
const isInstalled = (app: App) => ovra().CheckAPPInstall(apps[app].name);

function pageOf(name: string): string {
  return CommonCfgModel.getCommonDataByKey<Record<string, string>>('AppShareLink')?.[name] ?? '';
}

/** Lets the player tell others of the game. Only the latest share counts: its failure is answered by another way. */
class Shares {
  /** What is shared again after a failure, and the application that was tried last. */
  private repeated: ApkShareParams | undefined;
  private tried: App = APK_FACEBOOK;
  private retries = 0;
  private retryTimer = -1;
  private miniCallback: MiniShareParams['callback'];
  private apkCallback: ApkShareParams['callback'];

  constructor() {
    MessageCenter.addListen(this, this.onResult, MessageIDS.MsgID_InviteMask);
  }

  /** Shares through the Instant Games host. */
  shareToMini(params: MiniShareParams, kind: number): void {
    this.begin();
    const { callback, intent = 'INVITE' } = params;
    this.miniCallback = callback;
    const failed = () => callback?.(0);
    if (kind === MINI_FACEBOOK) {
      instantShare.share(shareOf(params), intent).then(() => callback?.(1), failed);
    } else if (kind === MINI_MESSENGER) {
      instantShare.chooseConversation().then(() => {
        this.updateAsync(params);
        callback?.(1);
      }, failed);
    } else MirvoFacade.getLogger().error(`shareToMini unknown kind = ${kind}`);
  }

  /** Posts into the conversation that the player is in. */
  updateAsync(params: MiniShareParams): void {
    instantShare.post(shareOf(params)).then(
      () => params.callback?.(1),
      () => params.callback?.(0),
    );
  }

  /** Shares through the Android application. */
  shareToApk(params: ApkShareParams, kind: number): void {
    this.begin();
    const share = { ...params };
    this.apkCallback = params.callback;
    if (kind === APK_FACEBOOK || kind === APK_MESSENGER) this.shareToApp(share, kind);
    else if (kind === APK_SYSTEM) this.shareToSystem(share);
    else if (kind !== APK_WHATSAPP) MirvoFacade.getLogger().error(`shareToApk unknown kind = ${kind}`);
    else if (ovra().CheckAPPInstall(WHATSAPP)) send({ ...share, type: ShareType.TYPE_DIALOG_TEXT }, WhatsApp);
    else toast(textOf('Tips.Tips_Not_Whatsapp'));
  }

  private begin(): void {
    TimerManager.removeTimeCallBack(this.retryTimer);
    this.repeated = undefined;
    this.tried = APK_FACEBOOK;
    this.retries = 0;
    this.miniCallback = undefined;
    this.apkCallback = undefined;
  }

  private shareToApp(params: ApkShareParams, wanted: App): void {
    this.repeated = params;
    this.tried = isInstalled(wanted) ? wanted : apps[wanted].other;
    if (isInstalled(this.tried)) send(params, apps[this.tried].channel);
    else this.shareToSystem(params);
  }

  private shareToSystem(params: ApkShareParams): void {
    params.type = ShareType.TYPE_DIALOG_TEXT;
    send(params, System);
  }

  private onResult(result: number = Outcome.NONE): void {
    if (!UITool.isAndroid()) {
      this.miniCallback?.();
      return;
    }
    if (result === Outcome.NONE) return;
    if (result === Outcome.DONE) {
      const { apkCallback } = this;
      this.apkCallback = undefined;
      apkCallback?.(result);
    }
    const isOver = result === Outcome.DONE || result === Outcome.ENDED || this.retries === MOST_RETRIES;
    if (isOver) this.repeated = undefined;
    const { repeated } = this;
    if (!repeated) return;
    this.retries++;
    TimerManager.removeTimeCallBack(this.retryTimer);
    this.retryTimer = TimerManager.addTimeCallBack(RETRY_DELAY, () => {
      if (this.retries === 1) this.shareToSystem(repeated);
      else this.shareToApp(repeated, apps[this.tried].other);
    });
  }
}

function shareOf({ imgData = '', shareText = '', shareParams = '' }: MiniShareParams) {
  return { image: imgData, text: shareText, shareData: shareParams };
}

function send(params: ApkShareParams, channel: number): void {
  const {
    type = ShareType.TYPE_DIALOG_TEXT,
    title = 'Share',
    content = shareLinks.LINK_NOTTEXT,
    imagePath = deployment.ShareImageUrl,
    thumbPath = deployment.shareThumbnailUrl,
  } = params;
  ovra().ShareFriend(channel, type, title, content, content, imagePath, thumbPath);
}

export const ShareInviteManager = new Shares();
