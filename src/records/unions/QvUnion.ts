import { XERL_DATA_TYPE } from '../dataTypes';
import { dumpIndent, generateDescString } from '../dump';
import type { Values } from '../fields/Field';
import { NestedField } from '../fields/NestedField';
import type { NumberField, Referring } from '../fields/NumberField';
import type { QvBuffer } from '../QvBuffer';
import type { Members } from './Members';
import { Union } from './Union';

/** A union whose selector, and perhaps whose length, stand in earlier fields of the same record. */
export class QvUnion<Source = unknown> extends Union<Source> {
  /** Where the length field stands in the buffer that is being written. */
  lengthPosition = 0;

  constructor(
    name: string,
    members: Members,
    private readonly values: Values,
    private readonly selector: NumberField,
    private readonly length: NumberField | undefined,
    private readonly isStrict: boolean,
  ) {
    super(name, members);
  }

  getSubtype(): number {
    return this.values[this.selector.index] as number;
  }

  protected select(selector: number): void {
    this.values[this.selector.index] = selector;
  }

  getMaxSize(): number {
    return this.members.getMaxSize();
  }

  getCurrentSize(): number {
    return this.selected()?.getCurrentSize() ?? 0;
  }

  encodeToBuffer(buffer: QvBuffer, position: number): number {
    const end = this.selectedToEncode().encodeToBuffer(buffer, position);
    if (this.length) {
      this.values[this.length.index] = end - position;
      buffer.setValueByDataType(this.length.type, this.lengthPosition, end - position);
    }
    return end;
  }

  /**
   * Without a member, the length says how much to pass over; without a length, there is nothing, and
   * where something must stand, nobody can tell what follows.
   */
  decodeFromBuffer(buffer: QvBuffer, position: number): number {
    const member = this.selected();
    if (member) {
      member.qvReset();
      return member.decodeFromBuffer(buffer, position);
    }
    if (this.isStrict) throw new Error(`${this.name} is of the unknown kind ${this.getSubtype()}`);
    const length = this.length ? (this.values[this.length.index] as number) : 0;
    if (length < 0) throw new RangeError(`${this.name} is ${length} bytes long`);
    return position + length;
  }

  toString(indent = 0): string {
    const references = [this.selector, this.length].map((field, i) =>
      field
        ? `${i === 0 ? 'RefType' : 'RefLen'}(${field.name}/Byte ${field.getMaxSize()}/Value ${this.values[field.index]})-`
        : '',
    );
    const member = this.selected();
    if (!member) return `\n${' '.repeat(indent + dumpIndent)}${references.join('')}\n`;
    const kind = `QvUnion/${references.join('')} ${member.layout.name}`;
    return `${generateDescString(this.name, kind, '', indent)}\n${member.toString(indent + dumpIndent)}`;
  }
}

/** Makes the union of each record, and tells it where its length field was written. */
export class QvUnionField extends NestedField implements Referring {
  constructor(
    name: string,
    index: number,
    unionClass: new (...args: ConstructorParameters<typeof QvUnion>) => QvUnion,
    members: Members,
    selector: NumberField,
    private readonly length: NumberField | undefined,
    isStrict: boolean,
  ) {
    super(
      name,
      index,
      XERL_DATA_TYPE.newunion,
      (values) => new unionClass(name, members, values, selector, length, isStrict),
    );
    length?.referring.push(this);
  }

  getReferValue(values: Values, position = 0): number {
    (values[this.index] as QvUnion).lengthPosition = position;
    return values[(this.length as NumberField).index] as number;
  }
}
