import { beforeEach, expect, it } from 'vitest';
import { QvRetException } from '@/mirvo/const/result';
import { decodeFromExternalShareString, encodeToExternalShareString } from '@/mirvo/hall/dateShare';
import { QvCgiManager } from '@/mirvo/http/QvCgiManager';
import { type HttpReply, platform } from '@/mirvo/platform';
import { TDateInfo } from '@/protocol/platform/dateSvr';
import { GameServers } from '../gameServers';
import { time } from '../harness';

let game: GameServers;
let cgi: QvCgiManager;

beforeEach(() => {
  game = new GameServers();
  cgi = new QvCgiManager();
});

const { WaitCgiRspTimeout, ReqCgiReturnError, RspCgiParseJsonError } = QvRetException;

it.each<[string, Partial<HttpReply> | 'never', [result: number, value?: unknown], option?: object]>([
  ['an object behind a remark', { status: 200, text: 'ok\n{"a":\n1}' }, [0, { a: 1 }]],
  ['no object', { status: 200, text: 'ok' }, [RspCgiParseJsonError, undefined]],
  ['a text as it is', { status: 200, text: 'ok' }, [0, 'ok'], { keepRawText: true }],
  ['bytes', { status: 200, bytes: Uint8Array.of(7) }, [0, Uint8Array.of(7)], { isRawRsp: true }],
  ['a refusal', { status: 404, text: '{}' }, [ReqCgiReturnError, { httpStatus: 404 }]],
  ['no network', { failure: 'network' }, [ReqCgiReturnError, { httpStatus: 0 }]],
  ['nothing', 'never', [WaitCgiRspTimeout, undefined]],
])('a web service that answers with %s', (_case, reply, outcome, option = {}) => {
  game.intercept = () => reply;
  const answers: unknown[] = [];
  cgi.sendCgiGet('http://localhost:8080/service', (...answer) => answers.push(answer), '', '', option);
  time.advance(10_000);
  expect(answers).toEqual([outcome]);
});

it('encodes the values of an address once', () => {
  const asked: string[] = [];
  platform.request = ({ url }) => {
    asked.push(url);
    return () => {};
  };
  cgi.sendCgiGet('http://localhost/a?name=Zoë & co&empty');
  cgi.sendCgiGet('http://localhost/a?name=Zo%C3%AB', undefined, '', '', { isEncoded: true });
  expect(asked).toEqual([
    'http://localhost/a?name=Zo%C3%AB%20& co&empty',
    'http://localhost/a?name=Zo%C3%AB',
  ]);
});

it('writes an appointment as the text of a link, and reads no other text', () => {
  const date = new TDateInfo().fill({ DateID: Uint8Array.of(0x41), DateStr: 'B' });
  expect(encodeToExternalShareString(date)).toBe('MDEwMDQxMDEwMDQy');
  const read = new TDateInfo();
  expect(decodeFromExternalShareString(read, 'MDEwMDQxMDEwMDQy')).toBeGreaterThan(0);
  expect(read.DateStr.tvalue).toBe('B');
  for (const text of ['', 'nonsense', 'MDEwMDQxMDEwMA=='])
    expect(decodeFromExternalShareString(read, text)).toBe(-1);
});
