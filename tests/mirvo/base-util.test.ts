import { afterEach, describe, expect, test, vi } from 'vitest';
import { versionToInt, verValue2Str } from '@/base/versions';
import { mirvo } from '@/mirvo/head';
import { platform } from '@/mirvo/platform';
import { settings } from '@/mirvo/settings';
import { clone } from '@/mirvo/util/clone';
import { QvFormatDate } from '@/mirvo/util/dates';
import { objectInspector, QvGetCallerFunctionInfo, sizeof } from '@/mirvo/util/inspect';
import { QvSafeParseJson, QvSafeParseJsonp } from '@/mirvo/util/json';
import { loadJSFile, reloadGame } from '@/mirvo/util/page';
import { QvNativeCookie, QvWebCookie } from '@/mirvo/util/QvCookie';
import { QvMath } from '@/mirvo/util/QvMath';
import * as urls from '@/mirvo/util/urls';
import { parseXMLToObject } from '@/mirvo/util/xml';

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  settings.hostScripts.clear();
});

describe('copies', () => {
  class Seat {
    name = '';
    tokens = [0];
  }

  test('are deep and keep the type of a record', () => {
    const seat = Object.assign(new Seat(), { name: 'Mia', tokens: [1, 2] });
    const copy = clone({ seat, bytes: new Uint8Array([1, 2]), none: null });
    expect(copy).toEqual({ seat, bytes: new Uint8Array([1, 2]), none: null });
    expect(copy.seat).toBeInstanceOf(Seat);
    copy.seat.tokens.push(3);
    expect(seat.tokens).toEqual([1, 2]);
  });

  test('leave out what stands behind kept fields', () => {
    const source = { a: { b: 1 }, list: [1], text: 'x', deep: { a: null } };
    expect(clone(source, ['a', 'list', 'text'])).toEqual({ a: {}, list: [], text: 'x', deep: { a: {} } });
  });

  test('treat "__proto__" from outside as a field', () => {
    const copy = clone(JSON.parse('{"__proto__":{"admin":1}}'));
    expect(copy.admin).toBeUndefined();
    expect(Object.keys(copy)).toEqual(['__proto__']);
  });
});

test('dumps records without their secrets', () => {
  expect(objectInspector({ n: 1, in: { t: 'x', none: null }, accesstoken: 'abc' })).toBe(
    [
      '"n" (number) => 1',
      '"in" (object) => object:   "t" (string) => x  ',
      '  "none" (object) => object: ',
      '"accesstoken" (string) => ***',
    ].join('\n'),
  );
  expect(objectInspector(5)).toBe('Invalid object');
  const endless: Record<string, unknown> = {};
  endless.self = endless;
  expect(objectInspector(endless)).toContain('[RECURSION TOO DEEP. ABORTING.]');
});

test('estimates sizes, and finds its caller', () => {
  const shared = { b: true };
  expect(sizeof({ n: 1, m: 1, list: [shared, shared] })).toBe(2 + 8 + 2 + 8 + 2 + 4);
  const roll = () => QvGetCallerFunctionInfo(1);
  expect(roll()).toMatch(/^base-util\.test\.ts.*,roll\(\)$/);
});

test.each([
  ['yyyyMMddhhmmss', '20240305090503'],
  ['yy-M-d', '24-3-5'],
  ['h:mm q S', '9:05 1 7'],
])('formats a date by %s', (pattern, text) => {
  expect(QvFormatDate(new Date(2024, 2, 5, 9, 5, 3, 7), pattern)).toBe(text);
});

test('packs and shows versions', () => {
  expect(['1.2.3.4', '1.2.3', '128.0.0.1'].map(versionToInt)).toEqual([
    0x01020304,
    0x01020300,
    0x80000001 | 0,
  ]);
  expect(verValue2Str(0x01080003)).toBe('1.8.3');
});

test('reads JSON with line feeds, and wrapped JSON', () => {
  const error = vi.spyOn(mirvo.logger, 'error');
  expect(QvSafeParseJson('{"a":\n"b\nc"}')).toEqual({ a: 'bc' });
  expect(QvSafeParseJsonp('callback({"a":{"b":1}});')).toEqual({ a: { b: 1 } });
  expect(error).not.toHaveBeenCalled();

  expect(QvSafeParseJson('{"access_token":"abc",')).toBeUndefined();
  expect(QvSafeParseJsonp('no object, accesstoken=abc')).toBeUndefined();
  expect(QvSafeParseJsonp('')).toBeUndefined();
  expect(error.mock.calls.flat()).toEqual([
    'fail to parse json str: {"access_token":***,',
    'fail to find json rsp: no object, accesstoken=***',
    'json rsp is undefined!',
  ]);
});

describe('addresses', () => {
  test.each([
    ['https://h/p', 'https://h/p?t=5'],
    ['https://h/p?t=1&x=2', 'https://h/p?t=5&x=2'],
    ['https://h/p?x=2&at=3', 'https://h/p?x=2&at=3&t=5'],
    ['https://h/p?t=&x=2', 'https://h/p?t=5&x=2'],
    ['https://h/p#top?t=1', 'https://h/p?t=5#top?t=1'],
  ])('set a parameter of %s', (address, changed) => {
    expect(urls.SetURLParam(address, 't', 5)).toBe(changed);
  });

  test('take parameters, give hosts, change their ends', () => {
    expect(urls.AppendURLParam('a', 'x=1')).toBe('a?x=1');
    expect(urls.AppendURLParam('a?y', 'x=1')).toBe('a?y&x=1');
    expect(urls.QvExtractDomainFromURL('wss://host:443/hall/x')).toBe('host:443');
    expect(urls.QvExtractDomainFromURL('host/path')).toBe('host');
    expect(urls.ReplacePrefix('ws://h', 'ws://', 'wss://')).toBe('wss://h');
    expect(urls.ReplacePrefix('wss://h', 'ws://', 'wss://')).toBe('wss://h');
    expect(urls.DropSuffix('a/b/', '/')).toBe('a/b');
    expect(urls.DropSuffix('a', '')).toBe('a');
    vi.spyOn(platform, 'location').mockReturnValue({ search: '?a=1&key=x=%41' } as Location);
    expect([urls.GetURLParam('key'), urls.GetURLParam('b')]).toEqual(['x=%41', undefined]);
  });

  test('load the page again with a new time', () => {
    const location = { href: 'https://h/?timestamp=1#x' } as Location;
    vi.spyOn(platform, 'location').mockReturnValue(location);
    vi.spyOn(platform, 'now').mockReturnValue(77);
    reloadGame();
    expect(location.href).toBe('https://h/?timestamp=77#x');
  });
});

test('runs only scripts from the list of the settings', () => {
  const script = { remove: vi.fn() } as unknown as HTMLScriptElement;
  const append = vi.fn();
  vi.stubGlobal('document', { createElement: () => script, body: { append } });
  const done = vi.fn();
  settings.hostScripts
    .set('https://pay.example/sdk.js', 'sha384-x')
    .set('http://pay.example/sdk.js', undefined);
  for (const address of ['https://evil.example/x.js', 'http://pay.example/sdk.js']) loadJSFile(address, done);
  expect(done.mock.calls).toEqual([[-1], [-1]]);
  expect(append).not.toHaveBeenCalled();

  loadJSFile('https://pay.example/sdk.js', done);
  expect(append).toHaveBeenCalledWith(script);
  expect(script.integrity).toBe('sha384-x');
  script.onload?.({} as Event);
  expect(done).toHaveBeenLastCalledWith(0);
  expect(script.remove).toHaveBeenCalledOnce();
});

describe('chance', () => {
  const source = (byte: number) =>
    vi.spyOn(platform, 'randomBytes').mockImplementation((count) => new Uint8Array(count).fill(byte));

  test('keeps to its borders', () => {
    source(0);
    expect([QvMath.getRandom(), QvMath.getRandomInt(3, 9), QvMath.getRandomIntInclusive(3, 9)]).toEqual([
      0, 3, 3,
    ]);
    source(255);
    expect(QvMath.getRandom()).toBeLessThan(1);
    expect([QvMath.getRandomInt(3, 9), QvMath.getRandomIntInclusive(3, 9)]).toEqual([8, 9]);
    expect([QvMath.getRandomString(2), QvMath.getRandomHexString(2)]).toEqual(['99', 'ff']);
  });

  test('reaches every value and every order', () => {
    expect(new Set(QvMath.getRandomArray(500, -1, 3))).toEqual(new Set([-1, 0, 1, 2, 3]));
    const orders = Array.from({ length: 500 }, () => QvMath.randomShuffleArray([1, 2, 3]).join(''));
    expect(new Set(orders).size).toBe(6);
    expect(QvMath.getBitFlagSum(0, 3, 5)).toBe(41);
  });
});

describe('cookies', () => {
  const page = (cookie: string, protocol = 'http:') => {
    vi.stubGlobal('document', { cookie });
    vi.spyOn(platform, 'location').mockReturnValue({ protocol } as Location);
  };

  test('of a page are found by name', () => {
    page('a=1; skey=x%20y; b%20c=2; raw=50%; twice=1; twice=2');
    const cookies = new QvWebCookie();
    expect(['a', 'skey', 'b c', 'raw', 'twice', 'key', ''].map((name) => cookies.getItem(name))).toEqual([
      '1',
      'x y',
      '2',
      '50%',
      '2',
      null,
      null,
    ]);
    expect(cookies.keys()).toEqual(['a', 'skey', 'b c', 'raw', 'twice', 'twice']);
    expect([cookies.hasItem('b c'), cookies.hasItem('c')]).toEqual([true, false]);
  });

  test('of a page are written with their lifetime and place', () => {
    page('');
    const cookies = new QvWebCookie();
    cookies.setItem('a b', 'x;y', 60, '/', 'tarvo.example');
    expect(document.cookie).toBe('a%20b=x%3By; max-age=60; domain=tarvo.example; path=/');
    cookies.setItem('a', 'x', Number.POSITIVE_INFINITY);
    expect(document.cookie).toBe('a=x; expires=Fri, 31 Dec 2199 23:59:59 GMT');
    expect([cookies.setItem('Path', 'x'), cookies.setItem('', 'x'), cookies.removeItem('none')]).toEqual([
      false,
      false,
      false,
    ]);
    cookies.removeItem('a', '/');
    expect(document.cookie).toBe('a=; expires=Thu, 01 Jan 1970 00:00:00 GMT; path=/');
  });

  test('of an https page are secure', () => {
    page('', 'https:');
    new QvWebCookie().setItem('skey', 'x+y', undefined, '/', undefined, true);
    expect(document.cookie).toBe('skey=x+y; path=/; secure');
  });

  test('of other hosts live in memory', () => {
    const cookies = new QvNativeCookie();
    cookies.setItem('a', '1');
    cookies.setItem('b', '');
    expect([cookies.getItem('b'), cookies.hasItem('b'), cookies.getItem('c')]).toEqual(['', false, null]);
    expect(cookies.getRawCookieString()).toBe('a=1; b=');
  });
});

test('reads XML into a tree', () => {
  const xml = '<?xml version="1.0"?><cfg id="7"><host>a &amp; b</host><port>1</port><port>2</port></cfg>';
  expect(parseXMLToObject(xml)).toEqual({ cfg: { _id: '7', host: 'a & b', port: ['1', '2'] } });
  expect(parseXMLToObject('<a></b>')).toBeUndefined();
});
