import { beforeEach, describe, expect, it } from 'vitest';
import { EVENT_ID, eventManager } from '@/mirvo/event';
import { linkDefaults, QvFerrinConnection } from '@/mirvo/net/QvFerrinConnection';
import { netStateManager } from '@/mirvo/net/QvNetStateChecker';
import { platform } from '@/mirvo/platform';
import { MsgHead } from '@/protocol/heads';
import { i32, record, u32 } from '@/records';
import { QvHexStrToByteArray } from '@/records/codec';
import { faults } from '../faults';
import { Gateway, open, player } from './gateway';

const Question = record('Question', { Id: u32 });
const Answer = record('Answer', { Result: i32, Id: u32 });
const SERVER = 61;

let gateway: Gateway;
let link: QvFerrinConnection;
let results: unknown[];
let events: number[];

beforeEach(() => {
  gateway = new Gateway();
  gateway.onMessage = (message) => {
    if (message.msgId === 6100)
      message.reply(new Answer().fill({ Id: message.read(new Question()).Id.tvalue }));
  };
  link = new QvFerrinConnection(player);
  results = [];
  events = [];
  for (const id of [1001, 1005, 1006, 1007, 1011, 2006]) eventManager.addListener(id, () => events.push(id));
});

function ask(id: number, msgId = 6100): number {
  return link.sendRequest(msgId, SERVER, new Question().fill({ Id: id }), Answer, (result, answer) =>
    results.push([id, result, answer?.Id?.tvalue].filter((value) => value !== undefined)),
  );
}

describe('a request is answered once', () => {
  it('with its reply, or at once when the link is closed', () => {
    expect([ask(1), results]).toEqual([-1, [[1, 1001]]]);
    open(link, gateway);
    expect([ask(2), ask(3)]).toEqual([0, 0]);
    gateway.wait(30);
    expect(results.slice(1)).toEqual([
      [2, 0, 2],
      [3, 0, 3],
    ]);
    expect(gateway.messages.map(({ seq, msgSeq, destination }) => [seq, msgSeq, destination])).toEqual([
      [2, 1000, SERVER],
      [3, 1000, SERVER],
    ]);
  });

  it('with the time that is over, one at each check', () => {
    open(link, gateway);
    ask(1, 2053);
    ask(2, 2053);
    gateway.wait(10490);
    expect(results).toEqual([[1, 1004]]);
    gateway.wait(500);
    expect([results, events]).toEqual([
      [
        [1, 1004],
        [2, 1004],
      ],
      [1005, 1005],
    ]);
  });

  it('with the loss of the link, however it is lost, and then once more when it tries again', () => {
    const reasons: number[] = [];
    link.setOfflineDelegate((reason) => reasons.push(reason));
    link.setSendErrorDelegate(() => reasons.push(0));
    for (const lose of [
      () => gateway.socket.lose(4002),
      () => netStateManager.updateNetworkState(netStateManager.getNetworkState() === 6 ? 5 : 6),
      () => {
        link.enterInterrupt();
        gateway.wait(1);
        link.leaveInterrupt();
      },
    ]) {
      open(link, gateway);
      link.sendRequest(2053, SERVER, new Question(), Answer, (result) => {
        results.push(result);
        ask(5);
      });
      lose();
      gateway.wait(500);
    }
    expect(results).toEqual([1017, [5, 1001], 1017, [5, 1001], 1017, [5, 1001]]);
    expect(reasons).toEqual([1001, 3004, 3005]);
    expect(gateway.openLinks).toBe(0);
  });

  it('also when another caller fails at the loss of the link, which is a fault as any other', () => {
    open(link, gateway);
    link.sendRequest(2053, SERVER, new Question(), Answer, () => {
      throw new Error('broken caller');
    });
    ask(2, 2053);
    gateway.socket.lose(4002);
    gateway.wait(500);
    expect([results, faults.splice(0).map(String)]).toEqual([[[2, 1017]], ['Error: broken caller']]);
  });

  it('with an error when the reply cannot be read or comes under another message', () => {
    open(link, gateway);
    gateway.onMessage = (message) => message.reply(new Question(), message.msgId === 1 ? 1 : 7);
    class Strict extends Answer {
      override decodeFromBuffer(): number {
        throw new RangeError();
      }
    }
    link.sendRequest(1, SERVER, new Question(), Strict, (result) => results.push(result));
    ask(2, 2);
    gateway.wait(30);
    expect([results, events]).toEqual([[1005], [1006]]);
    gateway.wait(10500);
    expect(results).toEqual([1005, [2, 1004]]);
  });
});

describe('in the Android application', () => {
  beforeEach(() => {
    link.isDirectSend = false;
  });

  it('frames leave one by one, and only when the one before has left the device', () => {
    open(link, gateway);
    for (let id = 1; id <= 4; id++) ask(id);
    gateway.wait(110);
    expect(gateway.messages).toHaveLength(2);
    gateway.socket.bufferedAmount = 1;
    gateway.wait(100);
    expect(gateway.messages).toHaveLength(2);
    ask(5, 2053);
    gateway.socket.bufferedAmount = 0;
    gateway.wait(50);
    link.onProcessWsOffline(1);
    expect(results).toEqual([
      [1, 0, 1],
      [2, 0, 2],
      [3, 1017],
      [4, 1004],
      [5, 1004],
    ]);
  });
});

it('keeps a message for a closed link as long as its sender wants', () => {
  open(link, gateway);
  ask(1);
  gateway.wait(30);
  link.onProcessWsOffline(1);
  const late = (id: number, time: number) => {
    const head = new MsgHead().fill({ MsgID: 6100 });
    const done = (result: number) => results.push([id, result]);
    return link.sendMessageToServer(head, new Question().fill({ Id: id }), Answer, done, time);
  };
  expect([late(2, 5000), late(3, 1000)]).toEqual([-1, -1]);
  gateway.wait(2000);
  open(link, gateway);
  gateway.wait(100);
  expect(results).toEqual([
    [1, 0, 1],
    [3, 1025],
    [2, 0],
  ]);
});

describe('opening', () => {
  const tries: unknown[] = [];
  const connect = (most: number) =>
    link.connectWithRetry(
      (...end) => tries.push(end),
      most,
      (attempt) => `ws://localhost/${attempt}`,
    );
  beforeEach(() => void tries.splice(0));

  it.each([
    [10, 9],
    [2, 1],
    [1, 1],
  ])('of at most %i tries makes %i, each of 6 s', (most, made) => {
    gateway.accepts = () => false;
    connect(most);
    gateway.wait(made * 6000 - 1);
    expect([gateway.sockets.length, tries]).toEqual([made, []]);
    gateway.wait(1);
    expect([gateway.openLinks, tries]).toEqual([0, [[1000]]]);
  });

  it('goes on when the host refuses an address', () => {
    const { openSocket } = platform;
    platform.openSocket = (address) => {
      if (address.endsWith('/1')) throw new SyntaxError(address);
      return openSocket(address);
    };
    connect(10);
    gateway.wait(6020);
    expect(tries).toEqual([[0, 'ws://localhost/2', 2]]);
  });

  it('leaves no socket behind that could open later', () => {
    const slow = () => {
      const socket = gateway.socket;
      Object.assign(socket, { isCut: true });
      return socket;
    };
    connect(10);
    const first = slow();
    gateway.wait(6000);
    expect(first.readyState).toBe(2);
    gateway.wait(20);
    expect(tries).toEqual([[0, 'ws://localhost/2', 2]]);
  });

  it('waits for the network without counting, until it is given up', () => {
    platform.isOnline = () => false;
    gateway.accepts = () => platform.isOnline() === true;
    connect(3);
    gateway.wait(60000);
    expect(gateway.sockets).toHaveLength(1);
    platform.isOnline = () => true;
    gateway.wait(3020);
    expect(tries).toEqual([[0, 'ws://localhost/2', 2]]);
    platform.isOnline = () => false;
    connect(3);
    gateway.wait(7000);
    link.close();
    platform.isOnline = () => true;
    gateway.wait(60000);
    expect([tries.length, gateway.openLinks, link.isConnecting()]).toEqual([1, 0, false]);
  });

  it('on an open link answers who waits there, and keeps what its owner has set', () => {
    const pushed: number[] = [];
    open(link, gateway);
    link.registerMsgCallback(11003, (_link, buffer, position) => pushed.push(buffer.qvGetUint32(position)));
    ask(1, 2053);
    connect(10);
    expect(results).toEqual([[1, 1017]]);
    gateway.wait(20);
    gateway.push('/1', 11003, new Question().fill({ Id: 9 }));
    ask(2);
    gateway.wait(30);
    expect([pushed, results.at(-1), gateway.openLinks]).toEqual([[9], [2, 0, 2], 1]);
    expect(gateway.messages.at(-1)?.seq).toBe(3);
  });
});

it('drops whatever is no message, and goes on', () => {
  open(link, gateway);
  const clear =
    '003000010000000 2FFFC0001E2400000 5CF90000000003E8009300000000 0013 01C40001E240000000000002410A0000';
  const hostile = [
    '',
    '00',
    'ff'.repeat(40),
    clear.replace(/ /g, ''),
    `001c000100000002fffc0001e2400100${'00'.repeat(20)}`,
  ];
  for (const hex of hostile) gateway.sendBytes('/hall', Uint8Array.from(QvHexStrToByteArray(hex)));
  for (let count = 0; count < 300; count++) gateway.sendBytes('/hall', platform.randomBytes(count));
  gateway.push('/hall', 999, new Question());
  gateway.wait(20);
  expect(events).toContain(1006);
  expect(events).toContain(1011);
  expect(events.at(-1)).toBe(1007);
  ask(1);
  gateway.wait(30);
  expect(results).toEqual([[1, 0, 1]]);
});

it('keeps two boxes of mail apart', () => {
  const boxes: number[] = [];
  open(link, gateway);
  for (const seq of [7, 8]) link.registerMsgCallback(11001, () => boxes.push(seq), seq);
  gateway.onMessage = (message) => message.reply(new Question());
  for (let count = 0; count < 7; count++) link.sendRequest(11001, 110, new Question());
  gateway.wait(30);
  expect(boxes).toEqual([7, 8]);
});

describe('the ticket', () => {
  const flags: number[] = [];
  const sent = (url: string) => {
    open(link, gateway, url);
    eventManager.addListener<{ buffer: Uint8Array }>(
      EVENT_ID.EVENT_ID_INNER_FERRIN_CONNECT_SEND,
      (_target, { data }) => flags.push(data.buffer[14] as number),
    );
    link.sendNotify(1, 1, new Question());
    return flags.pop()?.toString(16);
  };

  it('travels in clear only where nobody can read along', () => {
    expect(sent('ws://gateway.example/hall')).toBe('11');
    linkDefaults.isNeedCrypt = false;
    expect(sent('ws://localhost.example/hall')).toBe('11');
    expect(sent('ws://localhost:8080/hall')).toBe('10');
    expect(sent('wss://gateway.example/hall')).toBe('10');
    link.setPlainMode();
    expect(sent('ws://gateway.example/hall')).toBe('0');
    linkDefaults.isNeedCrypt = true;
  });
});
