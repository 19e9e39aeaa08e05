/*
 * Keeps a share button in a match in step with the game type, the configuration and the local
 * player's record. The button starts hidden and comes up when a `PropsShareRedDot` message finds
 * items in play and the offer open. A replay or a change of play hides it again until the next
 * such message. Other code can also have a short hint placed at the button, and a touch swaps that
 * hint for the share window.
 */
import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { TimerManager } from '@/core/util/TimerManager';
import { BoundComponent, type GameNode, registerComponent, world } from '@/engine';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The button for sharing, and whether its gift waits, may have changed. */
    PropsShareRedDot: undefined;
    /** Says something beside that button for some seconds. */
    ShowPromptBox: [text: string, seconds: number];
  }
}

/** In power games: an item for sharing the game. */
export class ItemShare extends BoundComponent {
  _PropsShare!: GameNode;
  _RedDot!: GameNode;

  override onLoad(): void {
    this.hide();
    MessageCenter.addListen(this, this.initRedDot, MessageIDS.MsgID_PropsShareRedDot);
    MessageCenter.addListen(this, this.showPrompt, MessageIDS.MsgID_ShowPromptBox);
    MessageCenter.addListen(this, this.hide, MessageIDS.MsgID_OnReplayGame);
    MessageCenter.addListen(this, this.hide, MessageIDS.MsgID_ChangePlay);
  }

  private hide(): void {
    this._PropsShare.active = false;
  }

  private initRedDot(): void {
    const offer = CommonCfgModel.getCommonDataByKey<{ isOpen?: boolean }>('PropsShareSwitch');
    // A configuration entry that is absent counts as closed, so the button stays hidden.
    this._PropsShare.active = hasItems() && Boolean(offer?.isOpen);
    const self = DataModelManager.getModel('PlayerInfoModel').getPlayer(ConstDefine.MyLocalSeatID);
    // The dot shows while `HasPresent` is 0. Without a record of the local player it keeps its
    // last state.
    if (self) this._RedDot.active = self.HasPresent === 0;
  }

  private showPrompt([text, seconds]: readonly [text: string, seconds: number]): void {
    const { x, y } = this._PropsShare.toWorld();
    const windows = UIManager.getInstance();
    // The button's world position is converted to the canvas's own coordinates; with no canvas the
    // hint falls back to 0, 0.
    windows.showGameHint(world.canvas?.toLocal(x, y) ?? { x: 0, y: 0 }, text);
    TimerManager.addTimeCallBack(seconds, () => windows.closeGameHint());
  }

  _onPropsShareTouchEnd(): void {
    UIManager.getInstance().ShowWindow(windowID.WindowID_PropsSharePanel);
    UIManager.getInstance().closeGameHint();
  }
}

/** A room of friends for a time gives no items, whatever is played in it. */
function hasItems(): boolean {
  const game = DataModelManager.getModel('GameInfoModel');
  if (game.gameType !== GameTypes.GT_FriendToPlay) return game.isPropsGame();
  const room = DataModelManager.getModel('PrivateRoomModel');
  // With `LeftSecond` at 600 the answer is false even when the type is not classic.
  return room.LeftSecond === 0 && !room.isClassicType;
}

registerComponent('ItemShare', ItemShare);
