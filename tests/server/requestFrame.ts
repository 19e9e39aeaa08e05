import { buildFrame } from '@/protocol/frame';
import { CSHead, MsgHead } from '@/protocol/heads';
import type { QvStruct } from '@/records';

/** What a player shows the servers, and what his messages are enciphered with. */
export interface Credentials {
  uin: number;
  ticket: Uint8Array;
  /** In clear without it. */
  key?: Uint8Array<ArrayBuffer>;
}

/** A request as the game sends it. */
export function requestFrame(
  { uin, ticket, key }: Credentials,
  seq: number,
  id: number,
  record: QvStruct,
): Uint8Array<ArrayBuffer> {
  const head = new CSHead().fill({ Ver: 1, Seq: seq, DialogID: -4, Uin: uin, Option: ticket });
  return buildFrame(head, new MsgHead().fill({ MsgID: id }), record, key);
}
