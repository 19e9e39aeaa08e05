import { beforeEach, describe, expect, it } from 'vitest';
import { eventManager } from '@/mirvo/event';
import { fetchUserMails } from '@/mirvo/hall/mails';
import { QvHallManager } from '@/mirvo/hall/QvHallManager';
import { platform } from '@/mirvo/platform';
import { CNotifyLogin } from '@/protocol/platform/appStatus';
import { CNotifyClientExeCommond } from '@/protocol/platform/clientCommand';
import { CReqFetchMsg, CRspFetchMsg } from '@/protocol/platform/postSvr';
import { CReqRecommandRoom, CRspRecommandRoom } from '@/protocol/platform/quick';
import { CRspUnlock } from '@/protocol/platform/relation';
import { configuration, Gateway, newPlayer } from './gateway';

const HALL = '/hall';
let gateway: Gateway;
let hall: QvHallManager;
let events: unknown[][];
let results: unknown[];

beforeEach(() => {
  gateway = new Gateway();
  hall = new QvHallManager(newPlayer(), configuration());
  results = [];
  events = [];
  for (const id of [3008, 3011, 3012, 3013, 3017]) {
    eventManager.addListener<{ times?: number }>(id, (_target, { data }) =>
      events.push([id, data?.times ?? data]),
    );
  }
});

/** As the login does it. */
function login(): void {
  hall.connectHall((result) => {
    results.push(result);
    if (result !== 0) return;
    hall.fillDeviceInfo();
    hall.notifyPlayerLogin();
  });
  gateway.wait(50);
}

const done = (...answer: unknown[]) => results.push(answer[0]);

it('tells who is there, every minute and at the end, and stays away after it', () => {
  login();
  expect([results, gateway.msgIds]).toEqual([[0], [14700]]);
  const [notice] = gateway.messages;
  expect([notice?.seq, notice?.msgSeq, notice?.destination]).toEqual([2, 1000, 147]);
  expect(notice?.read(new CNotifyLogin()).M_unUin.tvalue).toBe(123456);
  gateway.wait(60000);
  expect(gateway.msgIds).toEqual([14700, 14702]);
  hall.notifyPlayerLogout();
  gateway.wait(100);
  hall.closeLink();
  expect(gateway.msgIds).toEqual([14700, 14702, 14701]);
  hall.queryPlayerLockState(done);
  hall.leaveInterrupt();
  gateway.wait(120000);
  expect([gateway.sockets.length, gateway.openLinks, results]).toEqual([1, 0, [0, 1001]]);
});

it('reports a gateway that is away after nine tries', () => {
  gateway.accepts = () => false;
  login();
  gateway.wait(53940);
  expect(results).toEqual([]);
  gateway.wait(10);
  expect([results, gateway.sockets.length]).toEqual([[1000], 9]);
});

it('opens a link anew on which a request got no answer', () => {
  const pushed: unknown[] = [];
  login();
  hall.ferrinManager?.registerMsgCallback(36907, () => pushed.push('invitation'));
  hall.queryPlayerLockState(done);
  gateway.wait(1000);
  hall.unlock(1, 2, 3, done);
  gateway.wait(9500);
  expect(results).toEqual([0, 1004, 1017]);
  gateway.wait(500);
  expect(events).toEqual([
    [3011, 1],
    [3012, 1],
  ]);
  expect(gateway.msgIds).toEqual([14700, 6100, 2053, 14700]);
  gateway.push(HALL, 36907, new CRspUnlock());
  gateway.wait(50);
  expect([pushed, gateway.openLinks]).toEqual([['invitation'], 1]);
});

it('looks for a gateway that stays away until it is back, ever more seldom', () => {
  login();
  gateway.accepts = () => false;
  gateway.socket.lose();
  const triesInTurn = Array.from({ length: 6 }, () => {
    const before = gateway.sockets.length;
    gateway.wait(120_000);
    return gateway.sockets.length - before;
  });
  expect(triesInTurn.every((tries) => tries > 0 && tries < 25)).toBe(true);
  gateway.accepts = () => true;
  gateway.wait(61_000);
  expect(gateway.openLinks).toBe(1);
});

it('waits for the network, and counts', () => {
  login();
  platform.isOnline = () => false;
  hall.reconnectNow(done);
  gateway.wait(7000);
  expect(events).toEqual([
    [3011, 1],
    [3011, 2],
    [3011, 3],
  ]);
  platform.isOnline = () => true;
  gateway.wait(2100);
  expect(events.slice(3)).toEqual([
    [3011, 4],
    [3012, 4],
  ]);
  expect(results).toEqual([0, 0]);
});

it('leaves one link when the player logs in again', () => {
  login();
  const first = gateway.socket;
  login();
  first.lose();
  gateway.wait(5000);
  expect([gateway.openLinks, gateway.sockets.length, events]).toEqual([1, 2, []]);
});

describe('a room', () => {
  const answer = (result: number, more = {}) => {
    gateway.onMessage = (message) => {
      const reply = new CRspRecommandRoom();
      reply.SearchResultInfo.fill({ ResultID: result, SvrID: 3001, RoomID: 2, SceneID: 3452 });
      if (message.msgId === 6100) message.reply(reply.fill(more));
    };
  };

  it('is found by its scene, and the lock of the player with it', () => {
    login();
    answer(0, { IsLocked: 1, LockSvrID: 3001 });
    hall.queryPlayerLockState((result, reply) => results.push(result, reply?.LockSvrID.tvalue));
    gateway.wait(50);
    const request = gateway.messages.at(-1)?.read(new CReqRecommandRoom());
    const condition = request?.SearchInfo.SearchTypeDefinedCondition.union.tvalue;
    expect(condition).toMatchObject({ SceneID: { tvalue: 4294967295 } });
    answer(-4);
    hall.queryPlayerLockState(done);
    gateway.wait(50);
    expect(results).toEqual([0, 0, 3001, 2029999996]);
  });

  it.each([
    [0, 0],
    [3, 0],
    [5, 2020],
    [1, 2040000001],
  ])('is unlocked with answer %i as %i', (resultId, expected) => {
    login();
    gateway.onMessage = (message) => message.reply(new CRspUnlock().fill({ ResultID: resultId }));
    hall.unlock(1, 2, 3, done);
    gateway.wait(50);
    expect(results).toEqual([0, expected]);
  });
});

it('hands on the commands of the platform', () => {
  login();
  const command = new CNotifyClientExeCommond().fill({ FirstLvlCmd: 200, ValueLen: 4 });
  command.Value.SysTimeInfo.iSysTime.tvalue = 1710493503;
  gateway.push(HALL, 14710, command);
  gateway.push(HALL, 14710, command.fill({ ValueLen: 1 }));
  gateway.wait(50);
  expect(events.map(([id]) => id)).toEqual([3017, 3008, 3008]);
  expect(events[0]).toEqual([3017, 1710493503]);
  hall.updateSvrTimeOffset(1000);
  gateway.wait(5000);
  expect(hall.getLocalTime()).toBe(1005);
});

it('gathers a box of mail from its parts, while another one is fetched', () => {
  login();
  const parts = [-1, -1, 0];
  gateway.onMessage = ({ msgId, read, reply }) => {
    if (msgId !== 11001) return;
    const tag = read(new CReqFetchMsg()).m_iMsgServiceTag.tvalue;
    const send = (part: number) =>
      reply(new CRspFetchMsg().fill({ m_unUin: tag + part, m_iReserver: parts[part] }));
    for (const part of parts.keys()) gateway.clock.setTimeout(() => send(part), part * 2500);
  };
  for (const tag of [10, 20]) {
    const name = ({ m_unUin }: InstanceType<typeof CRspFetchMsg>) => ({ [m_unUin.tvalue]: 'mail' });
    fetchUserMails(hall, tag, 1, name, (result, mails) => results.push(result, Object.keys(mails)));
    gateway.wait(1000);
  }
  gateway.wait(5000);
  expect(results).toEqual([0, 0, ['10', '11', '12'], 0, ['20', '21', '22']]);
});
