import { windowID } from '@/core/const/windowID';
import { UIManager } from '@/core/ui/UIManager';
import type { FriendRequest } from '@/social/friends/AddFriendTip';

/** Shows the friend requests of a match one after the other. */
export class FriendRequests {
  /** The first one is on screen. */
  private readonly queue: FriendRequest[] = [];

  add(request: FriendRequest): void {
    this.queue.push(request);
    if (this.queue.length === 1) this.show();
  }

  showNext(): void {
    this.queue.shift();
    this.show();
  }

  private show(): void {
    const [request] = this.queue;
    if (request) UIManager.getInstance().ShowWindow(windowID.WindowID_AddFriendTip, request);
  }
}
