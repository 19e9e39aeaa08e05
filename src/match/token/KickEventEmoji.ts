import { faceFrame } from '@/chat/faces';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { Animation, Component, registerComponent, Sprite } from '@/engine';
import { ChessEmojiPool } from './ChessEmojiPool';
import { playThen } from './playThen';

/** What a token feels, for a moment. */
export class KickEventEmoji extends Component {
  ShowAnim(emojiIndex: number): void {
    const { CurSeat } = DataModelManager.getModel('GameInfoModel');
    MessageCenter.sendMessage(MessageIDS.MsgID_SetPlayerShowPropsIcon, [0, CurSeat]);
    const sprite = this.node.getComponentInChildren(Sprite);
    const animation = this.getComponent(Animation);
    if (!sprite || !animation) return;
    sprite.frame = faceFrame(emojiIndex);
    playThen(animation, animation.defaultClip, () => {
      this.node.active = false;
      ChessEmojiPool.getInstance().recover(this.node);
    });
  }
}

registerComponent('KickEventEmoji', KickEventEmoji);
