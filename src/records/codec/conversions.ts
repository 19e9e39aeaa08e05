// One step from lists of bytes, blocks and texts to each other, under the names that the framework gives it.
import { QvArrayBufToString, QvStringToByteArray, stringToList } from './byteString';
import {
  QvByteArrayToHexStr,
  QvConvertToHexStrings,
  QvDecodeAsHexStringToByteArray,
  QvHexStrToByteArray,
} from './hex';

export { stringToList as QvToByteArray } from './byteString';
export { concateArrayBuffers as QvAppendArrayBuffer } from './bytes';
export {
  QvByteArrayToHexStr as decodeArrayAsHexs,
  QvByteArrayToHexStr as QvConvertToRawHexString,
  QvHexStrToByteArray as QvDecodeAsHexsToByteArray,
} from './hex';
export { binaryToString as byteArrayToString } from './StringView';

/** Removes every element. */
export function QvEmpty(items: unknown[]): void {
  items.length = 0;
}

/** The low eight bits of each value. */
export function QvConvertToArrayBufAsUint8(values: ArrayLike<number>): Uint8Array<ArrayBuffer> {
  return Uint8Array.from(values);
}

export function QvDecodeAsByteArray(block: ArrayBuffer): number[] {
  return Array.from(new Uint8Array(block));
}

/** So many bytes from the position on, or all that are left when the count is 0. */
export function QvDecodeAsByteArrayByPosLen(block: ArrayBuffer, position: number, count = 0): number[] {
  return QvDecodeAsByteArray(block.slice(position, count === 0 ? undefined : position + count));
}

/** A byte string. */
export function QvDecodeAsString(block: ArrayBuffer): string {
  return QvArrayBufToString(new Uint8Array(block));
}

/** As in "[0x01,0xab]". */
export function QvDecodeAsByteArrayString(block: ArrayBuffer): string {
  return QvConvertToHexStrings(new Uint8Array(block));
}

/** As in "01ab". */
export function QvDecodeAsByteArrayContineString(block: ArrayBuffer): string {
  return QvByteArrayToHexStr(new Uint8Array(block));
}

/** As in "01, ab". */
export function decodeArrayAsHexString(bytes: ArrayLike<number>): string {
  return QvByteArrayToHexStr(bytes, ', ');
}

export function decodeArrayBufAsHexs(bytes: Uint8Array, position: number, count: number): string {
  return QvByteArrayToHexStr(bytes.subarray(position, position + count));
}

/** The codes of the hex digits of bytes, or of a text's UTF-8. */
export function QvDecodeAsHexByteArray(input: ArrayLike<number> | string): number[] {
  return stringToList(QvByteArrayToHexStr(typeof input === 'string' ? QvStringToByteArray(input) : input));
}

/** The code of each unit in hex, of at least two digits. */
export function QvToHexStrArray(text: string): string[] {
  return stringToList(text).map((code) => code.toString(16).padStart(2, '0'));
}

/** The low eight bits of each number of a comma-separated list. */
export function QvDecodeAsHexStringToArrayBuffer(list: string): ArrayBuffer {
  return Uint8Array.from(QvDecodeAsHexStringToByteArray(list)).buffer;
}

/** The bytes of a hex text, and behind them as many zeros: there is a byte for every digit. */
export function QvDecodeAsHexsToArrayBuffer(hex: string): Uint8Array<ArrayBuffer> {
  const bytes = new Uint8Array(hex.length);
  bytes.set(QvHexStrToByteArray(hex));
  return bytes;
}
