import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { platform } from '@/mirvo/platform';
import { GRELM_REPORT, type GrelmOptions } from '@/mirvo/report/GRELM_REPORT';
import { ATTR_ID, QvPlatAPI } from '@/mirvo/report/QvPlatAPI';
import { QvSpeedReport } from '@/mirvo/report/QvSpeedReport';
import { settings } from '@/mirvo/settings';

const sent: string[] = [];
const queries = () => sent.map((url) => Object.fromEntries(new URL(url).searchParams));
const { isPage, location } = platform;

beforeEach(() => {
  vi.useFakeTimers({ now: 1_710_493_503_000 });
  sent.length = 0;
  platform.ping = (url) => void sent.push(url);
});
afterEach(() => {
  vi.useRealTimers();
  platform.isPage = isPage;
  platform.location = location;
});

describe('the speed report', () => {
  const measure = (reports: QvSpeedReport, id: number, ms: number, immediate?: boolean) => {
    reports.speedCheckStart(id);
    vi.advanceTimersByTime(ms);
    reports.speedCheckEnd(id, immediate);
    vi.advanceTimersByTime(0);
  };

  it('averages repeated measures and sends them together, once', () => {
    const reports = new QvSpeedReport(1, 2, 3);
    for (const ms of [100, 300, 600]) measure(reports, 24, ms);
    measure(reports, 22, 50);
    reports.speedCheckEnd(23);
    reports.speedBatchReport();
    reports.speedBatchReport();
    measure(reports, 23, 70, true);
    expect(sent).toEqual([
      `${settings.speedUrl}?flag1=1&flag2=2&flag3=3&24=400&22=50`,
      `${settings.speedUrl}?flag1=1&flag2=2&flag3=3&23=70`,
    ]);
  });

  it.each([
    [true, [1, 4, 8, 12]],
    [false, [4, 8, 12]],
  ])('sends at every fourth call with a limit of 3 (the first: %s)', (first, expected) => {
    const reports = new QvSpeedReport(1, 2, 3);
    const sentAt: number[] = [];
    for (let call = 1; call <= 12; call++) {
      measure(reports, 22, 5);
      reports.batchReportWithLimit('enter', first, 3);
      vi.advanceTimersByTime(0);
      if (sent.splice(0).length > 0) sentAt.push(call);
    }
    expect(sentAt).toEqual(expected);
  });
});

it('counts events', () => {
  const player = { toBrimoIdentString: () => 'G452.1.8.64' } as ConstructorParameters<typeof QvPlatAPI>[0];
  new QvPlatAPI(player).attrUpLoad(ATTR_ID.VANTRY_PAY);
  expect(sent).toEqual([`${settings.attributeUrl}?type=1000000&t=1710493503&monitor=%5B%222504373%22%5D`]);
});

describe('the script-error report', () => {
  const start = (options: Partial<GrelmOptions> = {}) =>
    new GRELM_REPORT().init({ id: 22, getuin: () => 7, url: 'https://r.test/grelm', ...options });

  it('sends the errors of a second in one request, each message five times at most', () => {
    const reporter = start();
    for (let i = 0; i < 7; i++) reporter.push('again');
    vi.advanceTimersByTime(999);
    reporter.push({ msg: 'other', rowNum: 0, target: '' });
    vi.advanceTimersByTime(1);
    const [query] = queries();
    expect(query).toMatchObject({ id: '22', uin: '7', 'msg[0]': 'again', 'msg[4]': 'again', count: '6' });
    expect(query).toMatchObject({ 'msg[5]': 'other', 'rowNum[5]': '0', 'level[5]': '4' });
    expect(query).not.toHaveProperty('target[5]');
    for (let i = 0; i < 7; i++) reporter.push('again');
    vi.advanceTimersByTime(5000);
    expect(sent).toHaveLength(1);
  });

  it('keeps early errors for the time after init, and sends everything at once when asked', () => {
    const reporter = new GRELM_REPORT();
    reporter.push('early').report('too early');
    expect(sent).toEqual([]);
    reporter.init({ id: 22, ignore: [/boring/] });
    reporter.push('boring').report('safelogin failed, ret=5');
    expect(queries()[0]).toMatchObject({
      'msg[0]': 'early',
      'msg[2]': 'safelogin failed, ret=5',
      count: '3',
    });
  });

  it('hands some of the reported errors on, with a pause between them', () => {
    const doUpload = vi.fn();
    const reporter = start({ doUpload, uploadRate: 1, uploadMinInterval: 10000 });
    reporter.report('first').report('too soon');
    vi.advanceTimersByTime(10000);
    reporter.report('later');
    expect(doUpload.mock.calls).toEqual([['first'], ['later']]);
  });

  it('catches the errors of the page without their tokens, before the handler that was there', () => {
    platform.isPage = () => true;
    platform.location = () =>
      new URL('https://game.test/play?openkey=SECRET#GRELM_ERROR=%E0%A4%A') as unknown as Location;
    const before = vi.fn();
    globalThis.onerror = before;
    const told: string[] = [];
    const reporter = start({ msgprefix: () => 'G452:', onScriptError: (text) => told.push(text) });
    const log = vi.spyOn(platform.console, 'log').mockReturnValue();
    reporter.install();
    expect(log).toHaveBeenCalledWith('GRELM_ERROR', '%E0%A4%A');

    const error = Object.assign(new TypeError('no seat'), { self: {} });
    error.self = error;
    error.stack = [
      'TypeError: no seat',
      '    at sit (https://game.test/js/match.js?v=3:10:20)',
      '    at https://game.test/js/main.js:1:2',
    ].join('\n');
    const args = ['Uncaught', 'https://game.test/play?openkey=SECRET', 10, 20, error] as const;
    globalThis.onerror?.(...args);
    globalThis.onerror?.(`openkey=SECRET ${'x'.repeat(600)}`);
    globalThis.onerror = null;
    vi.advanceTimersByTime(1000);

    expect(before).toHaveBeenCalledWith(...args);
    expect(told).toHaveLength(2);
    const [query = {}] = queries();
    expect(query['msg[0]']).toBe(
      'G452:TypeError: no seat    @ sit (..match.js:10:20)    @ https://game.test/js/main.js:1:2',
    );
    expect(query).toMatchObject({
      'target[0]': 'https://game.test/play',
      'rowNum[0]': '10',
      'colNum[0]': '20',
    });
    expect(decodeURIComponent(query['from[0]'] ?? '')).toBe('https://game.test/play');
    expect(query['msg[1]']).toMatch(/^G452:openkey=\*\*\* x+$/);
    expect(query['msg[1]']?.length).toBeLessThanOrEqual(512);
    expect(sent.join() + told.join()).not.toContain('SECRET');
  });
});
