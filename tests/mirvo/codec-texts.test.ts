import { afterEach, describe, expect, it } from 'vitest';
import * as codec from '@/records/codec';
import {
  base64strToBinary,
  binaryToBase64str,
  binaryToString,
  gbk,
  gbkToUtf8,
  QvByteArrayToHexStr,
  QvByteArrayToString,
  QvDecodeAsHexStringToByteArray,
  QvHexStrToByteArray,
  QvStringByteLength,
  QvStringToByteArray,
  StringView,
  utf8to16,
  utf16to8,
} from '@/records/codec';

const hex = (bytes: ArrayLike<number>) => QvByteArrayToHexStr(bytes, ' ');
const bytes = (text: string) => QvHexStrToByteArray(text.replaceAll(' ', ''));
const block = Uint8Array.of(1, 2, 3, 4, 171).buffer;

describe('texts in messages', () => {
  it.each([
    ['\0', 'c0 80'],
    ['é€', 'c3 a9 e2 82 ac'],
    ['😀', 'ed a0 bd ed b8 80'],
    [`${'plain '.repeat(9)}é`, `${'70 6c 61 69 6e 20 '.repeat(9)}c3 a9`],
    ['long and plain '.repeat(900), '6c 6f 6e 67 20 61 6e 64 20 70 6c 61 69 6e 20 '.repeat(900).trim()],
    ['é'.repeat(9000), 'c3 a9 '.repeat(9000).trim()],
  ])('%#: writes each unit by itself and reads it back', (text, written) => {
    expect(hex(QvStringToByteArray(text))).toBe(written);
    expect(QvStringByteLength(text)).toBe(bytes(written).length);
    expect(QvByteArrayToString(bytes(written))).toBe(text);
    expect(utf8to16(utf16to8(text))).toBe(text);
  });

  it.each([
    ['a form of four bytes', 'f0 9f 98 80 41', 'A'],
    ['a stray following byte', '80 41', 'A'],
    ['a form cut off at the end', '41 c3', 'A\u00c0'],
    ['a longer form cut off', 'e2 82', '\u2080'],
  ])('reads %s without failing', (_, read, text) => {
    expect(QvByteArrayToString(bytes(read))).toBe(text);
  });
});

describe('texts of files and web services', () => {
  it.each([
    ['a\0', '61 00'],
    ['é€', 'c3 a9 e2 82 ac'],
  ])('%#: are ordinary UTF-8', (text, written) => {
    expect(hex(new StringView(text).rawData)).toBe(written);
    expect(binaryToString(bytes(written))).toBe(text);
  });

  it.each([
    ['four bytes', 'f0 9f 98 80 41', '😀A'],
    ['six bytes', 'fc 84 80 80 80 80 41', '\ufffdA'],
    ['a lead byte without its form', 'e2 82', 'â'],
    ['a stray byte, which hides the next', '80 41 42', '\u0080B'],
  ])('reads %s', (_, read, text) => {
    expect(binaryToString(bytes(read))).toBe(text);
  });
});

describe('base64', () => {
  it.each([
    ['', ''],
    ['a', 'YQ=='],
    ['ab', 'YWI='],
    ['abc', 'YWJj'],
  ])('writes "%s" as "%s" and back', (text, base64) => {
    expect(binaryToBase64str(QvStringToByteArray(text))).toBe(base64);
    expect(QvByteArrayToString(base64strToBinary(base64))).toBe(text);
  });

  it.each([
    ['YW\nJj', '61 62 63'],
    ['YWJj==', '61 62 63'],
    ['YQ', '61'],
    ['Y', '60'],
  ])('reads "%s" although it is no clean base64', (base64, read) => {
    expect(hex(base64strToBinary(base64))).toBe(read);
  });
});

it('reads hex in either case, and lists of numbers', () => {
  expect(hex(QvHexStrToByteArray('0aFFzz7'))).toBe('0a ff 00 07');
  expect(QvDecodeAsHexStringToByteArray('0x10,16')).toEqual([16, 16]);
  expect(QvDecodeAsHexStringToByteArray('')).toEqual([]);
});

it.each<[unknown, unknown]>([
  [codec.QvDecodeAsByteArrayByPosLen(block, 2), [3, 4, 171]],
  [codec.QvDecodeAsByteArrayByPosLen(block, 3, 10), [4, 171]],
  [codec.QvDecodeAsByteArrayString(block), '[0x01,0x02,0x03,0x04,0xab]'],
  [codec.QvDecodeAsByteArrayContineString(block), '01020304ab'],
  [codec.decodeAsHexArray(block.slice(0, 2), true), 'len 2 [01,02]'],
  [codec.decodeArrayAsHexString([1, 171]), '01, ab'],
  [codec.decodeArrayBufAsHexs(new Uint8Array(block), 3, 2), '04ab'],
  [codec.QvDecodeAsString(block), '\x01\x02\x03\x04\xab'],
  [codec.QvDecodeAsHexByteArray([0x1f]), [0x31, 0x66]],
  [codec.QvDecodeAsHexByteArray('é'), [0x63, 0x33, 0x61, 0x39]],
  [codec.QvToHexStrArray('\n€'), ['0a', '20ac']],
  [codec.QvDecodeAsHexStringToArrayBuffer('0x10,257'), Uint8Array.of(16, 1).buffer],
  [codec.QvDecodeAsHexsToArrayBuffer('0a1b'), Uint8Array.of(10, 27, 0, 0)],
])('converts bytes: %#', (converted, expected) => {
  expect(converted).toEqual(expected);
});

describe('the host’s GBK converter', () => {
  afterEach(() => {
    gbk.converter = undefined;
  });

  it('is used where there is one', () => {
    expect(gbkToUtf8('\xc4\xe3')).toBe('\xc4\xe3');
    gbk.converter = { decode: () => '你', encode: () => '\xc4\xe3' };
    expect(gbkToUtf8('\xc4\xe3')).toBe('你');
  });
});
