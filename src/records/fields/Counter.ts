import { XERL_DATA_TYPE_DESC } from '../dataTypes';
import type { QvBuffer, Width } from '../QvBuffer';
import type { Values } from './Field';
import type { NumberField, Referring } from './NumberField';

/** Where a count may stand: inline, in so many bytes, or in an earlier field. Without one the size is fixed. */
export type CountPlace = Width | NumberField | undefined;

/** The count of a list's elements or of a text's bytes. */
export class Counter {
  /** Bytes of an inline count. */
  readonly width: Width | 0;
  /** The earlier field that carries the count. */
  readonly carrier: NumberField | undefined;
  readonly isFixed: boolean;

  constructor(
    place: CountPlace,
    owner: Referring,
    private readonly most: number,
  ) {
    this.width = typeof place === 'number' ? place : 0;
    this.carrier = typeof place === 'object' ? place : undefined;
    this.isFixed = place === undefined;
    this.carrier?.referring.push(owner);
  }

  /** Whether the earlier field says that nothing follows. */
  isKnownZero(values: Values): boolean {
    return this.carrier !== undefined && values[this.carrier.index] === 0;
  }

  /** Writes an inline count; gives the position of what it counts. */
  write(buffer: QvBuffer, position: number, count: number): number {
    return this.width === 0 ? position : buffer.setValueByByteCount(this.width, position, count);
  }

  read(values: Values, buffer: QvBuffer, position: number): number {
    if (this.width !== 0) return buffer.getValueByByteCount(this.width, position);
    if (!this.carrier) return this.most;
    const count = values[this.carrier.index] as number;
    if (count < 0) throw new RangeError(`${this.carrier.name} counts ${count}`);
    return count;
  }

  toString(): string {
    const { carrier, width } = this;
    return carrier
      ? `Refer '${carrier.name}' type ${XERL_DATA_TYPE_DESC[carrier.type]}`
      : `ReferLen ${width}`;
  }
}
