import type { XerlDataType } from '../dataTypes';
import { generateDescString } from '../dump';
import type { QvBuffer } from '../QvBuffer';

/** The values of one record, each at the index of its field. */
export type Values = unknown[];

/** What every member of a record can do. */
export interface iXerlData {
  /** The most bytes that a value within its declared maximum takes. */
  getMaxSize(): number;
  /** The bytes that the present value takes. */
  getCurrentSize(): number;
  /** Writes the value; gives the position after it. */
  encodeToBuffer(buffer: QvBuffer, position: number): number;
  /** Reads the value; gives the position after it. */
  decodeFromBuffer(buffer: QvBuffer, position: number, limit?: number): number;
  qvReset(): void;
  toString(indent?: number): string;
}

/**
 * A field of a record class. It holds no value itself: it knows how the value that each record keeps
 * at its index is made, measured, written, read and shown.
 */
export abstract class Field {
  abstract readonly type: XerlDataType;
  /** Its value opens an account, a room or a purse to whoever reads it. */
  isSecret = false;

  constructor(
    readonly name: string,
    readonly index: number,
  ) {}

  /** The value in a new record. */
  abstract initial(values: Values): unknown;

  /** What the record's member of this name gives. */
  view(values: Values): iXerlData {
    return new Value(values, this);
  }

  /** Sets the value from what `fill` was given for it. */
  put(values: Values, content: unknown): void {
    values[this.index] = content;
  }

  abstract getMaxSize(): number;
  abstract getCurrentSize(values: Values): number;
  abstract encodeToBuffer(values: Values, buffer: QvBuffer, position: number): number;

  /** Only a nested record looks at the limit. */
  abstract decodeFromBuffer(values: Values, buffer: QvBuffer, position: number, limit?: number): number;

  abstract qvReset(values: Values): void;

  /** Whether an earlier field says that this one has no bytes. */
  isKnownEmpty(_values: Values): boolean {
    return false;
  }

  /** The value for people to read, in lines set in by so many blanks. */
  abstract toString(values: Values, indent: number): string;

  /** The same for logs, which show no secrets. */
  dump(values: Values, indent: number): string {
    return this.isSecret
      ? generateDescString(this.name, 'secret', '***', indent)
      : this.toString(values, indent);
  }
}

/**
 * A member of a record: the field's value under `tvalue`. Records that write or read themselves do it
 * member by member.
 */
export class Value<T> implements iXerlData {
  constructor(
    protected readonly values: Values,
    protected readonly field: Field,
  ) {}

  get tvalue(): T {
    return this.values[this.field.index] as T;
  }

  set tvalue(value: T) {
    this.values[this.field.index] = value;
  }

  getMaxSize(): number {
    return this.field.getMaxSize();
  }

  getCurrentSize(): number {
    return this.field.getCurrentSize(this.values);
  }

  encodeToBuffer(buffer: QvBuffer, position: number): number {
    return this.field.encodeToBuffer(this.values, buffer, position);
  }

  decodeFromBuffer(buffer: QvBuffer, position: number): number {
    return this.field.decodeFromBuffer(this.values, buffer, position);
  }

  qvReset(): void {
    this.field.qvReset(this.values);
  }

  toString(indent = 0): string {
    return this.field.dump(this.values, indent);
  }
}
