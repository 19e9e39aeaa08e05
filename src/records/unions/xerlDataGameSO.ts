import type { QvBuffer } from '../QvBuffer';
import { xerlDataUnion } from './xerlDataUnion';

/** A union with an error number between the selector and the member. */
export class xerlDataGameSO<Source = unknown> extends xerlDataUnion<Source> {
  errno = 0;

  override getMaxSize(): number {
    return super.getMaxSize() + 4;
  }

  override getCurrentSize(): number {
    return super.getCurrentSize() + 4;
  }

  override qvReset(): void {
    super.qvReset();
    this.errno = 0;
  }

  protected override _beforeEncodeXerl(buffer: QvBuffer, position: number): number {
    return buffer.setValueByByteCount(4, position, this.errno);
  }

  protected override _beforeDecodeXerl(buffer: QvBuffer, position: number): number {
    this.errno = buffer.getValueByByteCount(4, position);
    return position + 4;
  }

  protected override kindText(memberName: string): string {
    const sizes = `TBytes(${this.typeWidth})-Errno(${this.errno})`;
    return `GameSoUnion/STYPE(${this._subtype}/${memberName})-${sizes} ${memberName}`;
  }
}
