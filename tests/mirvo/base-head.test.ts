import { afterEach, describe, expect, test, vi } from 'vitest';
import { bootMirvo } from '@/mirvo/boot';
import {
  arrayify,
  clearKeysForObject,
  flags,
  getNextUniqID,
  inherits,
  isEnableProfile,
  iterateObject,
  objectWalk,
  QvConverUrlParamToObject,
  QvCurrentContextIsEngineNative,
  QvCurrentContextIsWeb,
  resetUniqIDs,
  startEnvironment,
  tss,
  urlParamObject,
} from '@/mirvo/head';
import { platform } from '@/mirvo/platform';

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  Object.assign(flags, { _QV_DEBUG_: true, _QV_COMPILE_IN_WEB_: false });
  bootMirvo();
});

test.each([
  ['a=1&b=&x=0&=x&a=2', { a: '2', b: 1, x: '0' }],
  ['?x=1?y=2', { x: '1?y' }],
  ['k=a=b&p=%41+', { k: 'a', p: '%41+' }],
  ['', {}],
])('reads the query %s', (query, params) => {
  expect({ ...QvConverUrlParamToObject(query) }).toEqual(params);
});

test('a parameter cannot reach the prototype of the map', () => {
  const params = QvConverUrlParamToObject('__proto__=1');
  expect(Object.keys(params)).toEqual(['__proto__']);
  expect('toString' in params).toBe(false);
});

describe('the boot', () => {
  test('takes the parameters of the page, or those that the page has set', () => {
    vi.spyOn(platform, 'location').mockReturnValue({ search: '?x=1?enableProfile' } as Location);
    bootMirvo();
    expect({ ...urlParamObject }).toEqual({ x: '1', enableProfile: 1 });
    expect(isEnableProfile()).toBe(true);

    vi.stubGlobal('mirvo-boot-urlParamObject', { y: '2' });
    bootMirvo();
    expect(urlParamObject).toEqual({ y: '2' });
    expect(isEnableProfile()).toBe(false);
  });

  test('shows the namespace and the flags, as they are now, to other scripts', () => {
    const shared = globalThis as Record<string, unknown>;
    expect(shared['mirvo-bundle']).toBe(true);
    expect(shared.mirvo).toHaveProperty('QvConst.msgid.ID_C2S_UNLOCK', 2053);
    expect(shared.mirvo).toHaveProperty('fireEvent');
    expect([shared.tss, shared.inherits]).toEqual([tss, inherits]);
    flags._QV_COMPILE_IN_WEB_ = true;
    expect(shared._QV_COMPILE_IN_WEB_).toBe(true);
    expect('_QV_ENABLE_SPECIAL_PATCH_' in shared).toBe(false);
  });
});

test('the first answer about the environment holds until the next boot', () => {
  const isPage = vi.spyOn(platform, 'isPage').mockReturnValue(true);
  startEnvironment();
  expect(QvCurrentContextIsWeb()).toBe(true);
  isPage.mockReturnValue(false);
  expect(QvCurrentContextIsWeb()).toBe(true);

  isPage.mockReturnValue(true);
  vi.spyOn(platform, 'hasNativeBridge').mockReturnValue(true);
  startEnvironment();
  expect([QvCurrentContextIsWeb(), QvCurrentContextIsEngineNative()]).toEqual([false, true]);

  flags._QV_COMPILE_IN_WEB_ = true;
  startEnvironment();
  expect([QvCurrentContextIsWeb(), QvCurrentContextIsEngineNative()]).toEqual([true, false]);
});

test('names exist in debug builds only', () => {
  expect(tss('m_iUin')).toBe('m_iUin');
  flags._QV_DEBUG_ = false;
  expect(tss('m_iUin')).toBe(0);
});

test('ids count from 0', () => {
  resetUniqIDs();
  expect([getNextUniqID(), getNextUniqID(), getNextUniqID()]).toEqual([0, 1, 2]);
});

test('walks maps in the asked order', () => {
  const seen: unknown[] = [];
  iterateObject({ '10': 'a', '9': 'b', x: 'c' }, (key, value, index) => seen.push([key, value, index]), true);
  expect(seen).toEqual([
    ['10', 'a', 0],
    ['9', 'b', 1],
    ['x', 'c', 2],
  ]);

  const numeric: unknown[] = [];
  iterateObject({ '010': 'a', '9': 'b', '11': 'c' }, (key) => numeric.push(key) === 2, true, true);
  expect(numeric).toEqual([9, 10]);

  const paths: string[] = [];
  objectWalk({ b: [1, { c: null }], a: 'x' }, (path, value) => paths.push(`${path}=${value}`), true);
  expect(paths).toEqual(['a=x', 'b.0=1', 'b.1.c=null']);
});

test('small operations on maps and lists', () => {
  const map = { a: 1, b: 2 };
  expect(clearKeysForObject(map, ['a', 'none'])).toBe(2);
  expect(map).toEqual({ b: 2 });
  expect([arrayify('x'), arrayify(['x']), arrayify(''), arrayify(undefined)]).toEqual([
    ['x'],
    ['x'],
    '',
    undefined,
  ]);
});
