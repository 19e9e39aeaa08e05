/** Whole numbers as four bytes, the lowest first. */
export const BitConverter = {
  ToInt32(bytes: ArrayLike<number>, offset = 0): number {
    const byte = (index: number) => (bytes[offset + index] ?? 0) & 0xff;
    return byte(0) | (byte(1) << 8) | (byte(2) << 16) | (byte(3) << 24);
  },

  GetBytes32(value: number): number[] {
    return [value, value >> 8, value >> 16, value >> 24].map((part) => part & 0xff);
  },
};
