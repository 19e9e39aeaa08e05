import { strToU8, Unzlib, zlibSync } from 'fflate';
import { base64strToBinary, binaryToBase64str } from './codec/base64';
import { StringView } from './codec/StringView';

/** Deflates bytes, or a text as UTF-8, into a zlib stream. */
export function zipCompress(input: string | Uint8Array): Uint8Array;
export function zipCompress(input: string | Uint8Array, asBase64: true): string;
export function zipCompress(input: string | Uint8Array, asBase64 = false): string | Uint8Array {
  const stream = zlibSync(typeof input === 'string' ? strToU8(input) : input);
  return asBase64 ? binaryToBase64str(stream) : stream;
}

/** A small stream can hold any amount of bytes: more than this is refused. */
const mostBytes = 8 * 1024 * 1024;
const stepSize = 4096;

/** Inflates a zlib stream, given as bytes or as base64. Throws when it is damaged, or holds too much. */
export function zipDecompress(input: string | Uint8Array): Uint8Array;
export function zipDecompress(input: string | Uint8Array, asText: true): string;
export function zipDecompress(input: string | Uint8Array, asText = false): string | Uint8Array {
  const stream = typeof input === 'string' ? base64strToBinary(input) : input;
  const bytes = inflate(stream);
  const checksum = new DataView(stream.buffer, stream.byteOffset + stream.length - 4).getUint32(0);
  if (checksum !== adler32(bytes)) throw new Error('the checksum of the compressed data is wrong');
  return asText ? new StringView(bytes).toString() : bytes;
}

function inflate(stream: Uint8Array): Uint8Array {
  const parts: Uint8Array[] = [];
  let size = 0;
  const inflater = new Unzlib((part) => {
    size += part.length;
    if (size > mostBytes) throw new Error('the compressed data holds too much');
    parts.push(part);
  });
  for (let at = 0; at < stream.length || at === 0; at += stepSize) {
    inflater.push(stream.subarray(at, at + stepSize), at + stepSize >= stream.length);
  }
  const bytes = new Uint8Array(size);
  let end = 0;
  for (const part of parts) {
    bytes.set(part, end);
    end += part.length;
  }
  return bytes;
}

/** The checksum at the end of every zlib stream; the library doesn't look at it. */
function adler32(bytes: Uint8Array): number {
  let sum = 1;
  let sumOfSums = 0;
  for (const byte of bytes) {
    sum = (sum + byte) % 65521;
    sumOfSums = (sumOfSums + sum) % 65521;
  }
  return sumOfSums * 65536 + sum;
}
