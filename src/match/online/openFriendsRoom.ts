import { FriendModelType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { UIManager } from '@/core/ui/UIManager';

/** Shows in the lobby where a room of friends is opened. */
export function openFriendsRoom(): void {
  UIManager.getInstance().ShowWindow(windowID.WindowID_FriendPanel, FriendModelType.FMT_Create);
}
