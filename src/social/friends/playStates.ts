/*
 * Turns a friend's state into what a row shows: a fixed table gives the text for the label and,
 * for some states, the picture for the dot beside it.
 */
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import type { GameNode } from '@/engine';
import { PLAYER_STATUS } from '@/protocol/lobby/friends';
import { textOf } from '@/text';

const { PLAYER_STATUS_OFFLINE, PLAYER_STATUS_ONLINE, PLAYER_STATUS_PLAYING } = PLAYER_STATUS;

const looks: { readonly [state: number]: { text: string; dot?: string } } = {
  [PLAYER_STATUS_OFFLINE]: { text: 'FriendSystem.Friend_list_offline' },
  [PLAYER_STATUS_ONLINE]: { text: 'FriendSystem.Friend_list_online', dot: 'common/round_green' },
  [PLAYER_STATUS_PLAYING]: { text: 'FriendSystem.Friend_list_playing', dot: 'common/round_yellow' },
};

/** Tells whether a friend is there; `state` is a value of `PLAYER_STATUS`. */
export function showPlayState(state: number, label: GameNode, dot: GameNode): void {
  // A state outside the table gives undefined, which empties the label and hides the dot, so
  // nothing from an earlier call stays visible.
  const look = looks[state];
  setText(label, look ? textOf(look.text) : '');
  // Offline has no picture, so its dot is hidden while the label still gets a text.
  dot.active = look?.dot !== undefined;
  if (look?.dot) setFrame(dot, look.dot);
}
