import { MessageCenter } from '@/core/event/MessageCenter';

/** Drops what a match that the player has left has still told: the next one would take it for its own. */
export function forgetLastMatch(): void {
  MessageCenter.clearAllCacheMessage();
  MessageCenter.endHolds();
}
