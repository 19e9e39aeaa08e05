import { randomBytes } from '@/base/random';

const delta = 0x9e3779b9 | 0;
const cycles = 16;
const blockSize = 8;

/** Every message ends in so many zero bytes: the proof that the key was right. */
const zeroTail = 7;
const leastMessage = 16;

type Words = Uint32Array<ArrayBuffer>;

/** As the engine calculates fastest. Taking an array apart is several times slower than the whole cipher. */
const word = (words: Words, index: number) => (words[index] as number) | 0;

/** Enciphers a block of two words in place. */
export function encipherBlock(key: Words, block: Words): void {
  const k0 = word(key, 0);
  const k1 = word(key, 1);
  const k2 = word(key, 2);
  const k3 = word(key, 3);
  let y = word(block, 0);
  let z = word(block, 1);
  let sum = 0;
  for (let cycle = 0; cycle < cycles; cycle++) {
    sum = (sum + delta) | 0;
    y = (y + (((z << 4) + k0) ^ (z + sum) ^ ((z >>> 5) + k1))) | 0;
    z = (z + (((y << 4) + k2) ^ (y + sum) ^ ((y >>> 5) + k3))) | 0;
  }
  block[0] = y;
  block[1] = z;
}

/** The inverse of `encipherBlock`. */
export function decipherBlock(key: Words, block: Words): void {
  const k0 = word(key, 0);
  const k1 = word(key, 1);
  const k2 = word(key, 2);
  const k3 = word(key, 3);
  let y = word(block, 0);
  let z = word(block, 1);
  let sum = Math.imul(delta, cycles);
  for (let cycle = 0; cycle < cycles; cycle++) {
    z = (z - (((y << 4) + k2) ^ (y + sum) ^ ((y >>> 5) + k3))) | 0;
    y = (y - (((z << 4) + k0) ^ (z + sum) ^ ((z >>> 5) + k1))) | 0;
    sum = (sum - delta) | 0;
  }
  block[0] = y;
  block[1] = z;
}

/**
 * Encrypts the bytes from the position on. The key has 16 bytes; a shorter one is filled with zeros.
 * Before the data stand a byte whose low three bits count the padding, the padding, and two more
 * random bytes.
 */
export function oi_symmetry_encrypt2(
  key: ArrayLike<number>,
  plain: Uint8Array,
  position = 0,
): Uint8Array<ArrayBuffer> {
  const data = plain.subarray(position);
  const padding = -(data.length + 3 + zeroTail) & (blockSize - 1);
  const message = new Uint8Array(1 + padding + 2 + data.length + zeroTail);
  message.set(randomBytes(1 + padding + 2));
  message[0] = ((message[0] as number) & ~7) | padding;
  message.set(data, 1 + padding + 2);

  // Each block is mixed with the cipher of the one before, and its cipher with that one's input.
  const words = new DataView(message.buffer);
  const keyWords = readKey(key);
  const block = new Uint32Array(2);
  let [inputY, inputZ, cipherY, cipherZ] = [0, 0, 0, 0];
  for (let at = 0; at < message.length; at += blockSize) {
    const y = words.getUint32(at) ^ cipherY;
    const z = words.getUint32(at + 4) ^ cipherZ;
    block[0] = y;
    block[1] = z;
    encipherBlock(keyWords, block);
    cipherY = (block[0] as number) ^ inputY;
    cipherZ = (block[1] as number) ^ inputZ;
    inputY = y;
    inputZ = z;
    words.setUint32(at, cipherY);
    words.setUint32(at + 4, cipherZ);
  }
  return message;
}

/** Decrypts the bytes from the position on. Nothing when they are no message under this key. */
export function oi_symmetry_decrypt2(
  key: ArrayLike<number>,
  cipher: Uint8Array,
  position = 0,
): Uint8Array<ArrayBuffer> | undefined {
  const message = new Uint8Array(cipher.subarray(position));
  if (message.length % blockSize !== 0 || message.length < leastMessage) return undefined;

  const words = new DataView(message.buffer);
  const keyWords = readKey(key);
  const block = new Uint32Array(2);
  let [cipherY, cipherZ] = [0, 0];
  for (let at = 0; at < message.length; at += blockSize) {
    const y = words.getUint32(at);
    const z = words.getUint32(at + 4);
    // `block` still holds the input of the block before.
    block[0] = (block[0] as number) ^ y;
    block[1] = (block[1] as number) ^ z;
    decipherBlock(keyWords, block);
    words.setUint32(at, (block[0] as number) ^ cipherY);
    words.setUint32(at + 4, (block[1] as number) ^ cipherZ);
    cipherY = y;
    cipherZ = z;
  }

  const start = 1 + ((message[0] as number) & 7) + 2;
  const end = message.length - zeroTail;
  if (end < start || message.subarray(end).some((byte) => byte !== 0)) return undefined;
  return message.slice(start, end);
}

function readKey(key: ArrayLike<number>): Words {
  const bytes = new Uint8Array(16);
  for (let i = 0; i < bytes.length; i++) bytes[i] = key[i] ?? 0;
  const words = new DataView(bytes.buffer);
  return Uint32Array.of(words.getUint32(0), words.getUint32(4), words.getUint32(8), words.getUint32(12));
}
