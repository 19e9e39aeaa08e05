import { setUsable } from '@/core/ui/setUsable';
import type { GameNode } from '@/engine';
import { PLAYER_STATUS } from '@/protocol/lobby/friends';
import type { FriendObj } from '@/social/FriendsInfoModel';
import { PersonItem } from '@/social/friends/PersonItem';
import { showPlayState } from '@/social/friends/playStates';
import type { RoomInvitations } from './RoomInvitations';

const { PLAYER_STATUS_ONLINE, PLAYER_STATUS_PLAYING } = PLAYER_STATUS;

/** A friend who can be invited while he is there and does not play. */
export class InvitationItem extends PersonItem<FriendObj> {
  _Lab_playType!: GameNode;
  _Spr_playType!: GameNode;
  _InGame!: GameNode;
  _BtnInvite!: GameNode;

  /** What the list has sent so far. */
  invitations!: RoomInvitations;

  protected override show(friend: FriendObj): void {
    showPlayState(friend.playState, this._Lab_playType, this._Spr_playType);
    this._InGame.active = friend.playState === PLAYER_STATUS_PLAYING;
    this._BtnInvite.active = friend.playState === PLAYER_STATUS_ONLINE;
    setUsable(this._BtnInvite, !this.invitations.isSent(friend));
  }

  _onBtnInviteTouchEnd(): void {
    const { person, invitations } = this;
    if (!person) return;
    invitations.send(person, () => {
      if (this.isValid && this.person) this.show(this.person);
    });
  }
}
