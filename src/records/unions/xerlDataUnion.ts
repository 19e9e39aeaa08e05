import { dumpIndent, generateDescString } from '../dump';
import type { QvBuffer, Width } from '../QvBuffer';
import type { MemberFor, Members } from './Members';
import { Union } from './Union';

/** A union that writes its selector before the member. */
export class xerlDataUnion<Source = unknown> extends Union<Source> {
  constructor(
    name: string,
    members: Members,
    readonly typeWidth: Width,
    /** The selector. */
    public _subtype: number,
  ) {
    super(name, members);
  }

  getSubtype(): number {
    return this._subtype;
  }

  protected select(selector: number): void {
    this._subtype = selector;
  }

  /** Selects the member and gives it, to be filled; nothing when the selector has none. */
  setSelectedTypeXerl<const Selector extends number>(selector: Selector): MemberFor<Source, Selector> {
    this._subtype = selector;
    return this.getSelectedTypeXerl(selector);
  }

  /** The selector that stands in a buffer, without reading anything else. */
  getBufSubtype(buffer: QvBuffer, position = 0): number {
    return buffer.getValueByByteCount(this.typeWidth, position);
  }

  getMaxSize(): number {
    return this.typeWidth + this.members.getMaxSize();
  }

  getCurrentSize(): number {
    return this.typeWidth + (this.selected()?.getCurrentSize() ?? 0);
  }

  encodeToBuffer(buffer: QvBuffer, position: number): number {
    const member = this.selectedToEncode();
    const typeEnd = buffer.setValueByByteCount(this.typeWidth, position, this._subtype);
    return member.encodeToBuffer(buffer, this._beforeEncodeXerl(buffer, typeEnd));
  }

  decodeFromBuffer(buffer: QvBuffer, position: number): number {
    this._subtype = this.getBufSubtype(buffer, position);
    const member = this.selected();
    if (!member)
      throw new Error(`Decode unknown xerl union type for filed '${this.name}' type ${this._subtype}`);
    member.qvReset();
    return member.decodeFromBuffer(buffer, this._beforeDecodeXerl(buffer, position + this.typeWidth));
  }

  /** What stands between the selector and the member; gives the position after it. */
  protected _beforeEncodeXerl(_buffer: QvBuffer, position: number): number {
    return position;
  }

  protected _beforeDecodeXerl(_buffer: QvBuffer, position: number): number {
    return position;
  }

  toString(indent = 0): string {
    const member = this.selected();
    if (!member) return '';
    const kind = this.kindText(member.layout.name);
    return `${generateDescString(this.name, kind, '', indent)}\n${member.toString(indent + dumpIndent)}`;
  }

  protected kindText(memberName: string): string {
    return `UNION/STYPE(${this._subtype}/${memberName})-TBytes(${this.typeWidth}) ${memberName}`;
  }
}
