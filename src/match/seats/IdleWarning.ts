import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';

/** Seconds until the warning, where the server says nothing else. */
const DEFAULT_LIMIT = 870;
/** The seconds that are shown begin below this. */
const COUNTDOWN = '11';

/** Warns a player for whom the server has played too long, and leaves the match when he does not answer. */
export class IdleWarning {
  private seconds = 0;

  reset(): void {
    this.seconds = 0;
  }

  update(dt: number): void {
    this.seconds += dt;
    if (this.seconds <= (DataModelManager.getModel('GameInfoModel').MixClearPlayerTime || DEFAULT_LIMIT))
      return;
    this.reset();
    this.warn();
  }

  private warn(): void {
    const windows = UIManager.getInstance();
    const mainText = textOf('AlertText.Common_No_Operation');
    const leave = () => {
      windows.takeBack(mainText);
      DataModelManager.getModel('PlayerInfoModel').ExitGame();
    };
    windows.ask({
      mainText,
      confirmText: textOf('AlertText.No_Operation_ConfirmText'),
      confirmCallback: () => MirvoFacade.getGameSoManager().requestTrust(0),
      cancelText: textOf('AlertText.No_Operation_CancelText'),
      cancelCallback: leave,
      arg0: leave,
      arg1: COUNTDOWN,
      arg2: '1',
    });
  }
}
