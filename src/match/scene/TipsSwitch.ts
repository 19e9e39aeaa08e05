/*
 * Runs the switch for tips in two kinds of game, each with its own stored state and its own mark
 * for the first time. Nothing is seen until a message asks for the switch. From then on the model
 * holds the state: a change is stored first, and the picture, the text and the tips are then set
 * from what the model says.
 */
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { BoundComponent, type GameNode, registerComponent } from '@/engine';
import { textOf } from '@/text';
import '../guide/ClassicGuideModel';

/** Seconds for which the state stands beside the switch. */
const TELL_SECONDS = 2;

/** Switches the tips of a pass-and-play game on and off. It appears when the rules ask for it. */
export class TipsSwitch extends BoundComponent {
  _TipsSwitchBtn!: GameNode;
  _TipsBg!: GameNode;
  _TipsLab!: GameNode;
  /** Pictures of the switch: off, and on. */
  tipsSwitchImage: readonly string[] = [];

  private readonly gameModel = DataModelManager.getModel('GameInfoModel');

  override onLoad(): void {
    this._TipsSwitchBtn.active = false;
    this._TipsBg.active = false;
    const { gameModel } = this;
    // In other games nobody listens, so both nodes stay hidden for the whole match.
    if (gameModel.isOfflineGame() || gameModel.isLocalPropsGame()) {
      MessageCenter.addListen(this, this.initTipsSwitchBtn, MessageIDS.MsgID_InitTipsSwitch);
    }
  }

  /** The first game of its kind begins with tips, and says so. */
  private initTipsSwitchBtn(): void {
    this._TipsSwitchBtn.active = true;
    if (this.takeFirstTime()) {
      this.store(true);
      this.tell();
    }
    this.show();
  }

  _onTipsSwitchBtnTouchEnd(): void {
    // Storing comes first, because `show` reads the state back through `isOn`.
    this.store(!this.isOn);
    this.show();
    this.tell();
  }

  /**
   * Reads the mark before setting it, so the answer is about the time before this call. The two
   * kinds of game do not use up each other's first time.
   */
  private takeFirstTime(): boolean {
    if (this.gameModel.isLocalPropsGame()) {
      const isFirst = LocalManager.getLocalPropsTipsTimes();
      LocalManager.setLocalPropsTipsTimes();
      return isFirst;
    }
    const isFirst = LocalManager.getLocalTipsTimes();
    LocalManager.setLocalTipsTimes();
    return isFirst;
  }

  private get isOn(): boolean {
    const { gameModel } = this;
    const state = gameModel.isLocalPropsGame() ? gameModel.LocalPropsTipsSwitch : gameModel.LocalTipsSwitch;
    // Only 1 counts as on; 0 or a state that was never set is off.
    return state === 1;
  }

  private store(isOn: boolean): void {
    const { gameModel } = this;
    if (gameModel.isLocalPropsGame()) gameModel.setPropsTipsSwitch(isOn ? 1 : 0);
    else gameModel.setLocalTipsSwitch(isOn ? 1 : 0);
  }

  private show(): void {
    const { isOn } = this;
    setFrame(this._TipsSwitchBtn, this.tipsSwitchImage[isOn ? 1 : 0] ?? '');
    setText(this._TipsLab, textOf(`PropGuidePanel.PropGuideTips${isOn ? 'Open' : 'Close'}Text`));
    const tips = DataModelManager.getModel('ClassicGuideModel');
    if (isOn) tips.openLocalModeTips();
    else tips.closeLocalModeTips();
  }

  private tell(): void {
    this._TipsBg.active = true;
    this.scheduleOnce(this.hideText, TELL_SECONDS);
  }

  private readonly hideText = (): void => {
    this._TipsBg.active = false;
  };
}

registerComponent('TipsSwitch', TipsSwitch);
