import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { setText } from '@/core/ui/setText';
import { setUsable } from '@/core/ui/setUsable';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { isWebPage } from '@/core/util/pages';
import { UITool } from '@/core/util/UITool';
import { type GameNode, registerComponent, Sprite, WebPage } from '@/engine';
import { OvraManager } from '@/hosts/android/OvraManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { NoticeGotoController } from './NoticeGotoController';
import { type Notice, NoticeManager } from './NoticeManager';

/** Seconds until a text stands there, and until a page may be closed. */
const TEXT_DELAY = 0.2;
const PAGE_DELAY = 1;
const GAME = 'game://';

/** Shows one notice after the other. */
export class NoticePanel extends UIBaseWindow {
  _TextBottom!: GameNode;
  _BtnPicture!: GameNode;

  private noticeInfo: Notice | undefined;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.node.child('btnClose').on('click', this.onClosePanel, this);
  }

  override ShowWindow(args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(args, callback);
    this.setClosable(false);
    if (NoticeManager.curNoticeList.length === 0) {
      this.setClosable(true);
      return;
    }
    this.noticeInfo = NoticeManager.curNoticeList.shift();
    if (this.noticeInfo) this.InitPanel(this.noticeInfo);
    else this.close();
  }

  private setClosable(closable: boolean): void {
    setUsable(this.node.child('btnClose'), closable);
  }

  private InitPanel(notice: Notice): void {
    const { noticeContentType: kind, noticeUrl = '' } = notice;
    // An address may say who the player is.
    MirvoFacade.getLogger().info(`notice kind = ${kind} link = ${noticeUrl.split('?')[0]}`);
    const show = {
      1: () => this.initTextPanel(notice),
      2: () => this.initPicturePanel(notice),
      3: () => this.initWebviewPanel(notice),
    }[kind];
    for (const [index, name] of ['Type_Text', 'Type_Picture', 'Type_Webview'].entries()) {
      this.node.child(name).active = index + 1 === kind;
    }
    this.node.child('LoadingMask').active = kind === 2;
    if (show) show();
    else this.setClosable(true);
  }

  private initTextPanel({ noticeTitle = '', noticeContent = '', noticeUrl }: Notice): void {
    setText(this.node.child('Lab_Title'), noticeTitle);
    setText(this.node.child('Lab_Content'), '');
    this._TextBottom.active = Boolean(noticeUrl);
    this.scheduleOnce(() => {
      setText(this.node.child('Lab_Content'), noticeContent);
      this.setClosable(true);
    }, TEXT_DELAY);
  }

  private initPicturePanel({ noticePics }: Notice): void {
    const arrived = () => {
      this.node.child('LoadingMask').active = false;
      this.setClosable(true);
    };
    const address = noticePics?.[0]?.picUrl;
    if (!address || !isWebPage(address)) {
      arrived();
      return;
    }
    const sprite = this.node.child('Spr_NoticePic').getComponent(Sprite);
    UITool.LoadSprite(sprite, address, () => {
      arrived();
      this.scheduleOnce(this.fitPicture, 0);
    });
  }

  /** Keeps the picture's form within its frame. */
  private readonly fitPicture = (): void => {
    const picture = this.node.child('Spr_NoticePic');
    const frame = picture.getComponent(Sprite)?.spriteFrame;
    if (!frame) return;
    const scale = Math.min(this._BtnPicture.width / frame.width, this._BtnPicture.height / frame.height);
    picture.setSize(frame.width * scale, frame.height * scale);
  };

  private initWebviewPanel({ noticeContentWebUrl = '' }: Notice): void {
    const page = this.node.child('webview').getComponent(WebPage);
    if (page) page.url = noticeContentWebUrl;
    this.scheduleOnce(() => this.setClosable(true), PAGE_DELAY);
  }

  _onBtnGoToTouchEnd(): void {
    this.onGoToLink();
  }
  _onBtnPictureTouchEnd(): void {
    this.onGoToLink();
  }

  /** Whoever goes to another place of the game is shown the other notices when he is back in the lobby. */
  private onGoToLink(): void {
    const link = this.noticeInfo?.noticeUrl ?? '';
    if (link.includes(GAME)) {
      const place = link.replace(GAME, '');
      this.close();
      NoticeGotoController.goto(place.includes('scenetype=2') ? place.replace('&players=', ';') : place);
    } else if (/https?:\/\//.test(link) && isWebPage(link)) {
      OvraManager.getInstance().showWebView(link, true, 0);
      this.leave();
    }
  }

  private onClosePanel(): void {
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_comm_click);
    this.leave();
  }

  private leave(): void {
    UIManager.getInstance().HideWindow(this.curWindowId, () => NoticeManager.checkShow());
  }

  override HideWindow(callback?: () => void): void {
    this.unscheduleAllCallbacks();
    super.HideWindow();
    callback?.();
  }
}
registerComponent('NoticePanel', NoticePanel);
