import { constants, createHash, createHmac, generateKeyPairSync, privateDecrypt } from 'node:crypto';
import { deflateSync, inflateSync } from 'node:zlib';
import { describe, expect, test, vi } from 'vitest';
import { mirvo } from '@/mirvo/head';
import { rsaUtil } from '@/mirvo/util/QvCrypo';
import { b64_hmac_sha1, md5, sha } from '@/records/digests';
import { zipCompress, zipDecompress } from '@/records/QvCompress';

describe('compression', () => {
  test('inflates a known stream', () => {
    expect(zipDecompress('eAEBAwD8/2FiYwJNASc=', true)).toBe('abc');
  });

  test('exchanges streams with other zlib programs', () => {
    const text = 'Würfel 骰子 🎲 '.repeat(100);
    expect(inflateSync(zipCompress(text)).toString()).toBe(text);
    expect(Buffer.from(zipDecompress(deflateSync(text))).toString()).toBe(text);
    expect(zipDecompress(zipCompress(text, true), true)).toBe(text);
  });

  test.each([
    ['no stream', 'bm8gc3RyZWFt'],
    ['a wrong checksum', 'eAEBAwD8/2FiYwJNASg='],
    ['a changed letter', 'eAEBAwD8/2FiZAJNASc='],
    ['nothing', ''],
  ])('refuses %s', (_, input) => {
    expect(() => zipDecompress(input)).toThrow();
  });
});

test('digests agree with those of other programs', () => {
  expect(md5('héllo')).toBe(createHash('md5').update('héllo').digest('hex'));
  expect(sha('héllo')).toBe(createHash('sha1').update('héllo').digest('hex'));
  expect(b64_hmac_sha1('key', 'héllo')).toBe(createHmac('sha1', 'key').update('héllo').digest('base64'));
});

describe('public-key encryption', () => {
  const { publicKey, privateKey } = generateKeyPairSync('rsa', { modulusLength: 1024 });

  test.each(['spki', 'pkcs1'] as const)('with a %s key can be read by its owner only', (type) => {
    const rsa = new rsaUtil();
    rsa.setPublicKey(publicKey.export({ type, format: 'pem' }).toString());
    const cipherText = Buffer.from(rsa.encrypt('Mia|5') ?? '', 'base64');
    expect(cipherText).toHaveLength(128);
    const block = privateDecrypt({ key: privateKey, padding: constants.RSA_NO_PADDING }, cipherText);
    expect([...block.subarray(0, 2)]).toEqual([0, 2]);
    expect(block.indexOf(0, 2)).toBe(128 - 6);
    expect(block.subarray(-5).toString()).toBe('Mia|5');
    expect(rsa.encrypt('x'.repeat(118))).toBeUndefined();
  });

  test('gives nothing without a key', () => {
    const error = vi.spyOn(mirvo.logger, 'error');
    const rsa = new rsaUtil();
    for (const pem of ['', 'no key', '-----BEGIN PUBLIC KEY-----\nMIGfMA0G\n-----END PUBLIC KEY-----']) {
      rsa.setPublicKey(pem);
      expect(rsa.encrypt('x')).toBeUndefined();
    }
    expect(error).toHaveBeenCalledTimes(3);
  });
});
