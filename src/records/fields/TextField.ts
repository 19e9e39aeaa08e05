import { flags } from '@/base/flags';
import { TBUF_STR_SOURCE_TYPE, type TextEncoding, XERL_DATA_TYPE } from '../dataTypes';
import { generateDescString } from '../dump';
import { QvBuffer } from '../QvBuffer';
import { Counter, type CountPlace } from './Counter';
import { Field, type Values } from './Field';
import type { Referring } from './NumberField';

const { UTF8, HEXSTR } = TBUF_STR_SOURCE_TYPE;

/** A text behind the count of its bytes, or one that always fills the same number of bytes. */
export class TextField extends Field implements Referring {
  readonly type: typeof XERL_DATA_TYPE.strBuf | typeof XERL_DATA_TYPE.string = XERL_DATA_TYPE.strBuf;
  readonly counter: Counter;
  /** Zero bytes behind the text that are counted with it. */
  protected readonly endMark: 0 | 1 = 0;

  constructor(
    name: string,
    index: number,
    length: CountPlace,
    readonly mostBytes: number,
    readonly encoding: TextEncoding = UTF8,
  ) {
    super(name, index);
    this.counter = new Counter(length, this, mostBytes);
  }

  /** A text of fixed length is filled from the start, so that nobody takes it for one that was set. */
  initial(): string {
    if (!this.counter.isFixed) return '';
    return (this.encoding === HEXSTR ? '00' : 'A').repeat(this.mostBytes);
  }

  getMaxSize(): number {
    return this.counter.width + this.mostBytes;
  }

  getCurrentSize(values: Values): number {
    if (this.counter.isFixed) return this.mostBytes;
    return this.counter.width + Math.min(this.#byteLength(this.text(values)) + this.endMark, this.#most);
  }

  getReferValue(values: Values): number {
    return this.getCurrentSize(values);
  }

  override isKnownEmpty(values: Values): boolean {
    return this.counter.isKnownZero(values);
  }

  /** A text above the maximum is cut, first to so many characters, then to so many bytes. */
  encodeToBuffer(values: Values, buffer: QvBuffer, position: number): number {
    const text = this.text(values).slice(0, this.encoding === HEXSTR ? this.#most * 2 : this.#most);
    values[this.index] = text;

    const bytes = this.#byteLength(text);
    const counted = Math.min(bytes + this.endMark, this.#most);
    const start = this.counter.write(buffer, position, counted);
    const textEnd =
      bytes <= counted
        ? buffer.setFromString(start, text, this.encoding)
        : buffer.setFromUint8Array(start, this.#bytesOf(text).subarray(0, counted));
    const size = this.counter.isFixed ? Math.max(counted, this.mostBytes) : counted;
    return buffer.setZeros(textEnd, start + size);
  }

  decodeFromBuffer(values: Values, buffer: QvBuffer, position: number): number {
    const counted = this.counter.read(values, buffer, position);
    const start = position + this.counter.width;
    values[this.index] = buffer.getToString(start, Math.max(0, counted - this.endMark), this.encoding);
    return start + counted;
  }

  /** Empties the text; an empty one of fixed length is filled again. */
  qvReset(values: Values): void {
    values[this.index] = this.text(values) === '' ? this.initial() : '';
  }

  toString(values: Values, indent: number): string {
    const text = this.text(values);
    const sizes = `UINT8[${this.#byteLength(text)}/${this.mostBytes}]`;
    const counts = this.endMark ? '' : `-LBytes(${this.counter.width})-SLEN(${text.length})`;
    return generateDescString(this.name, sizes + counts, `'${text}'`, indent);
  }

  text(values: Values): string {
    return values[this.index] as string;
  }

  get #most(): number {
    return flags._QV_ENABLE_SPECIAL_PATCH_ ? this.mostBytes : Number.POSITIVE_INFINITY;
  }

  #byteLength(text: string): number {
    return QvBuffer.getStrEncodeByteLength(text, this.encoding);
  }

  #bytesOf(text: string): Uint8Array {
    const whole = new QvBuffer(this.#byteLength(text));
    whole.setFromString(0, text, this.encoding);
    return whole.bytes;
  }
}

/** A text behind a length of four bytes, with a zero byte at its end. */
export class StringField extends TextField {
  override readonly type = XERL_DATA_TYPE.string;
  protected override readonly endMark = 1;

  constructor(name: string, index: number, mostBytes: number) {
    super(name, index, 4, mostBytes);
  }
}
