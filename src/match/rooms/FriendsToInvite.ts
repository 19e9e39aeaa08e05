import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { UIManager } from '@/core/ui/UIManager';
import { FRIEND_TYPE } from '@/protocol/lobby/friends';
import { type FriendObj, FriendsInfoModel } from '@/social/FriendsInfoModel';
import type { WaitingRoom } from './ReqInvitationPanel';

const LISTS = [FRIEND_TYPE.FRIEND_TYPE_PLAT, FRIEND_TYPE.FRIEND_TYPE_GAME];

/** The friends whom a waiting player can invite, and the way to them. */
export class FriendsToInvite {
  private readonly friends = new FriendsInfoModel();
  /** The lists that have come at least once. */
  private readonly known = new Set<number>();
  /** The player has asked for them, and has not seen them yet. */
  private isAwaited = false;

  constructor(private readonly room: WaitingRoom) {}

  /** Asks for both lists; calls back when they have come. */
  refresh(done: () => void): void {
    const awaited = new Set<number>(LISTS);
    for (const list of LISTS) {
      this.friends.getFriendsData(list, 0, undefined, () => {
        this.known.add(list);
        awaited.delete(list);
        if (awaited.size === 0) done();
      });
    }
  }

  /** Shows the friends: now, or as soon as they are known. */
  open(): void {
    this.isAwaited = true;
    if (this.known.size === LISTS.length) this.show();
    this.refresh(() => {
      if (this.isAwaited) this.show();
      else MessageCenter.sendMessage(MessageIDS.MsgID_UpdateFriendsInviteList, this.lists, false);
    });
  }

  private get lists(): [FriendObj[], FriendObj[]] {
    return [this.friends.fbFriendsList, this.friends.gameFriendsList];
  }

  /** The list takes the place of the room's window. Whoever has left that meanwhile needs none. */
  private show(): void {
    const windows = UIManager.getInstance();
    this.isAwaited = false;
    if (!windows.GetWindow(this.room)) return;
    const takePlace = () => windows.HideWindow(this.room);
    const args: [FriendObj[], FriendObj[], WaitingRoom] = [...this.lists, this.room];
    windows.ShowWindow(windowID.WindowID_ReqInvitationPanel, args, null, takePlace, false);
  }
}
