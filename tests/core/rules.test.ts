import { afterEach, expect, test, vi } from 'vitest';
import '@/core/session/SessionModel';
import { isOpenTime, timestampToTime } from '@/core/util/durations';
import { host } from '@/core/util/host';
import { openUrl } from '@/core/util/pages';
import { getNumUint } from '@/core/util/textOf';
import { isShowVersion } from '@/core/util/Version';
import { setClock } from '@/engine';

afterEach(() => {
  setClock();
  vi.restoreAllMocks();
});

test.each([
  ['', true],
  ['1.1.0-9.9.9', true],
  ['1.1.0-9.9.9;1.5.8', true],
  ['1.1.0-9.9.9;1.5.8;2.2.8', false],
  ['2.2.9-9.9.9', false],
  ['2.2.8', false],
])('version rule "%s" for 2.2.8: %s', (rule, shown) => {
  expect(isShowVersion(rule)).toBe(shown);
});

test.each([
  [0, false],
  ['1', true],
  ['100-200', false],
  ['900-1000', true],
  ['1000', true],
  [1001, false],
  ['soon-2000', false],
  ['900-later', false],
])('the time window %s at second 1000: %s', (window, open) => {
  setClock({ now: () => 1000_400, elapsed: () => 0 });
  expect(isOpenTime(window)).toBe(open);
});

test('texts choose their form by the number', () => {
  expect(getNumUint(1, '{num} [carta|cartas] más')).toBe('{num} carta más');
  expect(getNumUint(3, '{num} [carta|cartas] más')).toBe('{num} cartas más');
  expect(getNumUint(3, 'no form')).toBe('no form');
  expect(timestampToTime(new Date('2024-01-01T00:00:05').getTime() / 1000)).toBe('2024-01-1 0:0:5');
});

test('only web pages are opened', () => {
  const openPage = vi.spyOn(host, 'openPage').mockReturnValue();
  // Some phones that can play the game lack it.
  vi.spyOn(URL, 'canParse').mockImplementation(() => {
    throw new TypeError('URL.canParse is not a function');
  });
  for (const address of ['https://a.example/', 'terms.html', 'java\nscript:alert(1)', 'file:///etc/passwd'])
    openUrl(address);
  expect(openPage.mock.calls).toEqual([['https://a.example/'], ['terms.html']]);
});
