const twoDigits = Array.from({ length: 256 }, (_, byte) => byte.toString(16).padStart(2, '0'));

/** Two lower-case hex digits for each byte. */
export function QvByteArrayToHexStr(bytes: ArrayLike<number>, separator = ''): string {
  return Array.from(bytes, (byte) => twoDigits[byte & 0xff]).join(separator);
}

/** One byte for each two hex digits. A pair without any gives 0; an odd last digit is read alone. */
export function QvHexStrToByteArray(hex: string): Uint8Array<ArrayBuffer> {
  const bytes = new Uint8Array(Math.ceil(hex.length / 2));
  for (let i = 0; i < bytes.length; i++) bytes[i] = Number.parseInt(hex.slice(i * 2, i * 2 + 2), 16);
  return bytes;
}

/** For log lines, as in "01,ab"; with the length, as in "len 2 [01,ab]". */
export function decodeAsHexArray(bytes: ArrayBuffer, withLength = false): string {
  const list = QvByteArrayToHexStr(new Uint8Array(bytes), ',');
  return withLength ? `len ${bytes.byteLength} [${list}]` : list;
}

/** For log lines, as in "[0x01,0xab]". */
export function QvConvertToHexStrings(bytes: ArrayLike<number>): string {
  return `[${Array.from(bytes, (byte) => `0x${twoDigits[byte & 0xff]}`).join(',')}]`;
}

/** The numbers of a comma-separated list, decimal or in hex behind "0x". */
export function QvDecodeAsHexStringToByteArray(list: string): number[] {
  return list === '' ? [] : list.split(',').map(Number);
}
