import { platform } from '../platform';

const lettersAndDigits = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';
const hexDigits = '0123456789abcdef';

/** From 0 up to, but not including, 1. Keys are drawn from it, so it comes from the cryptographic source. */
function getRandom(): number {
  const { buffer, byteOffset } = platform.randomBytes(8);
  const bits = new DataView(buffer, byteOffset);
  return ((bits.getUint32(0) >>> 5) * 2 ** 26 + (bits.getUint32(4) >>> 6)) / 2 ** 53;
}

/** A whole number from `low` up to, but not including, `high`. */
function getRandomInt(low: number, high: number): number {
  return low + Math.floor(getRandom() * (high - low));
}

function getRandomIntInclusive(low: number, high: number): number {
  return getRandomInt(low, high + 1);
}

/** Whole numbers from `low` to `high`, both included. */
function getRandomArray(count: number, low: number, high: number): number[] {
  return Array.from({ length: count }, () => getRandomIntInclusive(low, high));
}

function drawText(length: number, characters: string): string {
  return Array.from({ length }, () => characters[getRandomInt(0, characters.length)]).join('');
}

/** One of the items, each as likely as the others; nothing when there are none. */
export function QvGetRandomElement<Item>(items: readonly Item[]): Item | undefined {
  return items[getRandomInt(0, items.length)];
}

/** Chance for keys, paddings and delays. The game's own chance has nothing to do with it. */
export const QvMath = {
  getRandom,
  /** From `low` up to, but not including, `high`. */
  getRandomArbitrary: (low: number, high: number): number => low + getRandom() * (high - low),
  getRandomInt,
  getRandomIntInclusive,
  getRandomArray,
  getRandomArrayBuf: (count: number, low: number, high: number): Uint8Array =>
    Uint8Array.from(getRandomArray(count, low, high)),
  getRandomBoolean: (): boolean => getRandomInt(0, 10) < 5,
  /** Letters and digits. */
  getRandomString: (length: number): string => drawText(length, lettersAndDigits),
  getRandomHexString: (length: number): string => drawText(length, hexDigits),

  /** Shuffles in place. */
  randomShuffleArray<Item>(items: Item[]): Item[] {
    for (let last = items.length - 1; last >= 0; last--) {
      const other = getRandomInt(0, last + 1);
      [items[last], items[other]] = [items[other] as Item, items[last] as Item];
    }
    return items;
  },

  /** The number with the given bits set. */
  getBitFlagSum: (...bits: number[]): number => bits.reduce((sum, bit) => sum | (1 << bit), 0),
};
