import type { QvBuffer } from './QvBuffer';
import { QvStruct } from './QvStruct';

/** A record that is a message of its own. The id travels in the head of the message, not in the record. */
export class QvProtocol extends QvStruct {
  static readonly msgid: number = 0;
  /** Stands on the prototype of each message class. */
  declare readonly msgid: number;

  /** One block with the records one behind the other. */
  static encodeQvProtocols(...records: QvStruct[]): ArrayBuffer {
    return QvStruct.getStructsEncodedBuffer(...records).getArrayBuffer();
  }

  static decodeQvProtocols(buffer: QvBuffer, position: number, ...records: QvStruct[]): number {
    return QvStruct.decodeStructsFromBuffer(buffer, position, ...records);
  }

  /** A text of a server, with "^" in place of each line break. */
  static getFixSvrString(text: string): string {
    return text.replace(/\r?\n/g, '^');
  }

  protected override headline(): string {
    const { name } = this.layout;
    return `${name.padEnd(15)}(${this.getCurrentSize()} bytes)${`(${name}):`.padEnd(10)} (msgid ${this.msgid})`;
  }
}
