import { mostUnits, QvStringByteLength, readUtf8, writeUtf8 } from './utf8';

/** A byte string: a text with one unit, 0 to 255, for each byte. */
export function QvArrayBufToString(bytes: ArrayLike<number>): string {
  let text = '';
  for (let from = 0; from < bytes.length; from += mostUnits) {
    text += String.fromCharCode(...Array.prototype.slice.call(bytes, from, from + mostUnits));
  }
  return text;
}

/** The codes of the text's units, 0 to 65535. */
export function stringToList(text: string): number[] {
  return Array.from({ length: text.length }, (_, i) => text.charCodeAt(i));
}

/** The text's UTF-8 bytes, as the messages carry them. */
export function QvStringToByteArray(text: string): Uint8Array<ArrayBuffer> {
  const bytes = new Uint8Array(QvStringByteLength(text));
  writeUtf8(text, bytes, 0);
  return bytes;
}

/** The text of such bytes. */
export function QvByteArrayToString(bytes: Uint8Array): string {
  return readUtf8(bytes, 0, bytes.length);
}

/** The text's UTF-8 as a byte string. */
export function utf16to8(text: string): string {
  return QvArrayBufToString(QvStringToByteArray(text));
}

/** The text of a byte string that holds UTF-8. Units that are no bytes are left out. */
export function utf8to16(byteString: string): string {
  return QvByteArrayToString(Uint8Array.from(stringToList(byteString).filter((unit) => unit <= 0xff)));
}
