import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { host } from '@/core/util/host';
import { type GameNode, registerComponent } from '@/engine';
import { reportStage } from '@/hall/reportStage';
import { textOf } from '@/text';
import { showPrivacy } from '../settings/pages';
import type { ConsentRecord } from './ConsentWindow';
import { writeLinked } from './links';
import { tellDisagreement } from './refusal';

type Agreement = Pick<ConsentRecord, 'YesCallback'>;

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** What to do when the player agrees. */
    WindowID_DataEEAPanel: Agreement;
  }
}

/** Tells European players that their data goes abroad, and asks for their consent. */
export class DataEEAPanel extends UIBaseWindow {
  _Content!: GameNode;

  private agreed: (() => void) | undefined;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    const build = host.isInstantGame() ? 'FB' : 'APK';
    writeLinked(this._Content, textOf(`Region.Data_Agreement_Content_${build}`), showPrivacy);
  }

  override ShowWindow({ YesCallback }: Agreement = {}, callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    this.agreed = YesCallback;
    reportStage(GAME_STATE_TYPE.GST_POPUP_DATA_TRANS);
  }

  _onBtnAgreeTouchEnd(): void {
    this.close();
    this.agreed?.();
    reportStage(GAME_STATE_TYPE.GST_RECEIVE_DATA_TRANS);
  }

  _onBtnDisagreeTouchEnd(): void {
    tellDisagreement();
  }
}
registerComponent('DataEEAPanel', DataEEAPanel);
