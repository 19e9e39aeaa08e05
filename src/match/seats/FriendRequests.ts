import { windowID } from '@/core/const/windowID';
import { UIManager } from '@/core/ui/UIManager';

/** Somebody at the table who wants to be a friend. */
export interface FriendRequest {
  uin: number;
  name: string;
  head: string;
  level: number;
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    AddFriendTips: FriendRequest;
    /** The request on screen has been answered. */
    ShowNextFriendTips: undefined;
  }
}

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_AddFriendTip: FriendRequest;
  }
}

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
