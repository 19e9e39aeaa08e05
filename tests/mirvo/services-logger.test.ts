import { beforeEach, describe, expect, it, vi } from 'vitest';
import { LOGGING_LEVEL, QvLogger } from '@/mirvo/log/QvLogger';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { platform } from '@/mirvo/platform';

const lines = () => `${QvLogger.memoryBuff}`.split('\n').slice(1);
const messages = () => lines().map((line) => line.split('|')[4]);

beforeEach(() => {
  platform.now = () => new Date(2024, 2, 15, 9, 5, 3, 7).getTime();
  QvLogger.memoryBuff.take();
  QvLogger.svrLogLevel = LOGGING_LEVEL.off;
  QvLogger.bForceOutputLog = false;
  QvLogger.enableLog2Local = false;
});

describe('the game logger', () => {
  it('writes domain, date, time, level and the formatted message', () => {
    MirvoFacade.getLogger().info('seat %d ready', 2);
    MirvoFacade.getLogger().debug('seat %d ready', 2);
    expect(lines().at(-1)).toBe('Tarvo|2024-03-15|09:05:03:007|INFO|seat 2 ready');
  });

  it('does not touch the values of a line below its level', () => {
    const costly = { toString: vi.fn(() => 'dump') };
    MirvoFacade.getLogger().debug('reply %s', costly);
    expect(costly.toString).not.toHaveBeenCalled();
  });
});

it.each([
  [
    'an object',
    [{ uin: 7, openKey: 'SECRET', deep: [{ skey: 'SECRET' }] }],
    '{uin: 7, openKey: ***, deep: [{skey: ***}]}',
  ],
  ['a formatted object', ['login %s', { accesstoken: 'SECRET' }], 'login {accesstoken: ***}'],
  ['JSON', ['reply {"payToken":"SEC\\"RET","ret":0}'], 'reply {"payToken":***,"ret":0}'],
  ['JSON in JSON', ['{"data":"{\\"pfkey\\":\\"SECRET\\"}"}'], '{"data":"{\\"pfkey\\":***}"}'],
  ['an address', ['https://a.b/c?openkey=SECRET&uin=7'], 'https://a.b/c?openkey=***&uin=7'],
])('hides tokens in %s', (_kind, values, message) => {
  const logger = new QvLogger();
  logger.setEnableFormatString(true);
  logger.info(...values);
  expect(messages()).toEqual([message]);
});

it('follows its own level, the server level and forced output, in rising order', () => {
  const logger = new QvLogger(LOGGING_LEVEL.warn);
  const writeAll = () => {
    QvLogger.memoryBuff.take();
    for (const level of ['debug', 'info', 'warn', 'error'] as const) logger[level](level);
    return messages().join(' ');
  };
  expect(writeAll()).toBe('warn error');
  logger.setLogLevel(LOGGING_LEVEL.off);
  expect(writeAll()).toBe('warn error');
  QvLogger.setSvrLogLevel(LOGGING_LEVEL.info);
  expect(writeAll()).toBe('info warn error');
  QvLogger.bForceOutputLog = true;
  expect(writeAll()).toBe('debug info warn error');
});

it('keeps the newest lines while no file takes them', () => {
  const logger = new QvLogger();
  logger.info('x'.repeat(512_000));
  expect(`${QvLogger.memoryBuff}`).toBe('x'.repeat(256_000));
  logger.info('newest');
  expect(messages().at(-1)).toBe('newest');

  QvLogger.enableLog2Local = true;
  for (let line = 0; line < 8000; line++) logger.info('x'.repeat(1000));
  logger.info('newest');
  expect(messages().at(-1)).toBe('newest');
  expect(QvLogger.memoryBuff.size).toBeGreaterThanOrEqual(QvLogger.uploadMaxSize);
  expect(QvLogger.memoryBuff.size).toBeLessThan(1.2 * QvLogger.uploadMaxSize);
  expect(`${QvLogger.memoryBuff}`).toHaveLength(QvLogger.memoryBuff.size);
});
