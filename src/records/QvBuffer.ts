import {
  gbkBytes,
  QvByteArrayToHexStr,
  QvHexStrToByteArray,
  QvStringByteLength,
  QvSwap,
  readGbk,
} from './codec';
import { readUtf8, writeUtf8 } from './codec/utf8';
import {
  type NumberType,
  TBUF_STR_SOURCE_TYPE,
  type TextEncoding,
  XERL_DATA_TYPE,
  XERL_DATA_TYPE_SIZE,
} from './dataTypes';
import { NumberAccess } from './numberAccess';

/** Bytes of an inline count, length or selector. */
export type Width = 1 | 2 | 4 | 8;

const twoTo32 = 2 ** 32;
const mostMissingRecords = 10_000;

const unsignedOfWidth = {
  1: XERL_DATA_TYPE.uint8,
  2: XERL_DATA_TYPE.uint16,
  4: XERL_DATA_TYPE.uint32,
  8: XERL_DATA_TYPE.uint64,
} as const;

/**
 * Bytes with typed reads and writes at given positions, big-endian unless told otherwise. A buffer
 * never grows: reading or writing outside of it fails with a RangeError. Every writer gives the
 * position after what it wrote.
 */
export class QvBuffer extends NumberAccess {
  readonly bytes: Uint8Array<ArrayBuffer>;
  readonly view: DataView<ArrayBuffer>;

  isForceLittleEndian = false;

  /** Shared by all buffers over one input. */
  #missing = { records: 0 };

  /** So many zero bytes, or a buffer over a block or its first bytes, which are not copied. */
  constructor(source: number | ArrayBuffer = 0, end?: number) {
    super();
    // The two calls are the two ways to make an array.
    this.bytes = typeof source === 'number' ? new Uint8Array(source) : new Uint8Array(source, 0, end);
    this.view = new DataView(this.bytes.buffer, 0, end);
  }

  /** A buffer over the block, which is not copied. */
  static fromArrayBuffer(block: ArrayBuffer): QvBuffer {
    return new QvBuffer(block);
  }

  /** A buffer over the view's whole block, which is not copied. */
  static fromDataView(view: DataView<ArrayBuffer>): QvBuffer {
    return new QvBuffer(view.buffer);
  }

  /** A buffer over the array's own bytes, or over a copy when it shows only a part of its block. */
  static fromUint8Array(bytes: Uint8Array<ArrayBuffer>): QvBuffer {
    const isWhole = bytes.length === bytes.buffer.byteLength;
    return new QvBuffer(isWhole ? bytes.buffer : bytes.slice().buffer);
  }

  /** The same bytes at the same positions, but none from the end on: what is read here stays before it. */
  endingAt(end: number): QvBuffer {
    const part = new QvBuffer(this.bytes.buffer, Math.min(end, this.bytes.length));
    part.isForceLittleEndian = this.isForceLittleEndian;
    part.#missing = this.#missing;
    return part;
  }

  /** A buffer with its own copy of the values, one byte each. */
  static fromByteArray(values: ArrayLike<number>): QvBuffer {
    return new QvBuffer(Uint8Array.from(values).buffer);
  }

  /** A buffer over a copy of the block, or of a part of it. */
  static copyFromArrayBuffer(block: ArrayBuffer, begin = 0, end?: number): QvBuffer {
    return new QvBuffer(block.slice(begin, end));
  }

  /** A buffer with its own copy of the other's bytes. */
  static copyFromQvBuffer(other: QvBuffer): QvBuffer {
    return QvBuffer.copyFromArrayBuffer(other.getArrayBuffer());
  }

  /** A buffer that holds just the bytes of the hex text. */
  static fromHexString(hex: string): QvBuffer {
    return QvBuffer.fromString(hex, TBUF_STR_SOURCE_TYPE.HEXSTR);
  }

  /** A buffer that holds just the bytes of the text. */
  static fromString(text: string, encoding: TextEncoding = TBUF_STR_SOURCE_TYPE.UTF8): QvBuffer {
    const buffer = new QvBuffer(QvBuffer.getStrEncodeByteLength(text, encoding));
    buffer.setFromString(0, text, encoding);
    return buffer;
  }

  /** The bytes of one unsigned number. */
  static toByteArray(value: number, width: Width, littleEndian = false): number[] {
    const buffer = new QvBuffer(width);
    buffer.isForceLittleEndian = littleEndian;
    buffer.setValueByByteCount(width, 0, value);
    return [...buffer.bytes];
  }

  /** How many bytes the text takes. */
  static getStrEncodeByteLength(text: string, encoding: TextEncoding): number {
    if (encoding === TBUF_STR_SOURCE_TYPE.HEXSTR) return Math.ceil(text.length / 2);
    return encoding === TBUF_STR_SOURCE_TYPE.GBK ? gbkBytes(text).length : QvStringByteLength(text);
  }

  getByteLength(): number {
    return this.bytes.length;
  }

  getArrayBuffer(): ArrayBuffer {
    return this.bytes.buffer;
  }

  /** The block itself, or a copy of a part of it. */
  getWebSocketSendBuffer(begin?: number, end?: number): ArrayBuffer {
    return begin === undefined ? this.bytes.buffer : this.bytes.buffer.slice(begin, end);
  }

  setForceLittleEndian(isLittle: boolean): void {
    this.isForceLittleEndian = isLittle;
  }

  /** The number at the offset. 64-bit ones are exact up to 2^53, the nearest number beyond. */
  getValueByDataType(type: NumberType, offset: number): number {
    const { view, isForceLittleEndian: little } = this;
    switch (type) {
      case XERL_DATA_TYPE.char:
      case XERL_DATA_TYPE.int8:
        return view.getInt8(offset);
      case XERL_DATA_TYPE.uint8:
        return view.getUint8(offset);
      case XERL_DATA_TYPE.int16:
        return view.getInt16(offset, little);
      case XERL_DATA_TYPE.uint16:
        return view.getUint16(offset, little);
      case XERL_DATA_TYPE.int32:
        return view.getInt32(offset, little);
      case XERL_DATA_TYPE.uint32:
        return view.getUint32(offset, little);
      case XERL_DATA_TYPE.int64:
        return view.getInt32(offset + (little ? 4 : 0), little) * twoTo32 + this.#lowWord(offset);
      case XERL_DATA_TYPE.uint64:
        return view.getUint32(offset + (little ? 4 : 0), little) * twoTo32 + this.#lowWord(offset);
      case XERL_DATA_TYPE.float32:
        return view.getFloat32(offset, little);
      case XERL_DATA_TYPE.float64:
        return view.getFloat64(offset, little);
    }
  }

  /** Writes the low bits of whole numbers: a fraction is cut off, and what is no number counts as 0. */
  setValueByDataType(type: NumberType, offset: number, value: number): number {
    const { view, isForceLittleEndian: little } = this;
    switch (type) {
      case XERL_DATA_TYPE.char:
      case XERL_DATA_TYPE.int8:
      case XERL_DATA_TYPE.uint8:
        view.setUint8(offset, value);
        return offset + 1;
      case XERL_DATA_TYPE.int16:
      case XERL_DATA_TYPE.uint16:
        view.setUint16(offset, value, little);
        return offset + 2;
      case XERL_DATA_TYPE.int32:
      case XERL_DATA_TYPE.uint32:
        view.setUint32(offset, value, little);
        return offset + 4;
      case XERL_DATA_TYPE.int64:
      case XERL_DATA_TYPE.uint64: {
        const whole = Math.trunc(value);
        const high = Math.floor(whole / twoTo32);
        view.setUint32(offset + (little ? 4 : 0), high, little);
        view.setUint32(offset + (little ? 0 : 4), whole - high * twoTo32, little);
        return offset + 8;
      }
      case XERL_DATA_TYPE.float32:
        view.setFloat32(offset, value, little);
        return offset + 4;
      case XERL_DATA_TYPE.float64:
        view.setFloat64(offset, value, little);
        return offset + 8;
    }
  }

  /** An unsigned number of 1, 2 or 4 bytes: a count, a length or a selector. */
  getValueByByteCount(width: Width, offset: number): number {
    return this.getValueByDataType(unsignedOfWidth[width], offset);
  }

  setValueByByteCount(width: Width, offset: number, value: number): number {
    return this.setValueByDataType(unsignedOfWidth[width], offset, value);
  }

  /** So many numbers of one kind, one behind the other; without a count, bytes up to the end. */
  getToByteArray(
    offset: number,
    count = this.bytes.length - offset,
    type: NumberType = XERL_DATA_TYPE.uint8,
  ): number[] {
    const width = XERL_DATA_TYPE_SIZE[type];
    this.#check(offset, count * width);
    return Array.from({ length: count }, (_, i) => this.getValueByDataType(type, offset + i * width));
  }

  setFromByteArray(
    offset: number,
    values: ArrayLike<number>,
    type: NumberType = XERL_DATA_TYPE.uint8,
  ): number {
    let at = offset;
    for (let i = 0; i < values.length; i++) at = this.setValueByDataType(type, at, values[i] as number);
    return at;
  }

  /** A copy of so many bytes; without a count, of all up to the end. */
  getToUint8Array(offset: number, count = this.bytes.length - offset): Uint8Array<ArrayBuffer> {
    this.#check(offset, count);
    return this.bytes.slice(offset, offset + count);
  }

  setFromUint8Array(offset: number, bytes: Uint8Array): number {
    this.#check(offset, bytes.length);
    this.bytes.set(bytes, offset);
    return offset + bytes.length;
  }

  /** So many bytes in hex; without a count, all up to the end. */
  getToHexStr(offset: number, count = this.bytes.length - offset): string {
    this.#check(offset, count);
    return QvByteArrayToHexStr(this.bytes.subarray(offset, offset + count));
  }

  setFromHexStr(offset: number, hex: string): number {
    return this.setFromUint8Array(offset, QvHexStrToByteArray(hex));
  }

  /** The text in so many bytes, or in all up to the end; zero bytes at their end do not belong to it. */
  getToString(
    offset: number,
    count = this.bytes.length - offset,
    encoding: TextEncoding = TBUF_STR_SOURCE_TYPE.UTF8,
  ): string {
    if (encoding === TBUF_STR_SOURCE_TYPE.HEXSTR) return this.getToHexStr(offset, count);
    this.#check(offset, count);
    const { bytes } = this;
    let end = offset + count;
    while (end > offset && bytes[end - 1] === 0) end--;
    if (encoding === TBUF_STR_SOURCE_TYPE.GBK) {
      return readGbk(bytes.subarray(offset, end));
    }
    return readUtf8(bytes, offset, end);
  }

  /** Writes the text's bytes, without a length and without an end mark. */
  setFromString(offset: number, text: string, encoding: TextEncoding = TBUF_STR_SOURCE_TYPE.UTF8): number {
    if (encoding === TBUF_STR_SOURCE_TYPE.HEXSTR) return this.setFromHexStr(offset, text);
    if (encoding === TBUF_STR_SOURCE_TYPE.GBK) {
      return this.setFromByteArray(offset, gbkBytes(text));
    }
    // No unit takes more than three bytes, so a text is only measured near the end.
    if (offset + text.length * 3 > this.bytes.length) this.#check(offset, QvStringByteLength(text));
    return writeUtf8(text, this.bytes, offset);
  }

  /** Writes zero bytes up to the given end. */
  setZeros(offset: number, end: number): number {
    this.#check(offset, end - offset);
    this.bytes.fill(0, offset, end);
    return end;
  }

  /** Exchanges two bytes. */
  swap(a: number, b: number): void {
    this.#check(Math.min(a, b), Math.abs(a - b) + 1);
    QvSwap(this.bytes, a, b);
  }

  /** Turns the 2, 4 or 8 bytes at the offset round. */
  swapEndian16(offset: number): void {
    this.#turn(offset, 2);
  }

  swapEndian32(offset: number): void {
    this.#turn(offset, 4);
  }

  swapEndian64(offset: number): void {
    this.#turn(offset, 8);
  }

  /** The whole buffer in hex. */
  toHexString(): string {
    return this.getToHexStr(0);
  }

  override toString(): string {
    return this.toHexString();
  }

  /** The values of all bytes, as in "[1,171]". */
  toByteArrayString(): string {
    return `[${this.bytes}]`;
  }

  /**
   * Takes note of records that a count promises and the input does not hold. They are made empty; a
   * message of many such lists must not fill the memory.
   */
  countMissing(records: number): void {
    this.#missing.records += records;
    if (this.#missing.records > mostMissingRecords) {
      throw new Error(`${this.#missing.records} records are missing in ${this.bytes.length} bytes`);
    }
  }

  #turn(offset: number, count: number): void {
    this.#check(offset, count);
    this.bytes.subarray(offset, offset + count).reverse();
  }

  #lowWord(offset: number): number {
    const little = this.isForceLittleEndian;
    return this.view.getUint32(offset + (little ? 0 : 4), little);
  }

  /** Arrays of bytes would let an access outside of them pass. */
  #check(offset: number, count: number): void {
    if (count < 0 || offset < 0 || offset + count > this.bytes.length) {
      throw new RangeError(`${count} bytes at ${offset} leave a buffer of ${this.bytes.length}`);
    }
  }
}
