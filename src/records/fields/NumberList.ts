import { type NumberType, XERL_DATA_TYPE, XERL_DATA_TYPE_DESC, XERL_DATA_TYPE_SIZE } from '../dataTypes';
import { generateDescString } from '../dump';
import type { QvBuffer } from '../QvBuffer';
import type { CountPlace } from './Counter';
import { Value, type Values } from './Field';
import { ListField } from './ListField';

/** A list of numbers. */
export class NumberList extends ListField<ArrayLike<number>> {
  protected readonly leastSize: number;

  constructor(
    name: string,
    index: number,
    count: CountPlace,
    most: number,
    readonly itemType: NumberType,
  ) {
    super(name, index, count, most);
    this.leastSize = XERL_DATA_TYPE_SIZE[itemType];
  }

  initial(): ArrayLike<number> {
    return this.counter.isFixed ? new Array(this.most).fill(0) : [];
  }

  getMaxSize(): number {
    return this.counter.width + this.most * this.leastSize;
  }

  toString(values: Values, indent: number): string {
    const list = Array.from(this.list(values));
    const kind = `${XERL_DATA_TYPE_DESC[this.itemType]}[${list.length}/${this.most}]-LBytes(${this.counter.width})`;
    return generateDescString(this.name, kind, `[${list}]`, indent);
  }

  protected itemsSize(list: ArrayLike<number>): number {
    return list.length * this.leastSize;
  }

  protected encodeItems(list: ArrayLike<number>, buffer: QvBuffer, position: number): number {
    return buffer.setFromByteArray(position, list, this.itemType);
  }

  protected decodeItems(values: Values, buffer: QvBuffer, position: number, count: number): number {
    values[this.index] = buffer.getToByteArray(position, count, this.itemType);
    return position + count * this.leastSize;
  }
}

/** A list of bytes, held as such. */
export class ByteList extends NumberList {
  constructor(name: string, index: number, count: CountPlace, most: number) {
    super(name, index, count, most, XERL_DATA_TYPE.uint8);
  }

  override initial(): Uint8Array {
    return new Uint8Array(this.counter.isFixed ? this.most : 0);
  }

  override view(values: Values): ByteValue {
    return new ByteValue(values, this);
  }

  /** Keeps a copy of any list of bytes. */
  override put(values: Values, bytes: ArrayLike<number>): void {
    values[this.index] = Uint8Array.from(bytes);
  }

  protected override encodeItems(bytes: Uint8Array, buffer: QvBuffer, position: number): number {
    return buffer.setFromUint8Array(position, bytes);
  }

  protected override decodeItems(values: Values, buffer: QvBuffer, position: number, count: number): number {
    values[this.index] = buffer.getToUint8Array(position, count);
    return position + count;
  }
}

export class ByteValue extends Value<Uint8Array<ArrayBuffer>> {
  override get tvalue(): Uint8Array<ArrayBuffer> {
    return super.tvalue;
  }

  override set tvalue(bytes: ArrayLike<number>) {
    this.field.put(this.values, bytes);
  }
}
