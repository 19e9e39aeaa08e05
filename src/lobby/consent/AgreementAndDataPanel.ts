import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { windowID } from '@/core/const/windowID';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, registerComponent } from '@/engine';
import { reportStage } from '@/hall/reportStage';
import { textOf } from '@/text';
import { showSitePrivacy, showSiteTerms, writeLinked } from './links';
import { tellDisagreement } from './refusal';

/** Asks for the terms and the use of data at once; who agrees is asked for his date of birth. */
export class AgreementAndDataPanel extends UIBaseWindow {
  _Content!: GameNode;

  override ShowWindow(_args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    const text = textOf('Region.Agreement_And_Data_Content');
    writeLinked(this._Content, text, showSitePrivacy, showSiteTerms);
    reportStage(GAME_STATE_TYPE.GST_POPUP_PROTOCOL);
  }

  _onBtnAgreeTouchEnd(): void {
    this.close();
    UIManager.getInstance().ShowWindow(windowID.WindowID_ChooseAgePanel);
    reportStage(GAME_STATE_TYPE.GST_RECEIVE_PROTOCOL);
  }

  _onBtnDisagreeTouchEnd(): void {
    tellDisagreement(textOf('Region.Agreement_And_Data_Disagree'));
  }
}
registerComponent('AgreementAndDataPanel', AgreementAndDataPanel);
