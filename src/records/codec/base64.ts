import { QvArrayBufToString } from './byteString';

/** The bytes as base64, filled with "=" to groups of four. */
export function binaryToBase64str(bytes: ArrayLike<number>): string {
  return btoa(QvArrayBufToString(bytes));
}

/** The bytes of a base64 text. Whatever is none of the 64 characters is passed over. */
export function base64strToBinary(text: string): Uint8Array<ArrayBuffer> {
  const characters = text.replace(/[^A-Za-z0-9+/]/g, '');
  // One character alone holds only six bits of its byte.
  const whole = characters.length % 4 === 1 ? `${characters}A` : characters;
  return Uint8Array.from(atob(whole), (byte) => byte.charCodeAt(0));
}
