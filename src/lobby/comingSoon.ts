import { UIManager } from '@/core/ui/UIManager';
import { textOf } from '@/text';

/** Answers a player who wants something that this version does not have yet. */
export function tellComingSoon(): void {
  UIManager.getInstance().showTips({ hintText: textOf('Tips.Lobby_unfinish_notice') });
}
