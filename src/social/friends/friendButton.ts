import { setFrame } from '@/core/ui/setFrame';
import { setUsable } from '@/core/ui/setUsable';
import { UIManager } from '@/core/ui/UIManager';
import type { GameNode } from '@/engine';
import { textOf } from '@/text';

/** What the button on a player's card does: asks him to be a friend, shows that he was asked, ends the friendship. */
const looks = {
  add: { colour: 'green', sign: 'user_plus' },
  sent: { colour: 'green', sign: 'check' },
  friend: { colour: 'red', sign: 'user_minus' },
};
export type FriendLook = keyof typeof looks;

export function showFriendButton(button: GameNode, look: FriendLook): void {
  const { colour, sign } = looks[look];
  setFrame(button, `common/round_${colour}`);
  setFrame(button.getChildByName('Sign'), `common/sign_${sign}`);
  setUsable(button, look !== 'sent');
}

/** Asks the player whether he means to end a friendship. */
export function askToUnfriend(confirom_cb: () => void, cancel_cb: () => void): void {
  const text = textOf('Tips.Tips_Friend_RemoveFriend');
  UIManager.getInstance().alertTips({ text, is_double: true, isLoss: true, confirom_cb, cancel_cb });
}
