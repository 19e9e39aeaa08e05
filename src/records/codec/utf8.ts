/**
 * The UTF-8 of the messages. Every 16-bit unit of a text stands by itself, so that an emoji takes two
 * times three bytes, and the unit 0 takes the bytes C0 80: a text never holds a zero byte.
 */

/** Units that `String.fromCharCode` takes at once without exhausting the stack. */
export const mostUnits = 8192;

/** Below this many bytes, the platform's decoder costs more than it saves. */
const longText = 32;

const plainDecoder = new TextDecoder();

/** How many bytes the text takes. */
export function QvStringByteLength(text: string): number {
  let bytes = text.length;
  for (let i = 0; i < text.length; i++) {
    const unit = text.charCodeAt(i);
    if (unit > 0x7ff) bytes += 2;
    else if (unit > 0x7f || unit === 0) bytes += 1;
  }
  return bytes;
}

/** Writes the text's bytes from the position on, which must have room for them; gives the position after them. */
export function writeUtf8(text: string, bytes: Uint8Array, position: number): number {
  let at = position;
  for (let i = 0; i < text.length; i++) {
    const unit = text.charCodeAt(i);
    if (unit > 0x7ff) {
      bytes[at++] = 0xe0 | (unit >> 12);
      bytes[at++] = 0x80 | ((unit >> 6) & 0x3f);
      bytes[at++] = 0x80 | (unit & 0x3f);
    } else if (unit > 0x7f || unit === 0) {
      bytes[at++] = 0xc0 | (unit >> 6);
      bytes[at++] = 0x80 | (unit & 0x3f);
    } else {
      bytes[at++] = unit;
    }
  }
  return at;
}

/**
 * The text between two positions. Forms of four and more bytes are left out, and what is missing of a
 * form that is cut off at the end counts as zero.
 */
export function readUtf8(bytes: Uint8Array, from: number, to: number): string {
  if (to - from > longText && isPlain(bytes, from, to)) return plainDecoder.decode(bytes.subarray(from, to));
  let text = '';
  let units: number[] = [];
  let at = from;
  const next = () => (at < to ? (bytes[at++] as number) & 0x3f : 0);
  while (at < to) {
    const lead = bytes[at++] as number;
    if (lead < 0x80) units.push(lead);
    else if ((lead & 0xe0) === 0xc0) units.push(((lead & 0x1f) << 6) | next());
    else if ((lead & 0xf0) === 0xe0) units.push(((lead & 0x0f) << 12) | (next() << 6) | next());
    if (units.length === mostUnits) {
      text += String.fromCharCode(...units);
      units = [];
    }
  }
  return text + String.fromCharCode(...units);
}

function isPlain(bytes: Uint8Array, from: number, to: number): boolean {
  for (let at = from; at < to; at++) {
    if ((bytes[at] as number) > 0x7f) return false;
  }
  return true;
}
