import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { memoryStore } from '@/base/storage';
import { QvContext } from '@/mirvo/core/QvContext';
import { mirvo } from '@/mirvo/head';
import { platform } from '@/mirvo/platform';
import type { GatewayLink } from '@/mirvo/report/GatewayLink';
import { QvVarnokLogger } from '@/mirvo/report/QvVarnokLogger';
import { CNotifyCmdCfg } from '@/mirvo/report/varnokMessages';
import { QvLocalStorageFileSystem } from '@/mirvo/storage/QvLocalStorageFileSystem';
import { CReqReportYorlPara, CRspReportYorlPara } from '@/protocol/platform/monitor';
import { QvBuffer, type QvStruct } from '@/records';
import { QvByteArrayToHexStr } from '@/records/codec';

/** The bytes of a record in a frame: as many as it says, zeros where it writes nothing. */
function inFrame(record: QvStruct): Uint8Array {
  const buffer = new QvBuffer(record.getCurrentSize());
  record.encodeToBuffer(buffer, 0);
  return buffer.getToUint8Array(0, record.getCurrentSize());
}

/** The log service behind its gateway. */
class LogService implements GatewayLink {
  connectTimeout = 0;
  isPlain = false;
  isOpen = false;
  /** What the service answers; without one it is silent. */
  resultId: number | undefined = 0;
  hellos: { msgId: number; serverType: number; body: Uint8Array }[] = [];
  reports: Uint8Array[] = [];
  handlers = new Map<number, (link: unknown, buffer: QvBuffer, position: number) => unknown>();
  answer = (_resultId: number) => {};
  private onOffline = (_reason: number) => {};
  private onSendError = () => {};

  setPlainMode() {
    this.isPlain = true;
  }
  setOfflineDelegate(work: (reason: number) => void) {
    this.onOffline = work;
  }
  setSendErrorDelegate(work: () => void) {
    this.onSendError = work;
  }
  connectWithRetry(_done: unknown, _tries: number, _addressOf: unknown, onOpen: () => void) {
    platform.setTimeout(() => {
      this.isOpen = true;
      onOpen();
    }, 10);
  }
  registerMsgCallback(
    msgId: number,
    handler: (link: unknown, buffer: QvBuffer, position: number) => unknown,
  ) {
    this.handlers.set(msgId, handler);
  }
  unregisterMsgCallback(msgId: number) {
    this.handlers.delete(msgId);
  }
  sendNotify(msgId: number, serverType: number, message: QvStruct) {
    this.hellos.push({ msgId, serverType, body: inFrame(message) });
  }
  sendRequest<Answer extends QvStruct>(
    _msgId: number,
    _serverType: number,
    request: QvStruct,
    answer: Answer,
    done: (result: number) => void,
  ) {
    if (!this.isOpen) {
      done(1001);
      this.onSendError();
      return;
    }
    this.reports.push(inFrame(request));
    this.answer = (resultId) => {
      const reply = new CRspReportYorlPara();
      reply.ResultID.tvalue = resultId;
      answer.derializeFromByteArray(reply.serializeToByteArray());
      done(0);
    };
    if (this.resultId !== undefined) this.answer(this.resultId);
  }

  lose() {
    this.isOpen = false;
    this.onOffline(3004);
  }
  /** The texts of all reports. */
  texts() {
    return this.reports.map((body) => new TextDecoder().decode(body.subarray(12, -2)));
  }
}

const player = {
  uin: 123456,
  openid: 'abc123',
  gameid: 452,
  accounttype: 8,
  clienttype: 64,
  authMode: 'WebAuth',
  loginTime: 1710493500,
  toBrimoIdentString: () => '',
};
const wire = (text: string) => text.replace(/[ |\n]/g, '').toLowerCase();

let service: LogService;
let isNetworkValid = true;

async function start() {
  service = new LogService();
  const logger = new QvVarnokLogger(player, service, () => isNetworkValid, new QvLocalStorageFileSystem());
  await vi.advanceTimersByTimeAsync(0);
  return logger;
}

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2024, 2, 15, 9, 5, 3) });
  platform.storage = memoryStore();
  isNetworkValid = true;
  mirvo.context = new QvContext();
  mirvo.context.setGameVersionCode(17170439);
});
afterEach(() => vi.useRealTimers());

it('says hello when the link opens and every two minutes, with the bytes that the service expects', async () => {
  vi.setSystemTime(1710493503_000);
  const logger = await start();
  isNetworkValid = false;
  logger.checkConnect();
  await vi.advanceTimersByTimeAsync(5000);
  expect(service.hellos).toHaveLength(0);
  isNetworkValid = true;
  await vi.advanceTimersByTimeAsync(1010);
  vi.setSystemTime(1710493503_000);
  await vi.advanceTimersByTimeAsync(120000);
  expect(service.hellos).toHaveLength(2);
  expect(service.isPlain).toBe(true);

  vi.setSystemTime(1710493503_000);
  logger.checkConnect();
  const { msgId, serverType, body } = service.hellos[2] ?? {};
  expect([msgId, serverType, body?.length]).toEqual([20400, 147, 158]);
  const expected = `
    00 01 E2 40  00 00 00 08  00 00 01 C4  00 00 00 40  01 06 00 07
    00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00  00 00 00 00  00 05
    00 02 00 06 61 62 63 31 32 33      00 14 00 02 65 F4 0F 3C      00 15 00 02 65 F4 0F 3F
    00 16 00 02 00 00 04 00            00 17 00 02 00 00 00 02`;
  expect(QvByteArrayToHexStr(body ?? [])).toBe(wire(expected) + '00'.repeat(74));

  service.lose();
  await vi.advanceTimersByTimeAsync(300000);
  expect(service.hellos).toHaveLength(3);
});

it('reads a log configuration and goes on behind it', async () => {
  (await start()).checkConnect();
  await vi.advanceTimersByTimeAsync(10);
  const config = new CNotifyCmdCfg();
  config.m_ucCfg.tvalue = 'level=1';
  const bytes = config.serializeToByteArray();
  expect(service.handlers.get(20401)?.(service, QvBuffer.fromByteArray([9, ...bytes, 9]), 1)).toBe(
    bytes.length + 1,
  );
});

describe('monitor lines', () => {
  const login = 551000;
  const connect = async () => {
    const logger = await start();
    logger.checkConnect();
    await vi.advanceTimersByTimeAsync(10);
    return logger.monitor;
  };

  it('tell how a step ended', async () => {
    const monitor = await connect();
    vi.setSystemTime(new Date(2024, 2, 15, 9, 5, 2, 650));
    monitor.reportMsgBegin(login, 551002, 7);
    monitor.reportMsgBegin(login, 551003);
    vi.advanceTimersByTime(350);
    monitor.reportMsgEnd(login, 551002, 0);
    monitor.reportMsgEnd(login, 551003, 5, 'why');
    monitor.reportMsgEnd(login, 551001, 0);
    const head = '20240315090503|123456|abc123|deviceId|452|452|551000';
    expect(service.texts()).toEqual([
      `${head}|551002|350|8|64|0|7|$ClientIP$|||$SvrTime$|1.6.7\n`,
      `${head}|551003|350|8|64|5||$ClientIP$|why||$SvrTime$|1.6.7\n`,
    ]);
  });

  it('travel in a report', () => {
    const report = new CReqReportYorlPara();
    report.GameID.tvalue = player.gameid;
    report.Uin.tvalue = player.uin;
    report.Data.tvalue = new TextEncoder().encode('A\n');
    const expected = '01 C4 | 00 01 E2 40 | 00 00 | 00 00 | 00 02 41 0A | 00 00';
    expect(QvByteArrayToHexStr(inFrame(report))).toBe(wire(expected));
  });

  const ids = () =>
    service.texts().map((text) => [...text.matchAll(/551000\|(\d+)/g)].map((match) => Number(match[1])));

  it('wait for the service, over the end of the program too, and go out in their order', async () => {
    const monitor = await connect();
    service.resultId = undefined;
    monitor.reportMsg(login, 1, 0, 0);
    monitor.reportMsg(login, 2, 0, 0);
    service.answer(77);
    monitor.reportMsg(login, 3, 0, 0);
    expect(ids()).toEqual([[1], [1, 2, 3]]);

    const next = await connect();
    next.reportMsg(login, 4, 0, 0);
    next.reportMsg(login, 5, 0, 0);
    expect(ids()).toEqual([[1, 2, 3, 4], [5]]);
    await vi.advanceTimersByTimeAsync(0);
    expect(platform.storage.keys()).toEqual([]);
  });

  it('open a lost link again, and fill several reports when there are many', async () => {
    const monitor = await connect();
    service.lose();
    for (let id = 0; id < 400; id++) monitor.reportMsg(login, id, 0, 0);
    expect(service.reports).toEqual([]);
    await vi.advanceTimersByTimeAsync(60010);
    expect(ids().flat()).toEqual(Array.from({ length: 400 }, (_, id) => id));
    expect(service.reports.length).toBeGreaterThan(1);
    expect(Math.max(...service.reports.map((body) => body.length))).toBeLessThanOrEqual(30720 + 14);
  });
});
