import { type NumberType, XERL_DATA_TYPE_DESC, XERL_DATA_TYPE_SIZE } from '../dataTypes';
import { generateDescString } from '../dump';
import type { QvBuffer } from '../QvBuffer';
import { Field, type Values } from './Field';

/** A field whose count, length or size an earlier number carries. */
export interface Referring {
  /** What that number is to write, at the position, in place of its own value. */
  getReferValue(values: Values, position: number): number;
}

/** One number. */
export class NumberField extends Field {
  /** The later field that this number speaks for; the last one, when there are several. */
  referredXerl: Referring | undefined;

  constructor(
    name: string,
    index: number,
    override readonly type: NumberType,
    private readonly first: number,
  ) {
    super(name, index);
  }

  initial(): number {
    return this.first;
  }

  getMaxSize(): number {
    return XERL_DATA_TYPE_SIZE[this.type];
  }

  getCurrentSize(): number {
    return XERL_DATA_TYPE_SIZE[this.type];
  }

  encodeToBuffer(values: Values, buffer: QvBuffer, position: number): number {
    return buffer.setValueByDataType(this.type, position, this.getEncodeValue(values, position));
  }

  decodeFromBuffer(values: Values, buffer: QvBuffer, position: number): number {
    values[this.index] = buffer.getValueByDataType(this.type, position);
    return position + XERL_DATA_TYPE_SIZE[this.type];
  }

  /** Gives 0, whatever the number begins with in a new record. */
  qvReset(values: Values): void {
    values[this.index] = 0;
  }

  /** The number as it is written. */
  getEncodeValue(values: Values, position: number): number {
    return this.referredXerl
      ? this.referredXerl.getReferValue(values, position)
      : (values[this.index] as number);
  }

  toString(values: Values, indent: number): string {
    const value = String(this.getEncodeValue(values, 0));
    return generateDescString(this.name, XERL_DATA_TYPE_DESC[this.type], value, indent);
  }
}
