import { beforeEach, describe, expect, it, vi } from 'vitest';
import { memoryStore } from '@/base/storage';
import { mirvo } from '@/mirvo/head';
import { https } from '@/mirvo/net/QvHttpsMap';
import { platform } from '@/mirvo/platform';
import { getLocalStorage } from '@/mirvo/storage/localStorage';
import { QvBaseStorage, ReferType, StorageType } from '@/mirvo/storage/QvBaseStorage';
import { QvConfigFile } from '@/mirvo/storage/QvConfigFile';
import { type GatewaySection, QvJsIniConfigFile } from '@/mirvo/storage/QvJsIniConfigFile';
import { CONFIG_PARSE_TYPE, safeParseByConfigType } from '@/mirvo/storage/QvParser';
import { ACCOUNT_TYPE } from '@/protocol/heads';

const logged = { debug: vi.fn(), info: vi.fn(), warn: vi.fn(), error: vi.fn() };

beforeEach(() => {
  vi.clearAllMocks();
  mirvo.logger = logged;
  platform.storage = memoryStore();
});

it('keeps a fault of the local store away from its callers', () => {
  platform.storage.setItem = () => {
    throw new Error('full');
  };
  getLocalStorage().setItem('coins', '5');
  expect(logged.error).toHaveBeenCalledExactlyOnceWith('SafeLocalStorage setItem failed, key : coins');
  expect(getLocalStorage().getItem('coins')).toBeUndefined();
});

describe('a stored value', () => {
  it.each([
    ['an object', StorageType.compressedLocalStorage, ReferType.JSONObject, { seats: [1, 2], name: 'é' }],
    ['a text', StorageType.plainLocalStorage, ReferType.PlainString, 'a\nb'],
  ])('comes back equal: %s', (_kind, storage, refer, value) => {
    new QvBaseStorage('v', storage, refer).save(value);
    const other = new QvBaseStorage('v', storage, refer);
    expect(other.load()).toBe(true);
    expect(other.getObject()).toEqual(value);
  });

  it('lies under its key name, when it has one', () => {
    const value = new QvBaseStorage<object>('v');
    value.setKeyName('k');
    value.save({ seat: 2 });
    expect(platform.storage.keys()).toEqual(['k']);
    expect(value.load()).toBe(true);
    value.clearStorage();
    expect(platform.storage.keys()).toEqual([]);
  });

  it.each(['eJyrVkrLz1eyUkpKLFKqBQ==', 'no base64!', ''])(
    'leaves memory alone when it is damaged: %s',
    (stored) => {
      platform.storage.setItem('v', stored);
      const value = new QvBaseStorage<object>('v', StorageType.compressedLocalStorage);
      value.setObject({ old: 1 });
      expect(value.load()).toBe(false);
      expect(value.getObject()).toEqual({ old: 1 });
    },
  );
});

describe('configuration texts', () => {
  const { line, section, json } = CONFIG_PARSE_TYPE;

  it.each([
    [
      line,
      'x  y\tz\r\n\r\n# note\n ; note\n a',
      {
        data: [
          ['x', 'y', 'z'],
          ['', 'a'],
        ],
      },
    ],
    [section, 'a=1\n[s]\nb = 2 \n__proto__=x\n\nc=3', { a: '1', s: { b: '2', ['__proto__']: 'x' }, c: '3' }],
    [json, '{"a":[1]}', { a: [1] }],
  ])('are read by their type %i', (type, text, content) => {
    expect(safeParseByConfigType(type, text)).toEqual(content);
  });

  it('give nothing but a log line when they are damaged', () => {
    expect(safeParseByConfigType(json, '{')).toBeUndefined();
    expect(logged.error).toHaveBeenCalledOnce();
  });
});

it('takes new content of a configuration file up at the next reload, and in the next run', () => {
  const make = () =>
    new QvConfigFile<{ MirvoOriginMD5?: string; a: number }>('cfg', 7, { MirvoOriginMD5: 'd0', a: 1 });
  const file = make();
  file.init();
  expect(file.updateFile('{', 'd1')).toBe(false);
  expect(file.updateFile('{"a":2}', 'd1')).toBe(true);
  expect([file.getObject()?.a, file.getMd5()]).toEqual([1, 'd0']);
  file.reload();
  expect([file.getObject()?.a, file.getMd5()]).toEqual([2, 'd1']);
  const next = make();
  next.init();
  expect([next.getObject()?.a, next.getMd5()]).toEqual([2, 'd1']);
});

it.each([
  ['http://img.test/a.png?u=http://x', 'https://img.test/a.png?u=http://x'],
  ['ws://old.test/hall', 'wss://new.test/hall'],
  ['http://whole.test/a', 'https://other.test/$&'],
  ['http://whole.test/b', 'http://whole.test/b'],
])('leads known addresses to their encrypted form: %s', (url, mapped) => {
  const file = new QvJsIniConfigFile('mirvojs.ini.452', {
    HttpsMap: {
      URLMap: { 'http://whole.test/a': 'http://other.test/$&' },
      DomainMap: { 'img.test': true, 'old.test': 'new.test' },
    },
  });
  file.init();
  file.reload();
  expect(https.map.mapURL(url)).toBe(mapped);
});

describe('the gateways', () => {
  const gateways = (IsUseURLSchemePort: boolean): GatewaySection => ({
    HallList: [['gate.test', '80;443']],
    MainSvrList: [['gate.test', '80;443']],
    HallBrekDomain: 'hall',
    MainSvrBrekDomain: 'gamesvr',
    IsUseURLSchemePort,
  });
  const auth = { app_id: '452', safeLogin: 'https://login.test/safe', pubkeyUrl: 'https://login.test/key' };
  const player = (accounttype: number) => ({
    uin: 0,
    openid: '',
    gameid: 452,
    accounttype,
    clienttype: 64,
    authMode: 'WebAuth',
    loginTime: 0,
    toBrimoIdentString: () => '',
  });
  const ovra = player(ACCOUNT_TYPE.ovra);
  const makeFile = () => {
    const file = new QvJsIniConfigFile('mirvojs.ini.452', {
      OVRAFerrin: gateways(true),
      GUESTFerrin: gateways(false),
      Auth: { WebAuth: { ovra: { ...auth } } },
    });
    file.init();
    file.reload();
    return file;
  };

  it('have one address for each host or port, and any of them for later tries', () => {
    const file = makeFile();
    expect(file.getHallAddress(ovra)).toBe('ws://gate.test/hall');
    expect(file.getHallAddress(ovra, 4)).toBe('ws://gate.test/hall');
    const guest = player(ACCOUNT_TYPE.tourist);
    expect(file.getMainSvrAddress(guest, 1)).toBe('ws://gate.test:443/gamesvr');
    expect(file.getMainSvrAddress(guest, 2)).toMatch(/^ws:\/\/gate\.test:(80|443)\/gamesvr$/);
  });

  it('are empty for an account type without any, until an address is published', () => {
    const file = makeFile();
    const zuli = player(ACCOUNT_TYPE.zuli);
    expect(file.getHallAddress(zuli)).toBe('');
    expect(logged.warn).toHaveBeenCalledOnce();
    file.updateAddress(zuli.accounttype, auth.safeLogin, auth.pubkeyUrl, 'h:1234', 'm');
    expect([file.getHallAddress(zuli), file.getMainSvrAddress(zuli)]).toEqual([
      'ws://h:1234/hall',
      'ws://m/gamesvr',
    ]);
  });

  it('take published addresses until the next reload, but no unsafe ones', () => {
    const file = makeFile();
    file.updateAddress(8, 'https://new.test/safe', 'http://evil.test/key', 'h:1234', 'evil.test/path?');
    expect(file.getAuthConfigOf(8, ovra)).toEqual({ ...auth, safeLogin: 'https://new.test/safe' });
    expect(file.getHallAddress(ovra)).toBe('ws://h:1234/hall');
    expect(file.getMainSvrAddress(ovra)).toBe('ws://gate.test/gamesvr');
    file.reload();
    expect(file.getHallAddress(ovra)).toBe('ws://gate.test/hall');
  });

  it('are encrypted on an https page', () => {
    const { location } = platform;
    platform.location = () => ({ protocol: 'https:' }) as Location;
    expect(makeFile().getHallAddress(ovra)).toBe('wss://gate.test/hall');
    platform.location = location;
  });
});
