/*
 * Nests one record or union inside another by handing sizing, writing, reading, resetting and
 * printing to the object kept in the outer record's `values`. That object comes from `initial`,
 * whose result must stand at `index` before the methods that take `values` can work.
 */
import type { XerlDataType } from '../dataTypes';
import type { QvBuffer } from '../QvBuffer';
import { Field, type Values } from './Field';

/** What writes, reads and shows itself: a record or a union. */
export interface Part {
  getMaxSize(): number;
  getCurrentSize(): number;
  encodeToBuffer(buffer: QvBuffer, position: number): number;
  decodeFromBuffer(buffer: QvBuffer, position: number, limit?: number): number;
  qvReset(): void;
  toString(indent?: number): string;
}

/** A nested record or a union. The outer record's member is the object itself. */
export class PartField extends Field {
  constructor(
    name: string,
    index: number,
    override readonly type: XerlDataType,
    private readonly make: (values: Values) => Part,
  ) {
    super(name, index);
  }

  initial(values: Values): Part {
    return this.make(values);
  }

  override view(values: Values): Part {
    return values[this.index] as Part;
  }

  getMaxSize(): number {
    // Measures a throwaway part, made from an empty list, so `make` must cope with `values` whose
    // entries are all undefined.
    return this.make([]).getMaxSize();
  }

  getCurrentSize(values: Values): number {
    return this.view(values).getCurrentSize();
  }

  encodeToBuffer(values: Values, buffer: QvBuffer, position: number): number {
    return this.view(values).encodeToBuffer(buffer, position);
  }

  decodeFromBuffer(values: Values, buffer: QvBuffer, position: number, limit?: number): number {
    // Fills the part already held instead of putting a new one in `values`, so references to it
    // stay good.
    return this.view(values).decodeFromBuffer(buffer, position, limit);
  }

  qvReset(values: Values): void {
    this.view(values).qvReset();
  }

  toString(values: Values, indent: number): string {
    return this.view(values).toString(indent);
  }
}
