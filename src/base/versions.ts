/** Packs "1.2.3.4" into a signed 32-bit number, the first part in the top byte. */
export function versionToInt(version: string): number {
  const parts = version.split('.', 4).map((part) => Number.parseInt(part, 10));
  return parts.reduce((packed, part, index) => packed + (part << (24 - 8 * index)), 0);
}

/** The text of a version packed as 8, 8 and 16 bits. */
export function verValue2Str(version: number): string {
  return `${version >> 24}.${(version >> 16) & 0xff}.${version & 0xffff}`;
}
