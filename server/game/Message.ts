import { QvBuffer, type QvProtocol, type QvStruct } from '@/mirvo/xerl';
import { CNotifyGameDataBZQPara } from '@/protocol/gamesvr';
import { notice, type Outgoing } from '../gateway/messages';

export type Message = Outgoing;

/** A message that nobody has asked for. */
export const unasked = (record: QvProtocol): Message => notice(record.msgid, record);

/** Bytes before a notice of the match: three that nobody reads, a seat, its type and an error number. */
const HEAD = 12;
const TYPE_AT = 4;

/** A notice of the match itself. It is written once for all who get it. */
export function matchNotice(type: number, record: QvStruct): Message {
  const buffer = new QvBuffer(HEAD + record.getCurrentSize());
  buffer.view.setInt32(TYPE_AT, type);
  record.encodeToBuffer(buffer, HEAD);
  return unasked(new CNotifyGameDataBZQPara().fill({ GameData: buffer.bytes }));
}
