import { QvDecodeAsHexStringToByteArray } from './codec';
import { dumpIndent } from './dump';
import type { Field, Values } from './fields/Field';
import { QvBuffer } from './QvBuffer';
import { recordLog } from './recordLog';

/** A class of records, made without arguments. */
export type StructClass<Record extends QvStruct = QvStruct> = new () => Record;

/** What all records of a class have in common. */
export interface Layout {
  readonly name: string;
  /** In the order of the wire. */
  readonly fields: readonly Field[];
}

/**
 * The unit of every message: fields in a fixed order, written one behind the other without tags, gaps
 * or a version. A peer may send an older, shorter form: the fields that it lacks keep their values.
 */
export class QvStruct {
  /** Stands on the prototype of each record class. */
  declare readonly layout: Layout;
  readonly fieldValues: Values = [];

  constructor() {
    for (const field of this.layout.fields) this.fieldValues.push(field.initial(this.fieldValues));
  }

  /** An upper bound of the size of records whose values keep their maxima. */
  getMaxSize(): number {
    return this.layout.fields.reduce((sum, field) => sum + field.getMaxSize(), 0);
  }

  /** The bytes that the present values take. */
  getCurrentSize(): number {
    let size = 0;
    for (const field of this.layout.fields) size += field.getCurrentSize(this.fieldValues);
    return size;
  }

  /** Numbers become 0, also those that begin with another value; texts and lists become empty. */
  qvReset(): void {
    for (const field of this.layout.fields) field.qvReset(this.fieldValues);
  }

  /** Writes the record; gives the position after it. */
  encodeToBuffer(buffer: QvBuffer, position: number): number {
    let at = this.beforeEncode(buffer, position);
    for (const field of this.layout.fields) at = field.encodeToBuffer(this.fieldValues, buffer, at);
    return this.afterEncode(buffer, at);
  }

  /**
   * Reads the record, as far as the input reaches, and gives the position after it. Without a limit the
   * input ends with the buffer. Input that ends inside a field, or names something unknown, is an error.
   */
  decodeFromBuffer(buffer: QvBuffer, position: number, limit = buffer.getByteLength() - position): number {
    const end = position + limit;
    let at = this.beforeDecode(buffer, position, limit);
    for (const field of this.layout.fields) {
      if (at >= end && (at > end || !field.isKnownEmpty(this.fieldValues))) {
        this.#warnOfEnd(field, at, end);
        break;
      }
      at = field.decodeFromBuffer(this.fieldValues, buffer, at, limit);
    }
    return this.afterDecode(buffer, at, limit);
  }

  /** As `decodeFromBuffer`; an error is logged, and nothing is given instead of a position. */
  safeDecodeFromBuffer(buffer: QvBuffer, position: number, limit?: number): number | undefined {
    try {
      return this.decodeFromBuffer(buffer, position, limit);
    } catch (error) {
      recordLog.error(`found err in decodeFromBuffer err: ${error}`);
      return undefined;
    }
  }

  /** A copy of the bytes that the record takes. */
  serialize(littleEndian = false): ArrayBuffer {
    return this.serializeToByteArray(littleEndian).buffer;
  }

  serializeToByteArray(littleEndian = false): Uint8Array<ArrayBuffer> {
    // The second holds more where a list exceeds its maximum, the first where a record writes itself.
    const buffer = new QvBuffer(Math.max(this.getMaxSize(), this.getCurrentSize()));
    buffer.isForceLittleEndian = littleEndian;
    return buffer.getToUint8Array(0, this.encodeToBuffer(buffer, 0));
  }

  /** Reads the record from a list of byte values; gives the position after it. */
  derializeFromByteArray(bytes: ArrayLike<number>, littleEndian = false): number {
    const buffer = QvBuffer.fromByteArray(bytes);
    buffer.isForceLittleEndian = littleEndian;
    return this.decodeFromBuffer(buffer, 0);
  }

  /** As `derializeFromByteArray`, from decimal values separated by commas. */
  derializeFromByteString(text: string): number {
    return this.derializeFromByteArray(QvDecodeAsHexStringToByteArray(text));
  }

  /** Writes records one behind the other; gives the position after the last. */
  static encodeStructsToBuffer(buffer: QvBuffer, position: number, ...records: QvStruct[]): number {
    return records.reduce((at, record) => record.encodeToBuffer(buffer, at), position);
  }

  /** A buffer with the records one behind the other. */
  static getStructsEncodedBuffer(...records: QvStruct[]): QvBuffer {
    const buffer = new QvBuffer(records.reduce((size, record) => size + record.getCurrentSize(), 0));
    QvStruct.encodeStructsToBuffer(buffer, 0, ...records);
    return buffer;
  }

  /** Reads records that stand one behind the other; gives the position after the last. */
  static decodeStructsFromBuffer(buffer: QvBuffer, position: number, ...records: QvStruct[]): number {
    return records.reduce((at, record) => record.decodeFromBuffer(buffer, at), position);
  }

  /** Reads records from decimal byte values, separated by commas. */
  static decodeStructsFromHexStr(text: string, ...records: QvStruct[]): number {
    const buffer = QvBuffer.fromByteArray(QvDecodeAsHexStringToByteArray(text));
    return QvStruct.decodeStructsFromBuffer(buffer, 0, ...records);
  }

  /** The record for people to read, each field in a line of its own. */
  toString(indent = 0): string {
    const { fields } = this.layout;
    const dumps = fields.map((field) => field.dump(this.fieldValues, indent + dumpIndent));
    return [' '.repeat(indent) + this.headline(), ...dumps.filter((dump) => dump !== '')].join('\n');
  }

  protected headline(): string {
    const { name } = this.layout;
    return `${name.padEnd(15)}(${this.getCurrentSize()} bytes)${`(${name}):`.padEnd(10)} `;
  }

  // Hooks for records that need more than their fields. Each gives the position to go on from.

  beforeEncode(_buffer: QvBuffer, position: number): number {
    return position;
  }

  afterEncode(_buffer: QvBuffer, position: number): number {
    return position;
  }

  beforeDecode(_buffer: QvBuffer, position: number, _available: number): number {
    return position;
  }

  /** Runs also when the input ended early. */
  afterDecode(_buffer: QvBuffer, position: number, _available: number): number {
    return position;
  }

  #warnOfEnd(field: Field, position: number, end: number): void {
    const [what, which] =
      position > end
        ? ['decode xerl', `${this.layout.name}/${field.name}`]
        : ['decode xerl final pos', `${this.layout.name}/${field.name}/${field.type}`];
    recordLog.warn(`${what} ${which} buf is full length ${position} stop at index ${field.index}`);
  }
}
