import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { memoryStore } from '@/base/storage';
import { QvLogFileStore } from '@/mirvo/log/QvLogFileStore';
import { LOGGING_LEVEL, QvLogger } from '@/mirvo/log/QvLogger';
import { startLocalLog } from '@/mirvo/log/startLocalLog';
import { platform } from '@/mirvo/platform';
import { settings } from '@/mirvo/settings';
import type { QvFileSystem } from '@/mirvo/storage/QvFileSystem';
import { QvIndexedDBFileSystem } from '@/mirvo/storage/QvIndexedDBFileSystem';
import { QvLocalStorageFileSystem } from '@/mirvo/storage/QvLocalStorageFileSystem';

const start = new Date(2024, 2, 15, 9, 5, 3, 7).getTime();
const firstFile = `/MIRVOLogFiles/2024-03-15-09_${Math.round(start / 1000)}.log`;
const hour = 3600000;

let now = start;
let logger: QvLogger;
const files = new QvLocalStorageFileSystem();
const logFiles = () => platform.storage.keys().filter((key) => key.endsWith('.log'));
const text = (path: string) => platform.storage.getItem(path) ?? '';

async function boot(fileSystem: QvFileSystem = files) {
  QvLogger.memoryBuff.take();
  QvLogger.enableLog2Local = false;
  QvLogger.bInLightMode = false;
  await startLocalLog(fileSystem);
  logger = new QvLogger(LOGGING_LEVEL.info);
  logger.setLogDomain('Tarvo');
  logger.setLocalLogSwitch(true);
}

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  now = start;
  platform.now = () => now;
  platform.storage = memoryStore();
  await boot();
});
afterEach(() => vi.useRealTimers());

it('writes the buffer every 20 seconds and when the hour changes, but not in light mode', async () => {
  logger.info('one');
  expect(logFiles()).toEqual([]);
  vi.advanceTimersByTime(20000);
  await expect.poll(() => text(firstFile)).toMatch(/\nTarvo\|2024-03-15\|09:05:03:007\|INFO\|one$/);

  logger.info('last of nine');
  now += hour;
  logger.info('first of ten');
  await expect.poll(() => text(firstFile)).toMatch(/last of nine\n.*first of ten$/);

  logger.setLightMode(true);
  logger.info('in the match');
  vi.advanceTimersByTime(60000);
  now += hour;
  logger.info('still in the match');
  expect(`${QvLogger.memoryBuff}`).toMatch(/in the match\n.*still in the match$/);
  logger.setLightMode(false);
  await expect.poll(() => text(logFiles().at(-1) ?? '')).toContain('still in the match');
  expect(QvLogger.memoryBuff.size).toBe(0);
});

it('keeps its files in the local store where the page may not open a database', async () => {
  const refuse = () => {
    throw new DOMException('The operation is insecure.', 'SecurityError');
  };
  vi.stubGlobal('indexedDB', { open: refuse });
  await boot(new QvIndexedDBFileSystem());
  vi.unstubAllGlobals();
  logger.info('one');
  vi.advanceTimersByTime(20000);
  await expect.poll(() => text(firstFile)).toMatch(/one$/);
});

it('deletes files older than seven days and forgotten packages when it starts', async () => {
  const nameOf = (age: number) => {
    const date = new Date(new Date(2024, 2, 15, 9).getTime() - age);
    const parts = [date.getMonth() + 1, date.getDate(), date.getHours()].map((part) =>
      `${part}`.padStart(2, '0'),
    );
    return `/MIRVOLogFiles/2024-${parts.join('-')}_1.log`;
  };
  now = new Date(2024, 2, 15, 9).getTime();
  for (const days of [1, 7, 8]) platform.storage.setItem(nameOf(days * 24 * hour), 'old');
  platform.storage.setItem('/MIRVOLogTmp/brimo_log_1.zip', 'forgotten');
  await boot();
  await expect.poll(logFiles).toEqual([nameOf(7 * 24 * hour), nameOf(24 * hour)]);
  expect(platform.storage.getItem('/MIRVOLogTmp/brimo_log_1.zip')).toBeNull();
});

it('trims all files to half the capacity, the oldest text first', async () => {
  const write = async (letter: string, characters: number) => {
    logger.info(letter.repeat(characters));
    vi.advanceTimersByTime(20000);
    await expect.poll(() => logFiles().map(text).join('')).toContain(letter.repeat(100));
    now += hour;
  };
  for (const letter of ['a', 'b', 'c']) await write(letter, 300_000);
  logger.info('d'.repeat(300_000));
  const total = () => logFiles().map(text).join('');
  await expect.poll(total).toHaveLength(500_000);
  const count = (letter: string) => total().split(letter.repeat(100)).length - 1;
  expect(['a', 'b', 'c', 'd'].map(count)).toEqual([0, 0, 1999, 3000]);
});

it('collects the newest text from an hour on, also where hours begin at half past', async () => {
  vi.stubEnv('TZ', 'Asia/Kolkata');
  for (const [hours, content] of Object.entries({ '08': 'eight ', '09': 'nine ', 10: 'ten' })) {
    platform.storage.setItem(`/MIRVOLogFiles/2024-03-15-${hours}_1.log`, content);
  }
  const store = new QvLogFileStore(files);
  const since = new Date(2024, 2, 15, 9, 45).getTime();
  expect(await store.collectRecentLog(since, 100)).toBe('nine ten');
  expect(await store.collectRecentLog(since, 3)).toBe('ten');
  vi.unstubAllEnvs();
});

it('sends the last hour with the identity of the player and removes the package', async () => {
  const posts: { url?: string; body: string }[] = [];
  const server = createServer(async (request, response) => {
    let body = '';
    for await (const chunk of request) body += chunk;
    posts.push({ url: request.url, body });
    response.end('{"result":0}');
  });
  await new Promise<void>((listening) => server.listen(0, '127.0.0.1', listening));
  try {
    settings.logUploadUrl = `http://127.0.0.1:${(server.address() as AddressInfo).port}/log`;
    logger.setPlayerInfo('abc123', 123456, 452, 452, 8, 64);
    logger.info('seat 2 ready');
    logger.uploadLocalLog();
    await expect.poll(() => posts).toHaveLength(1);
    expect(posts[0]?.url).toBe(
      '/log?openid=abc123&uin=123456&appid=452&gameid=452&accounttype=8&clienttype=64',
    );
    const [, boundary, content] =
      posts[0]?.body.match(
        /^--(-{27}[0-9a-f]+)\r\nContent-Disposition: form-data; name="mirvo_log.zip"; filename="mirvo_log.zip"\r\nContent-Type: application\/octet-stream\r\n\r\n([\s\S]*)\r\n--\1--\r\n$/,
      ) ?? [];
    expect(boundary).toBeDefined();
    expect(content).toContain('\nTarvo|2024-03-15|09:05:03:007|INFO|seat 2 ready');
    expect(content).toBe(text(firstFile));
    await expect.poll(() => platform.storage.keys().filter((key) => key.endsWith('.zip'))).toEqual([]);
  } finally {
    server.close();
  }
});
