import { afterEach, expect, test } from 'vitest';
import { BitConverter } from '@/core/util/BitConverter';
import { host } from '@/core/util/host';
import { Version } from '@/core/util/Version';

const { packageVersion } = host;
afterEach(() => {
  host.packageVersion = packageVersion;
});

test('versions compare part by part, their codes as the tables count', () => {
  expect(new Version('2.2.8').CompareTo(new Version('2.10.0'))).toBeLessThan(0);
  expect(new Version('1.10.0').VersionCode).toBe(new Version('2.0.0').VersionCode);
  expect(new Version('').VersionName).toBe('1.0.0');
});

test.each([
  ['1.5.8', '9.9.9', true],
  ['2.2.8', '2.2.8', true],
  ['2.2.9', '9.9.9', false],
  ['1.5', '9.9.9', false],
  ['1.0.0', 'latest', false],
])('the running 2.2.8 between %s and %s: %s', (min, max, expected) => {
  expect(Version.isVersion(min, max)).toBe(expected);
});

test('the installed package tells its own version', () => {
  expect(Version.getGameVerValue()).toBe(33687552);
  host.packageVersion = () => '1.7.2';
  expect(Version.Current.VersionName).toBe('1.7.2');
});

test('numbers become four bytes and back', () => {
  expect(BitConverter.GetBytes32(1000)).toEqual([232, 3, 0, 0]);
  expect(BitConverter.ToInt32([9, 254, 255, 255, 255], 1)).toBe(-2);
});
