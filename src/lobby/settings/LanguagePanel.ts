import { clack } from '@/core/audio/clack';
import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { LocalManager } from '@/core/storage/LocalManager';
import { setChecked } from '@/core/ui/setChecked';
import { setText } from '@/core/ui/setText';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import {
  Animation,
  BoundComponent,
  type GameNode,
  instantiate,
  type Prefab,
  registerComponent,
} from '@/engine';
import { reportStage } from '@/hall/reportStage';
import { SNSReport } from '@/login/reports/SNSReport';
import { ABTestTypes, ReportType } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { currentTable, nameOfLanguage, selectTable, textOf } from '@/text';
import { type Language, languages } from './languages';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The number of the new language, whose texts are there. */
    ChangeLanguage: number;
  }
}

/** Seconds before a player who waits for a language sees that something is going on. */
const PATIENCE = 0.5;

/** The list of languages, each in its own words. It stays folded until somebody asks for it. */
export class LanguagePanel extends BoundComponent {
  /** The prefab of one language. */
  item!: Prefab;

  _LanguageType!: GameNode;
  _ItemGrid!: GameNode;

  override onLoad(): void {
    for (const language of languages) {
      const item = instantiate(this.item);
      setText(item.child('LanLabel'), nameOfLanguage(language.lanKey));
      item.on('touchend', () => this.setATestlanguage(language));
      this._ItemGrid.addChild(item);
    }
    this.closeLanguageType(false);
  }

  get isOpen(): boolean {
    return this._LanguageType.active;
  }

  /** Opens the list, or folds it. */
  setLanguageTypeSpr(): void {
    this.closeLanguageType(!this.isOpen);
    if (!this.isOpen) return;
    this.setChooseSpr();
    this._LanguageType.getComponentInChildren(Animation)?.play();
    reportStage(GAME_STATE_TYPE.GST_LANGUAGE);
  }

  /** Shows the list, or folds it away. */
  closeLanguageType(shown: boolean): void {
    this._LanguageType.active = shown;
  }

  _onLanguageTypeTouchEnd(): void {
    this.closeLanguageType(false);
  }

  private setATestlanguage(language: Language): void {
    clack();
    this.closeLanguageType(false);
    setLanguage(language);
    SNSReport.notifyReport(ReportType.PersonalSnsType, language.reportType, ABTestTypes.A);
  }

  /** Marks the language that is shown. */
  private setChooseSpr(): void {
    for (const [index, item] of this._ItemGrid.children.entries()) {
      setChecked(item, languages[index]?.lanKey === currentTable());
    }
  }
}

/** Has the whole game speak another language, now and at the next start. */
function setLanguage({ lanType, lanKey, snsType, stageType }: Language): void {
  const windows = UIManager.getInstance();
  windows.showLoading({ showDelay: PATIENCE });
  selectTable(lanKey, (shown) => {
    windows.hideLoading();
    if (!shown) {
      toast(textOf('AlertText.Common_Netword_Fail'));
      return;
    }
    MirvoFacade.getLogger().info(`setLanguage ${lanKey} (${lanType})`);
    LocalManager.setLanguageType(lanType);
    MessageCenter.sendMessage(MessageIDS.MsgID_ChangeLanguage, lanType, false);
    if (windows.getCurWindow(windowID.WindowID_Setting)) {
      SNSReport.notifyReport(ReportType.SetPanelSnsType, snsType);
    } else reportStage(stageType);
  });
}

registerComponent('LanguagePanel', LanguagePanel);
