import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { BoundComponent, type GameNode, registerComponent, world } from '@/engine';
import { isStranger } from '@/social/friends/isStranger';
import '@/match/online/services';
import { textOf } from '@/text';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';
import { profileOf } from './profileOf';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** Another seat moves: there is time to tell what its portrait is for. */
    TipsProfileAddFriens: number;
    /** A gift from this seat has hit the player. */
    TipsHereSendGift: number;
  }
}

/** Over windows, as every such hint. */
const HINT_LEVEL = 10;
/** So long a hint takes to be read. */
const READ_SECONDS = 2;
const hints = {
  friend: {
    text: 'Tips.Tips_Profile_Add_Friends',
    contentWidth: 320,
    isShown: LocalManager.getTipsProfileAddFriens,
    note: LocalManager.setTipsProfileAddFriens,
  },
  gift: {
    text: 'Tips.Tips_Send_Gift',
    contentWidth: 370,
    isShown: LocalManager.getTipsHereSendGift,
    note: LocalManager.setTipsHereSendGift,
  },
};

/** What the player can do with another one at an online table: look at him, make friends, send gifts. */
export class SeatContact extends BoundComponent {
  _giftBtn!: GameNode;
  _PlayerIcon!: GameNode;
  _AddFriendTips!: GameNode;
  _SendGiftTips!: GameNode;

  private player?: PlayerInfoItem;
  /** The player may be asked to be a friend. */
  private isAddFriend = false;

  override onLoad(): void {
    MessageCenter.addListen(this, this.tipsAddFriends, MessageIDS.MsgID_TipsProfileAddFriens);
    MessageCenter.addListen(this, this.tipsSendGift, MessageIDS.MsgID_TipsHereSendGift);
  }

  /** Takes the player who sits here. */
  meet(player: PlayerInfoItem): void {
    this.player = player;
    this.isAddFriend = false;
    const isOther = isOnline() && player.seatId !== 0;
    this._giftBtn.active = isOther;
    if (isOther) this.judgeFriend(player);
  }

  /** Finds out whether the player takes friend requests, and is no friend yet. */
  private judgeFriend(player: PlayerInfoItem): void {
    profileOf(player, ({ FriendType, isAcceptFriend }) => {
      if (player !== this.player) return;
      this.isAddFriend = isStranger(FriendType) && isAcceptFriend === 0;
    });
  }

  // The profile, from which gifts are sent, too

  _onPlayerIconTouchEnd(): boolean {
    return this.openProfile();
  }
  _onGiftBtnTouchEnd(): boolean {
    return this.openProfile();
  }

  /** False where players have no profile. */
  private openProfile(): boolean {
    if (!this.player || !isOnline()) return false;
    UIManager.getInstance().ShowWindow(windowID.WindowID_InGamePlayerInfo, [
      this.player.seatId,
      this.node.position,
    ]);
    return true;
  }

  // Hints, each once in a player's life

  private tipsAddFriends(seat: number): void {
    this.hint(this._AddFriendTips, hints.friend, seat, this.isAddFriend);
  }

  private tipsSendGift(seat: number): void {
    this.hint(this._SendGiftTips, hints.gift, seat, true);
  }

  private hint(anchor: GameNode, hint: (typeof hints)['friend'], seat: number, isWanted: boolean): void {
    if (!this.player || seat !== this.player.seatId || !isWanted || hint.isShown()) return;
    // In front of everything, and towards the middle of the table.
    const { width, height, middle } = this._PlayerIcon;
    world.canvas?.addChild(anchor, HINT_LEVEL);
    anchor.position = world.canvas?.toLocal(middle.x, middle.y) ?? { x: 0, y: 0 };
    anchor.setSize(width * this.node.scaleY, height * this.node.scaleY);
    const { text, contentWidth } = hint;
    UIManager.getInstance().tipsPromt(
      {
        parentNode: anchor,
        about: this._PlayerIcon,
        text: textOf(text),
        contentWidth,
        contentPosX: (-Math.sign(anchor.x) * contentWidth) / 2,
        arrowUp: anchor.y > 0,
        isDue: () => DataModelManager.getModel('GameInfoModel').CurSeat !== ConstDefine.MyLocalSeatID,
      },
      // His own turn may come before he has read it.
      (_shown, bubble) => bubble.scheduleOnce(hint.note, READ_SECONDS),
    );
  }
}

const isOnline = () => DataModelManager.getModel('GameInfoModel').isOnlineGame();

registerComponent('SeatContact', SeatContact);
