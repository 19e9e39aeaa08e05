import { beforeEach, describe, expect, it } from 'vitest';
import { setClock } from '@/base/clock';
import { eventManager } from '@/mirvo/event';
import { QvGameRoomManager } from '@/mirvo/gamesvr/QvGameRoomManager';
import { QvGameSvrFerrin } from '@/mirvo/gamesvr/QvGameSvrFerrin';
import { QvHallManager } from '@/mirvo/hall/QvHallManager';
import { QvMsgCacheBuffer } from '@/mirvo/net/QvMsgCacheBuffer';
import * as gamesvr from '@/protocol/gamesvr';
import { ReqBookRouter } from '@/protocol/heads';
import { CRspRecommandRoom } from '@/protocol/platform/quick';
import type { QvStruct } from '@/records';
import { QvHexStrToByteArray } from '@/records/codec';
import { RestingClock } from '../RestingClock';
import { configuration, Gateway, newPlayer, type Received, raw, wrapped } from './gateway';

const SERVER = '/gamesvr.3001';
const wire = (text: string) => QvHexStrToByteArray(text.replace(/[ |\n]/g, ''));

let gateway: Gateway;
let rooms: QvGameRoomManager;
let cache: QvMsgCacheBuffer;
let results: unknown[];
let events: unknown[][];
/** What the game server answers, by message id; it is silent about all others. */
let answers: Record<number, () => QvStruct>;

beforeEach(() => {
  gateway = new Gateway();
  cache = new QvMsgCacheBuffer();
  const [player, config] = [newPlayer(), configuration()];
  const hall = new QvHallManager(player, config);
  rooms = new QvGameRoomManager(hall, player, config, cache);
  results = [];
  events = [];
  for (const id of [1006, 1009, 3002, 3003, 3004, 3005, 3011, 3012, 3013, 3100, 3103]) {
    eventManager.addListener(id, (_target, { data }) => events.push([id, data]));
  }
  answers = {
    [gamesvr.MSGID_C2S_BZQ_LOGIN]: () => new gamesvr.CResponseLoginBZQPara().fill({ PlayerID: 7 }),
    [gamesvr.MSGID_C2S_BZQ_HELLO]: () => new gamesvr.CResponseHelloBZQPara(),
    [gamesvr.MSGID_C2S_BZQ_LOGOUT]: () => new gamesvr.CResponseLogoutBZQPara(),
  };
  gateway.onMessage = ({ path, msgId }: Received) => {
    const answer = answers[msgId];
    if (answer && path === SERVER) push([msgId, answer()]);
  };
  hall.connectHall();
  gateway.wait(50);
});

const push = (...messages: [number, QvStruct][]) => gateway.push(SERVER, 15814, wrapped(...messages));
const done = (result: number) => results.push(result);
const eventIds = () => events.map(([id]) => id);
const sent = () => gateway.messages.filter(({ path }) => path === SERVER);
const lastSent = (count: number) =>
  sent()
    .slice(-count)
    .map(({ msgId }) => msgId);

function enter(): void {
  rooms.enterGameRoomBySvrInfo(3001, 2, [], done);
  gateway.wait(50);
}

describe('entering', () => {
  const found = (more: object, searched: object = {}) => {
    const reply = new CRspRecommandRoom();
    reply.SearchResultInfo.fill({ SvrID: 3001, RoomID: 2, SceneID: 3452, ...searched });
    gateway.onMessage = (message) => {
      if (message.msgId === 6100) message.reply(reply.fill(more));
      else if (message.msgId === 15801) push([15801, answers[15801]!()]);
    };
  };

  it('goes where the hall leads, and from then on carries the number of the player', () => {
    found({ IsLocked: 1, LockSvrID: 3002 });
    rooms.enterGameRoomBySceneID(3452, [], done);
    gateway.wait(100);
    expect(results).toEqual([0]);
    expect(gateway.messages.map(({ msgId, seq }) => [msgId, seq])).toEqual([
      [6100, 2],
      [2053, 3],
      [7601, 2],
      [15801, 3],
    ]);
    expect(sent()[0]?.read(new ReqBookRouter()).SvrID.tvalue).toBe(3001);
    const login = sent()[1]?.read(new gamesvr.CRequestLoginBZQPara());
    expect([login?.RoomID.tvalue, login?.ClientInfo.OpenID.tvalue]).toEqual([2, 'o1']);
    rooms.standUp(0, 2);
    gateway.wait(50);
    expect(gateway.messages.at(-1)?.seq).toBe(7);
  });

  it('refuses a room of another scene', () => {
    found({}, { SceneID: 1 });
    rooms.enterGameRoomBySceneID(3452, [], done);
    gateway.wait(100);
    expect([results, gateway.sockets.length]).toEqual([[2031], 1]);
  });

  it('closes the link when the server refuses the player, or says nothing', () => {
    answers[15801] = () => new gamesvr.CResponseLoginBZQPara().fill({ ResultID: 10602 });
    enter();
    expect([results, gateway.openLinks, rooms.ferrinManager?.svrID]).toEqual([[2060010602], 1, 0]);
    delete answers[15801];
    enter();
    gateway.wait(11000);
    expect([results, gateway.openLinks]).toEqual([[2060010602, 1004], 1]);
  });
});

describe('in a room', () => {
  it('asks a silent server whether it is there, and comes back to the same room', () => {
    enter();
    gateway.wait(10000);
    expect(sent().map(({ msgId }) => msgId)).toEqual([7601, 15801, 15812]);
    delete answers[15812];
    gateway.wait(10450);
    expect(eventIds()).toEqual([]);
    gateway.wait(200); // 10 times the 20 ms of the first answer, but at least 500
    expect(eventIds()).toEqual([3003, 3011, 3012]);
    expect(events.at(-1)?.[1]).toMatchObject({ type: 1, times: 1, loginRsp: { svrID: 3001 } });
    expect(sent().at(-1)?.read(new gamesvr.CRequestLoginBZQPara()).RoomID.tvalue).toBe(2);
  });

  it('comes back also when the link is lost again before the server has answered', () => {
    enter();
    const { [gamesvr.MSGID_C2S_BZQ_LOGIN]: login } = answers;
    delete answers[gamesvr.MSGID_C2S_BZQ_LOGIN];
    gateway.socket.lose();
    gateway.wait(1000);
    Object.assign(answers, { [gamesvr.MSGID_C2S_BZQ_LOGIN]: login });
    gateway.socket.lose();
    gateway.wait(1000);
    expect([eventIds(), gateway.openLinks]).toEqual([[3011, 3011, 3012], 2]);
  });

  it('comes back also when the player returns twice within a moment, whatever still waits to be sent', () => {
    enter();
    for (let between = 0; between <= 400; between += 40) {
      // As in the Android application
      Object.assign(rooms.ferrinManager ?? {}, { isDirectSend: false });
      rooms.reconnectNow();
      gateway.wait(between);
      rooms.reconnectNow();
      gateway.wait(1000);
      expect([between, eventIds().at(-1), gateway.openLinks]).toEqual([between, 3012, 2]);
    }
  });

  it('comes back also when the device has slept before the server could answer the entry', () => {
    const device = new RestingClock(gateway.clock);
    setClock(device);
    enter();
    answers[gamesvr.MSGID_C2S_BZQ_LOGIN] = () => {
      device.rest();
      return new gamesvr.CResponseLoginBZQPara().fill({ PlayerID: 7 });
    };
    const comeBack = () => {
      rooms.closeLink();
      rooms.reconnectNow();
      gateway.wait(1000);
    };
    comeBack();
    gateway.socket.isCut = true; // no link outlasts that
    gateway.wait(40000);
    answers[gamesvr.MSGID_C2S_BZQ_LOGIN] = () => new gamesvr.CResponseLoginBZQPara().fill({ PlayerID: 7 });
    device.goOn();
    gateway.wait(500); // until the game hears that it is in front again
    comeBack();
    expect(eventIds()).not.toContain(3013);
    expect(eventIds().at(-1)).toBe(3012);
  });

  it('hears nothing more of a seat or a room that the player leaves', () => {
    enter();
    rooms.sitDown(3, -1, -1, -1, [], done);
    rooms.standUp(0, 2);
    const seat = new gamesvr.CResponseSitDownBZQPara();
    push([15803, seat], [15815, new gamesvr.CNotifyGameDataBZQPara()]);
    gateway.wait(20);
    expect([results, eventIds()]).toEqual([[0], []]);
    enter();
    rooms.leaveGameRoom(() => rooms.enterGameRoomBySvrInfo(3001, 2));
    rooms.leaveGameRoom(); // the player has thought better of the next room
    gateway.wait(1000);
    expect(gateway.openLinks).toBe(1);
  });

  it('stays out when the account has entered elsewhere', () => {
    enter();
    push([15802, new gamesvr.CResponseLogoutBZQPara().fill({ LogoutReason: 3, ResultStr: 'elsewhere' })]);
    gateway.wait(20);
    gateway.socket.lose();
    gateway.wait(60000);
    expect(events).toEqual([[3103, { reason: 3, msg: 'elsewhere' }]]);
    expect([gateway.openLinks, rooms.isKicked()]).toEqual([1, true]);
  });

  it('leaves, also while the link is away', () => {
    enter();
    rooms.leaveGameRoom(done);
    gateway.wait(50);
    expect([results, gateway.openLinks]).toEqual([[0, 0], 1]);
    enter();
    gateway.accepts = (path) => path !== SERVER;
    gateway.socket.lose();
    gateway.wait(1000);
    rooms.leaveGameRoom(done);
    gateway.accepts = () => true;
    gateway.wait(60000);
    expect([results, eventIds(), gateway.openLinks]).toEqual([[0, 0, 0, 1001], [3011], 1]);
    // The server hears of it later.
    expect(lastSent(2)).toEqual([gamesvr.MSGID_C2S_BZQ_LOGIN, gamesvr.MSGID_C2S_BZQ_LOGOUT]);
  });

  it('has its farewell heard whatever links the player wants next', () => {
    enter();
    gateway.socket.isCut = true;
    rooms.leaveGameRoom(done);
    rooms.closeLink(); // the app comes back to the front before the lobby stands
    rooms.reconnectNow();
    gateway.accepts = (path) => path !== SERVER;
    rooms.enterGameRoomBySvrInfo(3001, 2); // and he never gets back there
    gateway.wait(100_000);
    gateway.accepts = () => true;
    gateway.wait(60_000);
    expect(lastSent(2)).toEqual([gamesvr.MSGID_C2S_BZQ_LOGIN, gamesvr.MSGID_C2S_BZQ_LOGOUT]);
  });

  it('does not say a late farewell once the player is in a room again, however he came in', () => {
    enter();
    gateway.accepts = (path) => path !== SERVER;
    gateway.socket.lose();
    gateway.wait(1000);
    rooms.leaveGameRoom(done);
    rooms.enterGameRoomBySvrInfo(3001, 2, [], done);
    gateway.wait(100);
    rooms.reconnectNow(); // the app comes back to the front while he is still entering
    gateway.accepts = () => true;
    gateway.wait(60000);
    expect(sent().map(({ msgId }) => msgId)).not.toContain(gamesvr.MSGID_C2S_BZQ_LOGOUT);
  });

  it('says a farewell that was lost before it enters another room, which else would lead back to the first', () => {
    enter();
    gateway.socket.lose();
    rooms.leaveGameRoom(() => rooms.enterGameRoomBySvrInfo(3001, 5, [], done));
    gateway.wait(1000);
    const steps = sent().flatMap((message) => {
      if (message.msgId === gamesvr.MSGID_C2S_BZQ_LOGOUT) return 'out';
      if (message.msgId !== gamesvr.MSGID_C2S_BZQ_LOGIN) return [];
      return message.read(new gamesvr.CRequestLoginBZQPara()).RoomID.tvalue;
    });
    expect([results, steps]).toEqual([
      [0, 0],
      [2, 2, 'out', 5],
    ]);
  });

  it('says a farewell that was lost twice before that, too, and hears nothing on the former link', () => {
    enter();
    gateway.socket.lose();
    const steps: unknown[] = [];
    let former: Received | undefined;
    gateway.onMessage = (message) => {
      if (message.path !== SERVER) return;
      const { msgId } = message;
      const answer = () => message.push(15814, wrapped([msgId, answers[msgId]!()]));
      if (msgId === gamesvr.MSGID_C2S_BZQ_LOGOUT) {
        steps.push('out');
        answer();
      } else if (msgId === gamesvr.MSGID_C2S_BZQ_LOGIN) {
        steps.push(message.read(new gamesvr.CRequestLoginBZQPara()).RoomID.tvalue);
        // A newer login ends the session on the link of the one before, whose answer is lost here.
        if (former) answer();
        former?.push(15814, wrapped([gamesvr.MSGID_C2S_BZQ_LOGOUT, new gamesvr.CResponseLogoutBZQPara()]));
        former = message;
      }
    };
    rooms.leaveGameRoom(() => rooms.enterGameRoomBySvrInfo(3001, 5, [], done));
    gateway.wait(20_000);
    expect([results, steps, eventIds()]).toEqual([[0, 0], [2, 2, 'out', 5], []]);
  });

  it('gives a late seat its time, and tells of it when it comes too late', () => {
    enter();
    rooms.sitDown(3, -1, -1, -1, [], done, 30000);
    gateway.wait(29900);
    expect(results).toEqual([0]);
    gateway.wait(1000);
    expect(results).toEqual([0, 1004]);
    const seat = new gamesvr.CResponseSitDownBZQPara().fill({ ResultID: 10810 });
    push([15803, seat]);
    gateway.wait(20);
    expect(eventIds()).toEqual([3100]);
    answers[15803] = () => seat;
    rooms.sitDown(3, -1, -1, -1, [], done);
    gateway.wait(50);
    expect(results).toEqual([0, 1004, 10810]);
  });

  it('sends the actions of the match', () => {
    enter();
    answers[15813] = () => new gamesvr.CResponsePlayBZQPara();
    expect(rooms._reqGameSoMsg(5, raw([1, 2, 3]), done)).toBe(0);
    gateway.wait(1000);
    const play = gateway.messages.at(-1)?.read(new gamesvr.CRequestPlayBZQPara());
    expect([...(play?.PlayData.tvalue ?? [])]).toEqual([1, 2, 3]);
    expect([events, results]).toEqual([[[3002, { gameMsgType: 5 }]], [0, 0]]);
    expect(rooms.getAvgSpeed()).toBe(182);
  });
});

describe('a wrapper', () => {
  it('holds several messages, whatever their outer lengths say', () => {
    enter();
    const body = wire(`00 02
      00 14 3D C4 00 01 00 00 30 39 00 00 00 00 00 00 00 06 00 00 00 00
      FF FF 3D C7 00 02 00 00 00 00 00 00 00 00 00 00 00 06 00 02 AA BB`);
    gateway.push(SERVER, 15814, raw(body));
    gateway.wait(20);
    expect(events).toEqual([[3004, { byteArray: Uint8Array.of(170, 187) }]]);
    gateway.push(SERVER, 15814, raw([...body.slice(0, -6), 0, 9, 0, 2, 170, 187]));
    gateway.wait(20);
    expect(eventIds()).toEqual([3004, 1006]);
  });

  it('gives what only the game knows to the game, and goes on', () => {
    enter();
    const heard: unknown[] = [];
    const Room = gamesvr.CNotifyGameEvent2ClientBZQPara;
    const roomEvents = new Room().fill({ GameEvent: [1, 2].map(() => new gamesvr.TGameEvent()) });
    QvGameSvrFerrin.registerGameSvrMsgCallback(15809, (record) => heard.push(record.GameEvent.tvalue.length));
    push([15852, raw([5])], [15809, roomEvents]);
    gateway.wait(20);
    expect(eventIds()).toEqual([1009, 3005, 3005]);
    expect(events[0]?.[1]).toMatchObject({ msgid: 15852, pos: 0 });
    expect(heard).toEqual([2]);
    QvGameSvrFerrin.unregisterGameSvrMsgCallback(15809);
  });

  it('waits while the framework is paused, and is replayed in its order', () => {
    enter();
    const data = (value: number) => new gamesvr.CNotifyGameDataBZQPara().fill({ GameData: [value] });
    cache.setPaused(true);
    rooms.pause(cache);
    push([15815, data(1)], [15815, data(2)]);
    push([15802, new gamesvr.CResponseLogoutBZQPara()]);
    gateway.wait(20);
    expect([events, cache.getCacheCount(), rooms.isKicked()]).toEqual([[], 3, true]);
    cache.setPaused(false);
    cache.replayWSMsgEvent();
    rooms.resume();
    expect(eventIds()).toEqual([3004, 3004, 3103]);
    expect(events[1]?.[1]).toEqual({ byteArray: Uint8Array.of(2) });
  });
});
