import { record } from '@/mirvo/xerl';
import { buildFrame } from '@/protocol/frame';
import { CSHead, MsgHead } from '@/protocol/heads';

/** A player as the servers know him. */
export interface KnownPlayer {
  uin: number;
  ticket: number[];
  key: number[];
}

const Nothing = record('Nothing', {});

/** A message without contents, from this player. */
export function hallFrame({ uin, ticket, key }: KnownPlayer, id: number, seq = 2): Uint8Array<ArrayBuffer> {
  const head = new CSHead().fill({
    Ver: 1,
    Seq: seq,
    DialogID: -4,
    Uin: uin,
    Option: Uint8Array.from(ticket),
  });
  return buildFrame(head, new MsgHead().fill({ MsgID: id }), new Nothing(), Uint8Array.from(key));
}
