import { clack } from '@/core/audio/clack';
import { UISoundManager } from '@/core/audio/UISoundManager';
import { LOBBY_MUSIC } from '@/core/const/AudioEffectName';
import { LoginType } from '@/core/const/PublicEnum';
import { type WindowId, windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { setText } from '@/core/ui/setText';
import { toast } from '@/core/ui/toast';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { UIToggle } from '@/core/ui/UIToggle';
import { host } from '@/core/util/host';
import { getSliptText } from '@/core/util/names';
import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import { type GameNode, registerComponent, Sprite } from '@/engine';
import { SNSReport } from '@/login/reports/SNSReport';
import { GoogleEvaluationTypes, ReportType, SetPanelSubTypes } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { LocalizedLabel, textOf } from '@/text';
import { changeAccount } from './account';
import type { LanguagePanel } from './LanguagePanel';
import { showCommunity, showPrivacy, showStore, showTerms } from './pages';
import { askDataTransfer, askDeletion } from './personalData';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** Whether chat is on: 1 or 0. */
    MsgID_UpdateChatTips: [true, number];
  }
}

/** What the account button offers, by the kind of login; logging out where none is named. */
const accountTexts: { [login: number]: string } = {
  [LoginType.OfflineLogin]: 'label_text.Set_FB_Login',
  [LoginType.GuestLogin]: 'label_text.Set_FB_Bind',
};

const session = () => DataModelManager.getModel('SessionModel');
const windows = () => UIManager.getInstance();

/** The settings, and the way to everything that tells about the game. */
export class SetPanel extends UIBaseWindow {
  LanguagePanelCom!: LanguagePanel;

  _PlayerIcon!: GameNode;
  _NickNameLab!: GameNode;
  _FbButton!: GameNode;
  _FbButtonLabel!: GameNode;
  _BtnDeleteAccount!: GameNode;
  _Music!: GameNode;
  _Sound!: GameNode;
  _Chat!: GameNode;
  _RateUSCard!: GameNode;
  _BtnData!: GameNode;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    const isWeb = host.isInstantGame();
    this._FbButton.active = !isWeb;
    this._RateUSCard.active = !isWeb;
    this._BtnDeleteAccount.active = session().isEuropeanPlayer;
    this._BtnData.active = session().isEuropeanPlayer;
    MessageCenter.addListen(this, this.updatePersonalInfo, MessageIDS.MsgID_UpdatePersonalData);
    MessageCenter.addListen(this, this.initFbBtn, MessageIDS.MsgID_LoginEnd);
  }

  override ShowWindow(_args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    this.updatePersonalInfo();
    this.initFbBtn();
    setSwitch(this._Music, LocalManager.allowMusic, this.onMusicToggle);
    setSwitch(this._Sound, LocalManager.allowSound, this.onSoundToggle);
    setSwitch(this._Chat, session().isOpenChat, this.onChatToggle);
  }

  override HideWindow(callback?: () => void): void {
    super.HideWindow(callback);
    this.LanguagePanelCom.closeLanguageType(false);
  }

  override onBackKey(): boolean {
    const { isOpen } = this.LanguagePanelCom;
    this.LanguagePanelCom.closeLanguageType(false);
    return isOpen;
  }

  private updatePersonalInfo(): void {
    const { NickName, Profile } = DataModelManager.getModel('PersonalInfoModel');
    setText(this._NickNameLab, getSliptText(NickName));
    HeadAtlasModel.setPlayerHead(this._PlayerIcon.part(Sprite), Profile);
  }

  private initFbBtn(): void {
    const caption = this._FbButtonLabel.getComponent(LocalizedLabel);
    if (caption) caption.dataID = accountTexts[session().userLoginType] ?? 'label_text.Set_FB_Logout';
  }

  _onFbButtonTouchEnd = changeAccount;

  // Switches

  private readonly onMusicToggle = (on: boolean): void => {
    LocalManager.allowMusic = on;
    if (on) UISoundManager.getInstance().playMusic(LOBBY_MUSIC);
    else UISoundManager.getInstance().stopMusic();
    report(on ? SetPanelSubTypes.SP_Music_Open : SetPanelSubTypes.SP_Music_Close);
  };

  private readonly onSoundToggle = (on: boolean): void => {
    LocalManager.allowSound = on;
    report(on ? SetPanelSubTypes.SP_Sound_Open : SetPanelSubTypes.SP_Sound_Close);
  };

  private readonly onChatToggle = (on: boolean): void => {
    session().isOpenChat = on;
    if (!on) toast(textOf('Tips.Set_Panel_chatclosetips'));
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdateChatTips, [true, on ? 1 : 0]);
    windows().HideWindow(windowID.WindowID_MainChatPanel);
    report(on ? SetPanelSubTypes.SP_Chat_Open : SetPanelSubTypes.SP_Chat_Close);
  };

  _onLanguageTouchEnd(): void {
    this.LanguagePanelCom.setLanguageTypeSpr();
  }

  // What lies behind the settings

  _onAboutTouchEnd(): void {
    this.leaveFor(windowID.WindowID_AboutPanel);
  }
  _onHelpTouchEnd(): void {
    this.leaveFor(windowID.WindowID_HelpPanel);
  }
  _onSendFeedbackTouchEnd(): void {
    this.leaveFor(windowID.WindowID_FeedDackPanel);
  }

  /** Opens a window that leads back here when it closes. */
  private leaveFor(id: WindowId): void {
    windows().ShowWindow(id, undefined, null, () => this.close());
  }

  _onLikeUSTouchEnd = showCommunity;
  _onTermsTouchEnd = showTerms;
  _onPrivacyTouchEnd = showPrivacy;

  _onRateUSTouchEnd(): void {
    showStore();
    SNSReport.notifyReport(ReportType.GoogleEvaluationType, GoogleEvaluationTypes.GET_SetttingRateus);
  }

  _onBtnDeleteAccountTouchEnd = askDeletion;
  _onBtnDataTouchEnd = askDataTransfer;
}

function setSwitch(row: GameNode, isOn: boolean, changed: (on: boolean) => void): void {
  row.getComponent(UIToggle)?.InitData(false, isOn, (_touch, on) => {
    MirvoFacade.getLogger().info(`SetPanel ${row.name} = ${on}`);
    changed(on);
    clack();
  });
}

function report(change: number): void {
  SNSReport.notifyReport(ReportType.SetPanelSnsType, change);
}

registerComponent('SetPanel', SetPanel);
