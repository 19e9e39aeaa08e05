import { type QvStruct, record } from '@/records';
import { requestFrame } from '../../tests/server/requestFrame';

/** A player as the servers know him, in numbers that pass from one process to another. */
export interface KnownPlayer {
  uin: number;
  openId: string;
  ticket: number[];
  key: number[];
}

const Nothing = record('Nothing', {});

export const credentialsOf = ({ uin, ticket, key }: KnownPlayer) => ({
  uin,
  ticket: Uint8Array.from(ticket),
  key: Uint8Array.from(key),
});

/** A message from this player. */
export function hallFrame(
  player: KnownPlayer,
  id: number,
  seq = 2,
  message: QvStruct = new Nothing(),
): Uint8Array<ArrayBuffer> {
  return requestFrame(credentialsOf(player), seq, id, message);
}
