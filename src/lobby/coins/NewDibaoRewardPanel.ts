import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { FormatCoins2 } from '@/core/util/amounts';
import { type GameNode, registerComponent } from '@/engine';
import { textOf } from '@/text';
import { NewDiBaoModel } from './NewDiBaoModel';

interface Received {
  /** Id of the coins. */
  num: string;
  count: number;
  /** Plays with them. */
  callback?: () => void;
}

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_NewDiBaoRewardPanel: Received;
  }
}

/** Shows the coins that a player was given, and leads back into a match. */
export class NewDibaoRewardPanel extends UIBaseWindow {
  _ShowCoinNum!: GameNode;

  private received?: Received;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.btn_Close?.on('click', NewDiBaoModel.openPopGiftBag);
  }

  override ShowWindow(received: Received, callback?: (window: GameNode) => void): void {
    super.ShowWindow(received, callback);
    this.received = received;
    setText(
      this._ShowCoinNum,
      `${textOf('label_text.Lobby_receive_award_coins')} x${FormatCoins2(received.count)}`,
    );
  }

  override onBackKey(): boolean {
    this.close();
    NewDiBaoModel.openPopGiftBag();
    return true;
  }

  _onBtnStartGameTouchEnd(): void {
    this.close();
    this.received?.callback?.();
  }
}
registerComponent('NewDibaoRewardPanel', NewDibaoRewardPanel);
