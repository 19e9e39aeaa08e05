import { beforeEach, expect, it } from 'vitest';
import { setClock } from '@/base/clock';
import { randomBytes } from '@/base/random';
import { QvByteArrayToHexStr } from '@/mirvo/codec';
import { QvPlayer } from '@/mirvo/core/QvPlayer';
import { eventManager } from '@/mirvo/event';
import { QvGameRoomManager } from '@/mirvo/gamesvr/QvGameRoomManager';
import { QvHallManager } from '@/mirvo/hall/QvHallManager';
import { QvMsgCacheBuffer } from '@/mirvo/net/QvMsgCacheBuffer';
import { platform } from '@/mirvo/platform';
import { MemorySocket } from '../memorySockets';
import { configuration } from '../mirvo/gateway';
import { testServers } from '../server/TestPlayer';

const SCENE = 3452;

let world: ReturnType<typeof testServers>;
let sockets: MemorySocket[];
let events: unknown[][];

beforeEach(() => {
  world = testServers();
  sockets = [];
  events = [];
  setClock(world.clock);
  platform.ping = () => {};
  platform.isOnline = () => true;
  platform.openSocket = (address) => {
    const socket = new MemorySocket(address, (path, link) => world.servers.connect(path, link));
    sockets.push(socket);
    return socket;
  };
  eventManager.removeAllListeners();
});

/** A player with a ticket, in the lobby. */
function join(openId: string) {
  const { accounts } = world.servers;
  const { uin } = accounts.create(8, openId);
  const [ticket, key] = [randomBytes(24), randomBytes(16)];
  accounts.change([uin], (account) => {
    account.ticket = QvByteArrayToHexStr(ticket);
    account.bodyKey = QvByteArrayToHexStr(key);
  });
  const player = Object.assign(new QvPlayer(452, 64), { uin, openid: openId, accounttype: 8 });
  player.authSTByteArray = ticket;
  player.encKeyByteArray = key;
  const config = configuration();
  const hall = new QvHallManager(player, config);
  const rooms = new QvGameRoomManager(hall, player, config, new QvMsgCacheBuffer());
  hall.connectHall((result) => result === 0 && hall.notifyPlayerLogin());
  world.clock.advance(100);
  return { hall, rooms, player };
}

it('enters a room of its stake, sits down, and comes back to the same seat', () => {
  const { hall, rooms } = join('ann');
  const results: unknown[] = [];
  for (const id of [3011, 3012, 3013]) {
    eventManager.addListener<{ type: number }>(id, (_, { data }) => events.push([id, data.type]));
  }
  rooms.enterGameRoomBySceneID(SCENE, [], (result, reply) => results.push([result, reply?.svrID]));
  world.clock.advance(200);
  expect(results).toEqual([[0, 3001]]);
  rooms.sitDown(3, -1, -1, -1, [], (result) => results.push(result), 30000);
  world.clock.advance(30000);
  expect(results).toEqual([[0, 3001], 0]);

  // The device was away; the game comes back to the front.
  for (const socket of sockets) socket.isCut = true;
  hall.enterInterrupt();
  world.clock.advance(5000);
  hall.leaveInterrupt();
  rooms.closeLink();
  rooms.reconnectNow();
  world.clock.advance(200);
  expect(events).toEqual([
    [3011, 0],
    [3011, 1],
    [3012, 0],
    [3012, 1],
  ]);
  rooms.queryGameSvrInfo((result) => results.push(result));
  hall.queryPlayerLockState((result, reply) => results.push([result, reply?.IsLocked.tvalue]));
  world.clock.advance(200);
  expect(results.slice(2)).toEqual([0, [0, 1]]);
  expect(world.errors).toEqual([]);
});
