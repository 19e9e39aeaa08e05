import { windowID } from '@/core/const/windowID';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, registerComponent } from '@/engine';
import { textOf } from '@/text';
import { showSiteTerms, writeLinked } from './links';
import { refusal } from './refusal';

const windows = () => UIManager.getInstance();

/** Asks a player to accept the terms before he logs in. */
export class AgreementPanel extends UIBaseWindow {
  _Content!: GameNode;

  private agreed: (() => void) | undefined;

  override ShowWindow(agreed?: () => void, callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    this.agreed = agreed;
    writeLinked(this._Content, textOf('Region.Agreement_Content'), showSiteTerms);
  }

  _onBtnAgreeTouchEnd(): void {
    this.close();
    this.agreed?.();
  }

  _onBtnDisagreeTouchEnd(): void {
    this.close();
    const askAgain = () =>
      windows().ShowWindow(windowID.WindowID_AgreementPanel, this.agreed, null, undefined, false);
    const record = {
      ...refusal(textOf('Region.Disgree_Content')),
      Style: 1,
      TitleShow: false,
      YesCallback: askAgain,
    };
    windows().ShowWindow(windowID.WindowID_AlertDMAPanel, record, null, undefined, false);
  }
}
registerComponent('AgreementPanel', AgreementPanel);
