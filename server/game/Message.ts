import { CNotifyGameDataBZQPara } from '@/protocol/gamesvr';
import { type ContentsOf, QvBuffer, type QvProtocol, type QvStruct, type StructClass } from '@/records';
import { fillRecord } from '@/records/fields/fillRecord';
import { notice, type Outgoing } from '../gateway/messages';

export type Message = Outgoing;

/** A message that nobody has asked for. */
export const unasked = (record: QvProtocol): Message => notice(record.msgid, record);

/** Bytes before a notice of the match: three that nobody reads, a seat, its type and an error number. */
const HEAD = 12;
const TYPE_AT = 4;

/** A notice of the match itself. It is written once for all who get it. */
export function matchNotice<Body extends QvStruct>(
  type: number,
  bodyClass: StructClass<Body>,
  contents: ContentsOf<Body> & object,
): Message {
  const body = fillRecord(new bodyClass(), contents);
  const buffer = new QvBuffer(HEAD + body.getCurrentSize());
  buffer.view.setInt32(TYPE_AT, type);
  body.encodeToBuffer(buffer, HEAD);
  return unasked(new CNotifyGameDataBZQPara().fill({ GameData: buffer.bytes }));
}
