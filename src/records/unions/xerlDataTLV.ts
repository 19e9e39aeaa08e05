import { generateDescString } from '../dump';
import type { QvBuffer, Width } from '../QvBuffer';
import { recordLog } from '../recordLog';
import type { Members } from './Members';
import { xerlDataUnion } from './xerlDataUnion';

/** Type, length, value: a reader that does not know the type passes over the value. */
export class xerlDataTLV<Source = unknown> extends xerlDataUnion<Source> {
  constructor(
    name: string,
    members: Members,
    typeWidth: Width,
    readonly lengthWidth: Width,
    type: number,
  ) {
    super(name, members, typeWidth, type);
  }

  override getMaxSize(): number {
    return super.getMaxSize() + this.lengthWidth;
  }

  override getCurrentSize(): number {
    return super.getCurrentSize() + this.lengthWidth;
  }

  override encodeToBuffer(buffer: QvBuffer, position: number): number {
    const member = this.selectedToEncode();
    const lengthAt = buffer.setValueByByteCount(this.typeWidth, position, this._subtype);
    const start = lengthAt + this.lengthWidth;
    const end = member.encodeToBuffer(buffer, start);
    buffer.setValueByByteCount(this.lengthWidth, lengthAt, end - start);
    return end;
  }

  override decodeFromBuffer(buffer: QvBuffer, position: number): number {
    this._subtype = this.getBufSubtype(buffer, position);
    const member = this.selected();
    const lengthAt = position + this.typeWidth;
    const length = buffer.getValueByByteCount(this.lengthWidth, lengthAt);
    const start = lengthAt + this.lengthWidth;
    const end = start + length;
    if (member) {
      member.qvReset();
      try {
        member.decodeFromBuffer(buffer.endingAt(end), start);
      } catch (error) {
        // A value that ends inside a field leaves this one and those behind it empty.
        if (!(error instanceof RangeError)) throw error;
        recordLog.warn(`name ${this.name}, tlv type ${this._subtype} is cut at ${length} bytes: ${error}`);
      }
    } else if (length > 0) {
      recordLog.warn(`name ${this.name}, unsupport tlv type ${this._subtype}, maxlen ${length}`);
    }
    return end;
  }

  override toString(indent = 0): string {
    const known = super.toString(indent);
    return known || generateDescString(this.name, this.kindText('unknown'), '', indent);
  }

  protected override kindText(memberName: string): string {
    const widths = `TBytes(${this.typeWidth})-LBytes(${this.lengthWidth})`;
    return `TLV/STYPE(${this._subtype}/${memberName})-${widths} ${memberName}`;
  }
}
