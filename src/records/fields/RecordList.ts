import { dumpIndent, generateDescString } from '../dump';
import type { QvBuffer } from '../QvBuffer';
import { QvStruct, type StructClass } from '../QvStruct';
import type { CountPlace } from './Counter';
import { Value, type Values } from './Field';
import { fillRecord } from './fillRecord';
import { ListField } from './ListField';

/** A list of records. */
export class RecordList extends ListField<QvStruct[]> {
  protected readonly leastSize = 1;

  constructor(
    name: string,
    index: number,
    count: CountPlace,
    most: number,
    /** Looked up late: the class may be declared further down, or in a module that imports this one. */
    private readonly itemClass: () => StructClass,
  ) {
    super(name, index, count, most);
  }

  initial(): QvStruct[] {
    return [];
  }

  override view(values: Values): RecordListValue<QvStruct> {
    return new RecordListValue(values, this);
  }

  /** Takes records, and for new ones what they hold. */
  override put(values: Values, items: readonly object[]): void {
    const recordOf = (item: object) =>
      item instanceof QvStruct ? item : fillRecord(this.createXerlElement(), item);
    values[this.index] = items.map(recordOf);
  }

  /** A new element, which is not in the list yet. */
  createXerlElement(): QvStruct {
    const Item = this.itemClass();
    return new Item();
  }

  getMaxSize(): number {
    return this.counter.width + this.most * this.createXerlElement().getMaxSize();
  }

  override qvReset(values: Values): void {
    if (this.counter.isFixed) for (const record of this.list(values)) record.qvReset();
    else super.qvReset(values);
  }

  toString(values: Values, indent: number): string {
    const records = this.list(values);
    const kind = `${this.createXerlElement().layout.name}[${records.length}/${this.most}]`;
    const line = generateDescString(this.name, kind, records.length === 0 ? '[]' : '', indent);
    const below = records.map((record, i) => {
      const head = generateDescString(this.name, record.layout.name, `[${i}]`, indent + dumpIndent);
      return `\n${head}\n${record.toString(indent + 2 * dumpIndent)}`;
    });
    return line + below.join('');
  }

  protected itemsSize(records: QvStruct[]): number {
    let size = 0;
    for (const record of records) size += record.getCurrentSize();
    return size;
  }

  protected encodeItems(records: QvStruct[], buffer: QvBuffer, position: number): number {
    let at = position;
    for (const record of records) at = record.encodeToBuffer(buffer, at);
    return at;
  }

  protected decodeItems(values: Values, buffer: QvBuffer, position: number, count: number): number {
    const Item = this.itemClass();
    const records: QvStruct[] = [];
    let at = position;
    let isOver = false;
    while (records.length < count && !isOver) {
      // The first record behind the end says in the log that it got nothing.
      isOver = at >= buffer.getByteLength();
      const record = new Item();
      at = record.decodeFromBuffer(buffer, at);
      records.push(record);
    }
    buffer.countMissing(count - records.length);
    while (records.length < count) records.push(new Item());
    values[this.index] = records;
    return at;
  }
}

export class RecordListValue<Item extends QvStruct> extends Value<Item[]> {
  declare protected readonly field: RecordList;

  /** A new element, which is not in the list yet. */
  createXerlElement(): Item {
    return this.field.createXerlElement() as Item;
  }
}
