/** UTF-8 as the servers read it: every half of a character beyond U+FFFF is written by itself. */
export function stringToByte(text: string): number[] {
  const bytes: number[] = [];
  for (let i = 0; i < text.length; i++) {
    const unit = text.charCodeAt(i);
    if (unit < 0x80) bytes.push(unit);
    else if (unit < 0x800) bytes.push(0xc0 | (unit >> 6), 0x80 | (unit & 0x3f));
    else bytes.push(0xe0 | (unit >> 12), 0x80 | ((unit >> 6) & 0x3f), 0x80 | (unit & 0x3f));
  }
  return bytes;
}

/** Reads such bytes, and ordinary UTF-8 as well; what is no character is left out. */
export function byteToString(bytes: readonly number[] | Uint8Array | string): string {
  if (typeof bytes === 'string') return bytes;
  let text = '';
  for (let i = 0; i < bytes.length; ) {
    const first = bytes[i] as number;
    const length =
      first < 0x80 ? 1 : first < 0xc0 || first > 0xf7 ? 0 : first < 0xe0 ? 2 : first < 0xf0 ? 3 : 4;
    let code = length === 1 ? first : first & (0x7f >> length);
    for (let next = 1; next < length; next++) code = (code << 6) | ((bytes[i + next] ?? 0) & 0x3f);
    const isWhole = length > 0 && i + length <= bytes.length && code <= 0x10ffff;
    if (isWhole) text += String.fromCodePoint(code);
    i += Math.max(1, length);
  }
  return text;
}
