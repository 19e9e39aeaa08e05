import { base64strToBinary, binaryToBase64str } from './base64';

/** What the lead byte of a form of 1 to 6 bytes holds beside the value's highest bits. */
const leadMarks = [0x00, 0xc0, 0xe0, 0xf0, 0xf8, 0xfc];

/** The least value that needs a form of 2 to 6 bytes. */
const longerFrom = [0x80, 0x800, 0x10000, 0x200000, 0x4000000];

/** How many bytes the value takes in UTF-8, which in its first definition had forms of up to six. */
export function getUTF8CharLength(value: number): number {
  const longer = longerFrom.findIndex((least) => value < least);
  return longer === -1 ? leadMarks.length : longer + 1;
}

/** Writes the value at the position; gives the position after it. */
export function writeUTF8CharCode(bytes: Uint8Array, value: number, position: number): number {
  const length = getUTF8CharLength(value);
  let left = value;
  for (let at = position + length - 1; at > position; at--) {
    bytes[at] = 0x80 | (left & 0x3f);
    left = Math.floor(left / 64);
  }
  bytes[position] = (leadMarks[length - 1] as number) + left;
  return position + length;
}

/** The value at the position. A byte that begins no whole form stands for itself. */
export function readUTF8CharCode(bytes: ArrayLike<number>, position: number): number {
  const lead = bytes[position] as number;
  const length = lead < 0xc0 || lead > 0xfd ? 1 : leadMarks.findLastIndex((mark) => lead >= mark) + 1;
  if (length === 1 || position + length > bytes.length) return lead;
  let value = lead - (leadMarks[length - 1] as number);
  for (let at = position + 1; at < position + length; at++) {
    value = value * 64 + (bytes[at] as number) - 0x80;
  }
  return value;
}

/** A text in ordinary UTF-8, as files and web services have it, beside its bytes. */
export class StringView {
  static readonly bytesToBase64 = binaryToBase64str;
  static readonly base64ToBytes = base64strToBinary;

  readonly rawData: Uint8Array;

  /** Takes a text, or the bytes of one, which are not copied. */
  constructor(input: string | Uint8Array) {
    this.rawData = typeof input === 'string' ? encode(input) : input;
  }

  /** The text. It is never refused: bytes that are no UTF-8 stand for themselves. */
  toString(): string {
    const parts: string[] = [];
    for (let at = 0; at < this.rawData.length; ) {
      const value = readUTF8CharCode(this.rawData, at);
      parts.push(character(value));
      at += getUTF8CharLength(value);
    }
    return parts.join('');
  }

  toBase64(): string {
    return binaryToBase64str(this.rawData);
  }
}

/** The text of ordinary UTF-8 bytes. */
export function binaryToString(bytes: Uint8Array): string {
  return new StringView(bytes).toString();
}

function encode(text: string): Uint8Array {
  const bytes = new Uint8Array(text.length * 3);
  let end = 0;
  for (let i = 0; i < text.length; i++) end = writeUTF8CharCode(bytes, text.charCodeAt(i), end);
  return bytes.slice(0, end);
}

function character(value: number): string {
  if (value < 0x10000) return String.fromCharCode(value);
  return value > 0x10ffff ? '\ufffd' : String.fromCodePoint(value);
}
