import { afterEach, describe, expect, it } from 'vitest';
import { setRandomSource } from '@/base/random';
import {
  decipherBlock,
  encipherBlock,
  oi_symmetry_decrypt2,
  oi_symmetry_encrypt2,
  QvByteArrayToHexStr,
  QvHexStrToByteArray,
  stringToList,
} from '@/records/codec';

const key = stringToList('0123456789abcdef');

function drawOnly(byte: number): void {
  setRandomSource(() => byte / 256);
}

afterEach(() => setRandomSource());

it.each([
  { key: [0, 0, 0, 0], plain: [0, 0], cipher: [0xa889f798, 0x182d8083] },
  {
    key: [0x00010203, 0x04050607, 0x08090a0b, 0x0c0d0e0f],
    plain: [0x00112233, 0x44556677],
    cipher: [0x205f5155, 0x74f0821c],
  },
])('enciphers block $# in sixteen cycles, and back', ({ key, plain, cipher }) => {
  const words = Uint32Array.from(key);
  const block = Uint32Array.from(plain);
  encipherBlock(words, block);
  expect([...block]).toEqual(cipher);
  decipherBlock(words, block);
  expect([...block]).toEqual(plain);
});

describe('an encrypted message', () => {
  it.each([
    [0x00, 'ec411aa4398dd0b8e0b11464dd479cae'],
    [0xff, '83383d33bfbc30f757c2d87f72e35938'],
  ])('with random bytes %i is chained both ways', (random, cipher) => {
    drawOnly(random);
    expect(QvByteArrayToHexStr(oi_symmetry_encrypt2(key, Uint8Array.of(0x41)))).toBe(cipher);
    expect(oi_symmetry_decrypt2(key, QvHexStrToByteArray(cipher))).toEqual(Uint8Array.of(0x41));
  });

  it.each([0, 6, 7, 14, 15, 1000])('of %i bytes comes back whole', (length) => {
    const plain = Uint8Array.from({ length }, (_, i) => i);
    const cipher = oi_symmetry_encrypt2(key, plain);
    expect(cipher.length).toBe(Math.ceil((length + 10) / 8) * 8);
    expect(oi_symmetry_decrypt2(key, cipher)).toEqual(plain);
    expect(oi_symmetry_encrypt2(key, plain)).not.toEqual(cipher);
  });

  it('may begin behind other bytes, under a short key', () => {
    const frame = Uint8Array.from({ length: 20 }, (_, i) => i);
    const cipher = oi_symmetry_encrypt2([1, 2], frame, 4);
    expect(cipher.length).toBe(32);
    const padded = [1, 2, ...new Array(14).fill(0)];
    expect(oi_symmetry_decrypt2(padded, Uint8Array.of(9, 9, ...cipher), 2)).toEqual(frame.slice(4));
  });

  it('is refused when it is cut, damaged or under another key', () => {
    const cipher = oi_symmetry_encrypt2(key, new Uint8Array(20));
    const damaged = Uint8Array.from(cipher, (byte, i) => (i === cipher.length - 1 ? byte ^ 1 : byte));
    for (const length of [0, 8, 15, 17]) {
      expect(oi_symmetry_decrypt2(key, cipher.subarray(0, length))).toBeUndefined();
    }
    expect(oi_symmetry_decrypt2(key, damaged)).toBeUndefined();
    expect(oi_symmetry_decrypt2([1], cipher)).toBeUndefined();
  });
});
