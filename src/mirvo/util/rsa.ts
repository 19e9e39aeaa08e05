import { platform } from '../platform';

/** A public key. `size` is the length of the modulus, and of every cipher text, in bytes. */
export interface RsaKey {
  modulus: bigint;
  exponent: bigint;
  size: number;
}

const bitString = 0x03;

interface DerItem {
  kind: number;
  content: Uint8Array;
}

function readItems(der: Uint8Array): DerItem[] {
  const items: DerItem[] = [];
  let at = 0;
  while (at < der.length) {
    const kind = der[at++] ?? 0;
    let length = der[at++] ?? 0;
    if (length > 0x80) {
      // The length itself takes several bytes.
      const end = at + length - 0x80;
      for (length = 0; at < end; at++) length = length * 256 + (der[at] ?? 0);
    }
    if (at + length > der.length) throw new Error('the key is cut short');
    items.push({ kind, content: der.subarray(at, at + length) });
    at += length;
  }
  return items;
}

/** Reads the DER form of a key, bare or wrapped together with the name of its algorithm. */
export function readRsaKey(der: Uint8Array): RsaKey {
  const [sequence] = readItems(der);
  const parts = readItems(sequence?.content ?? der);
  const wrapped = parts.find((part) => part.kind === bitString);
  // A bit string begins with the number of its unused bits.
  if (wrapped) return readRsaKey(wrapped.content.subarray(1));
  const [modulus, exponent] = parts.map((part) => toNumber(part.content));
  if (!modulus || !exponent) throw new Error('this is no RSA key');
  return { modulus, exponent, size: Math.ceil(modulus.toString(16).length / 2) };
}

/** PKCS #1 v1.5 encryption; nothing when the message is too long for the key. */
export function encryptRsa(message: Uint8Array, { modulus, exponent, size }: RsaKey): Uint8Array | undefined {
  const shortestPadding = 8;
  const paddingLength = size - message.length - 3;
  if (paddingLength < shortestPadding) return undefined;
  const block = new Uint8Array(size);
  block[1] = 2;
  block.set(nonZeroBytes(paddingLength), 2);
  block.set(message, size - message.length);
  return toBytes(power(toNumber(block), exponent, modulus), size);
}

function nonZeroBytes(count: number): Uint8Array {
  const bytes = platform.randomBytes(count);
  for (let at = 0; at < count; at++) {
    while (bytes[at] === 0) bytes.set(platform.randomBytes(1), at);
  }
  return bytes;
}

function power(base: bigint, exponent: bigint, modulus: bigint): bigint {
  let result = 1n;
  for (let square = base, rest = exponent; rest > 0n; rest >>= 1n) {
    if (rest & 1n) result = (result * square) % modulus;
    square = (square * square) % modulus;
  }
  return result;
}

function toNumber(bytes: Uint8Array): bigint {
  return bytes.reduce((value, byte) => (value << 8n) | BigInt(byte), 0n);
}

function toBytes(value: bigint, size: number): Uint8Array {
  const digits = value.toString(16).padStart(2 * size, '0');
  return Uint8Array.from({ length: size }, (_, at) => Number.parseInt(digits.slice(2 * at, 2 * at + 2), 16));
}
