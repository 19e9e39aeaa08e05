import { afterEach, describe, expect, it } from 'vitest';
import { setRandomSource } from '@/base/random';
import { buildFrame, CipherFault, openFrame } from '@/protocol/frame';
import { CSHead, MsgHead, ReqBookRouter, RspBookRouter } from '@/protocol/heads';
import { CReqReportYorlPara } from '@/protocol/platform/monitor';
import { bytes, i16, QvBuffer, type QvStruct, record, u32 } from '@/records';
import { QvByteArrayToHexStr, QvHexStrToByteArray } from '@/records/codec';

const wire = (text: string) => text.replace(/[ |\n]/g, '').toLowerCase();
const buffer = (text: string) => QvBuffer.fromHexString(wire(text));

const ticket = [0x11, 0x22, 0x33, 0x44];
const key = Array.from({ length: 16 }, (_, index) => index);
const time = 1710493503;

const Hello = record('Hello', { Time: u32, InfoLength: i16, Info: bytes('InfoLength', 32) });

const report = new CReqReportYorlPara().fill({ GameID: 452, Uin: 123456, Data: [65, 10] });
const hello = new Hello().fill({ Time: time });
const route = new ReqBookRouter().fill({ Uin: 123456, Time: time, RouteType: 1, SvrID: 3001 });

afterEach(() => setRandomSource());

function build(
  seq: number,
  msgId: number,
  msgSeq: number,
  destination: number,
  body: QvStruct,
  options = {},
) {
  const { signed = true, secret = false } = options as { signed?: boolean; secret?: boolean };
  const head = new CSHead().fill({ Ver: 1, Seq: seq, DialogID: -4, Uin: 123456 });
  head.setSigType(signed ? 1 : 0);
  if (signed) head.Option.tvalue = ticket;
  const message = new MsgHead().fill({ MsgID: msgId, MsgSeq: msgSeq, DstFE: destination });
  return buildFrame(head, message, body, secret ? key : undefined);
}

describe('a frame', () => {
  const clear = `00 30 00 01 00 00 00 02 FF FC 00 01 E2 40 00 00 | 5C F9 00 00 00 00 03 E8 00 93 00 00 00 00 | 00 12 |
    01 C4 00 01 E2 40 00 00 00 00 00 02 41 0A 00 00`;
  const signed = `00 2A 00 01 00 00 00 07 FF FC 00 01 E2 40 10 04 | 11 22 33 44 |
    3D C4 00 00 00 00 30 39 00 00 00 00 00 00 | 00 08 | 65 F4 0F 3F 00 00`;
  const secret = `00 44 00 01 00 00 00 02 FF FC 00 01 E2 40 11 04 | 11 22 33 44 |
    48 99 03 FC 68 CA 22 B1 A0 8C 7F A8 CC FD 03 1A FF 7C 37 F4 08 C0 56 F3
    52 52 99 43 33 E9 EB 0F 4D B9 10 C7 22 19 6F 0C B7 82 AF A3 96 B8 7B 6C`;

  it.each([
    ['in clear', clear, () => build(2, 23801, 1000, 147, report, { signed: false }), [23801, 32]],
    ['with a ticket', signed, () => build(7, 15812, 12345, 0, hello), [15812, 36]],
    ['enciphered', secret, () => build(2, 7601, 43981, 0, route, { secret: true }), [7601, 16]],
  ])('%s has the bytes that the gateway expects', (_how, expected, make, [msgId, position]) => {
    setRandomSource(() => 0);
    const frame = make();
    expect(QvByteArrayToHexStr(frame)).toBe(wire(expected));
    const opened = openFrame(QvBuffer.fromUint8Array(frame), () => key);
    expect([opened.message.MsgID.tvalue, opened.position]).toEqual([msgId, position]);
  });

  it('is refused when it cannot be deciphered or its length is wrong', () => {
    const wrongKey = () => openFrame(buffer(secret), () => [1]);
    expect(wrongKey).toThrow(CipherFault);
    expect(() => openFrame(buffer(secret), () => undefined)).toThrow(CipherFault);
    expect(() => openFrame(buffer(`${secret} 00`), () => key)).toThrow(CipherFault);
    expect(() => openFrame(buffer(`${clear} 00`), () => key)).toThrow(RangeError);
    expect(() => openFrame(buffer(clear.slice(0, 60)), () => key)).toThrow(RangeError);
    expect(() => openFrame(new QvBuffer(0), () => key)).toThrow(RangeError);
    // Only the length of the body counts.
    expect(openFrame(buffer(clear.replace('00 30 00 01', '00 00 00 09')), () => key).position).toBe(32);
  });
});

it('reads a booked route with and without a server', () => {
  const answer = new RspBookRouter();
  answer.derializeFromByteArray(QvHexStrToByteArray(wire('00 00 00 00 00 01 00 04 00 00 0B B9 00 01 05')));
  expect([answer.SvrID.tvalue, ...answer.ExtendInfo.tvalue]).toEqual([3001, 5]);
  answer.derializeFromByteArray(QvHexStrToByteArray(wire('00 00 00 00 00 00 00 00 00 01 06')));
  expect([answer.SvrID.tvalue, ...answer.ExtendInfo.tvalue]).toEqual([0, 6]);
});
