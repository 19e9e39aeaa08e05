import { PLAY_MODE } from '@/protocol/lobby/friends';
import { textOf } from '@/text';

const modes: readonly number[] = Object.values(PLAY_MODE);

/** Names the last match with somebody, by its value of `PLAY_MODE`; empty when there was none. */
export function lastGame(mode: number): string {
  return modes.includes(mode) ? `[${textOf(`FriendSystem.Friend_Add_Recent_Source${mode}`)}]` : '';
}
