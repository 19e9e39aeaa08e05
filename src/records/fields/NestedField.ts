import type { XerlDataType } from '../dataTypes';
import type { QvBuffer } from '../QvBuffer';
import { QvStruct } from '../QvStruct';
import { Union } from '../unions/Union';
import { Field, type iXerlData, type Values } from './Field';
import { fillRecord } from './fillRecord';

/** A nested record or a union. The outer record's member is the object itself. */
export class NestedField extends Field {
  constructor(
    name: string,
    index: number,
    override readonly type: XerlDataType,
    private readonly make: (values: Values) => iXerlData,
  ) {
    super(name, index);
  }

  initial(values: Values): iXerlData {
    return this.make(values);
  }

  /** Takes a record in place of the present one, or what is to stand in the present one or in the union. */
  override put(values: Values, content: object): void {
    const part = this.view(values);
    if (part instanceof Union) part.put(content as [number, object]);
    else if (content instanceof QvStruct) values[this.index] = content;
    else fillRecord(part as QvStruct, content);
  }

  override view(values: Values): iXerlData {
    return values[this.index] as iXerlData;
  }

  getMaxSize(): number {
    return this.make([]).getMaxSize();
  }

  getCurrentSize(values: Values): number {
    return this.view(values).getCurrentSize();
  }

  encodeToBuffer(values: Values, buffer: QvBuffer, position: number): number {
    return this.view(values).encodeToBuffer(buffer, position);
  }

  decodeFromBuffer(values: Values, buffer: QvBuffer, position: number, limit?: number): number {
    return this.view(values).decodeFromBuffer(buffer, position, limit);
  }

  qvReset(values: Values): void {
    this.view(values).qvReset();
  }

  toString(values: Values, indent: number): string {
    return this.view(values).toString(indent);
  }
}
