import { record } from '@/records';
import { requestFrame } from '../../tests/server/requestFrame';

/** A player as the servers know him, in numbers that pass from one process to another. */
export interface KnownPlayer {
  uin: number;
  ticket: number[];
  key: number[];
}

const Nothing = record('Nothing', {});

/** A message without contents, from this player. */
export function hallFrame({ uin, ticket, key }: KnownPlayer, id: number, seq = 2): Uint8Array<ArrayBuffer> {
  const credentials = { uin, ticket: Uint8Array.from(ticket), key: Uint8Array.from(key) };
  return requestFrame(credentials, seq, id, new Nothing());
}
