import { XERL_DATA_TYPE } from '../dataTypes';
import type { QvBuffer } from '../QvBuffer';
import { recordLog } from '../recordLog';
import { Counter, type CountPlace } from './Counter';
import { Field, type Values } from './Field';
import type { Referring } from './NumberField';

/** Elements of one kind, one behind the other. */
export abstract class ListField<List extends ArrayLike<unknown>> extends Field implements Referring {
  readonly type = XERL_DATA_TYPE.xerlBuf;
  readonly counter: Counter;

  constructor(
    name: string,
    index: number,
    count: CountPlace,
    readonly most: number,
  ) {
    super(name, index);
    this.counter = new Counter(count, this, most);
  }

  abstract override initial(): List;

  /** The least bytes that one element takes. */
  protected abstract readonly leastSize: number;
  protected abstract itemsSize(list: List): number;
  protected abstract encodeItems(list: List, buffer: QvBuffer, position: number): number;
  /** Reads so many elements into a new list; gives the position after them. */
  protected abstract decodeItems(values: Values, buffer: QvBuffer, position: number, count: number): number;

  getReferValue(values: Values): number {
    return this.list(values).length;
  }

  override isKnownEmpty(values: Values): boolean {
    return this.counter.isKnownZero(values);
  }

  getCurrentSize(values: Values): number {
    return this.counter.width + this.itemsSize(this.list(values));
  }

  encodeToBuffer(values: Values, buffer: QvBuffer, position: number): number {
    const list = this.list(values);
    this.#warnAboveMost(list.length);
    return this.encodeItems(list, buffer, this.counter.write(buffer, position, list.length));
  }

  decodeFromBuffer(values: Values, buffer: QvBuffer, position: number): number {
    const count = this.counter.read(values, buffer, position);
    const start = position + this.counter.width;
    this.#warnAboveMost(count);
    // Up to the maximum, missing elements are made empty; a wrong count must not make billions of them.
    if (count > this.most && count * this.leastSize > buffer.getByteLength() - start) {
      throw new RangeError(
        `${this.name} cannot hold ${count} elements in ${buffer.getByteLength() - start} bytes`,
      );
    }
    return this.decodeItems(values, buffer, start, count);
  }

  /** Empties the list; one of fixed length keeps its length. */
  qvReset(values: Values): void {
    values[this.index] = this.initial();
  }

  list(values: Values): List {
    return values[this.index] as List;
  }

  #warnAboveMost(count: number): void {
    if (count > this.most) {
      recordLog.warn(`decode xerlDataBuf size ${count} exceed maxSize ${this.most}`);
    }
  }
}
