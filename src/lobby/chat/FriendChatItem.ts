/*
 * Shows one friend in the list beside the chat, with portrait, level, online mark and red dot.
 * `initData` fills the cell and has to run again when the choice or the news changes, since
 * nothing here updates itself. A tap on a friend who is not chosen emits 'chosen' on the node and
 * leaves the switch to the listener.
 */
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { setLabelByWidth } from '@/core/util/names';
import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import { BoundComponent, type GameNode, Label, registerComponent, Sprite } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { PLAYER_STATUS } from '@/protocol/lobby/friends';
import type { FriendMsgInfo } from '@/social/chat/friendsToTalkTo';
import { queryPlayerInfo } from '@/social/friends/profile';
import { textOf } from '@/text';

const NAME_WIDTH = 120;

/** A friend beside the conversations. */
export class FriendChatItem extends BoundComponent {
  _Card!: GameNode;
  _Name!: GameNode;
  _Level!: GameNode;
  _PlayerColor!: GameNode;
  _Headimg!: GameNode;
  _OnlineSpr!: GameNode;
  _redDot!: GameNode;

  /**
   * Absent until `initData` has run; a tap on the portrait does nothing before that.
   */
  private friend?: FriendMsgInfo;
  private isChosen = false;

  initData(friend: FriendMsgInfo, isChosen: boolean, hasNews: boolean): void {
    this.friend = friend;
    this.isChosen = isChosen;
    setFrame(this._Card, isChosen ? 'common/card_own' : 'common/card');
    this._redDot.active = hasNews;
    // Whatever is not offline counts as online, a friend in the middle of a match included.
    this._OnlineSpr.active = friend.playState !== PLAYER_STATUS.PLAYER_STATUS_OFFLINE;
    setLabelByWidth(this._Name.getComponent(Label), friend.nickName, NAME_WIDTH, true);
    setText(this._Level, `${textOf('label_text.PersonalInfo_Level')}${friend.level}`);
    const portrait = this._Headimg.part(Sprite);
    HeadAtlasModel.setPlayerHead(portrait, friend.headUrl, friend.uin);
  }

  /** The portrait of the friend with whom the player talks leads to his profile. */
  _onPlayerColorTouchEnd(): void {
    if (!this.friend) return;
    // For a friend not yet chosen the portrait acts like the card around it.
    if (!this.isChosen) this.node.emit('chosen', this.friend);
    else queryPlayerInfo({ ...this.friend, isWorldChat: true }, MirvoFacade.getCore().getSelfInfoData());
  }

  _onCardTouchEnd(): void {
    // A tap on the card of the chosen friend has no effect, so the open conversation is not chosen
    // twice.
    if (!this.isChosen) this.node.emit('chosen', this.friend);
  }
}

registerComponent('FriendChatItem', FriendChatItem);
