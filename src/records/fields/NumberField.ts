import { type NumberType, XERL_DATA_TYPE_DESC, XERL_DATA_TYPE_SIZE } from '../dataTypes';
import { generateDescString } from '../dump';
import type { QvBuffer } from '../QvBuffer';
import { Field, type Values } from './Field';

/** A field whose count, length or size an earlier number carries. */
export interface Referring {
  /** What that number is to say in place of its own value, and where it is being written. */
  getReferValue(values: Values, position?: number): number;
}

/** One number. */
export class NumberField extends Field {
  /** The later fields that this number speaks for: mostly one, or several lists of one length. */
  readonly referring: Referring[] = [];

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
    const [value, ...others] = this.referring.map((field) => field.getReferValue(values, position));
    if (others.some((other) => other !== value)) {
      throw new Error(`${this.name} cannot count ${value} and ${others} elements at once`);
    }
    return buffer.setValueByDataType(this.type, position, value ?? (values[this.index] as number));
  }

  decodeFromBuffer(values: Values, buffer: QvBuffer, position: number): number {
    values[this.index] = buffer.getValueByDataType(this.type, position);
    return position + XERL_DATA_TYPE_SIZE[this.type];
  }

  /** Gives 0, whatever the number begins with in a new record. */
  qvReset(values: Values): void {
    values[this.index] = 0;
  }

  toString(values: Values, indent: number): string {
    const value = String(this.referring[0]?.getReferValue(values) ?? values[this.index]);
    return generateDescString(this.name, XERL_DATA_TYPE_DESC[this.type], value, indent);
  }
}
