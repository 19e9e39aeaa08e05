import { afterEach, beforeEach, expect, it } from 'vitest';
import { LoginChannel, LoginType } from '@/mirvo/const/account';
import { QvCore } from '@/mirvo/core/QvCore';
import { QvPlayer } from '@/mirvo/core/QvPlayer';
import { EVENT_ID, eventManager } from '@/mirvo/event';
import '@/mirvo/gamesvr';
import { openFrame } from '@/protocol/frame';
import { QvBuffer } from '@/records';
import { GameServers } from '../gameServers';
import { time } from '../harness';

const SCENE = 3452;

let game: GameServers;
let core: QvCore;
/** What the client has sent, oldest first. */
let sent: { link: string; id: number; seq: number; msgSeq: number; destination: number; at: number }[];
let events: unknown[][];
let results: unknown[];

beforeEach(() => {
  game = new GameServers();
  core = new QvCore();
  core.initialize(452, { customBootArgs: { eLoginChannel: LoginChannel.ovra } });
  core.reloadQvConfigFiles();
  [sent, events, results] = [[], [], []];
  eventManager.addListener<{ ferrin: { url: string }; buffer: Uint8Array<ArrayBuffer> }>(
    EVENT_ID.EVENT_ID_INNER_FERRIN_CONNECT_SEND,
    (_target, { data: { ferrin, buffer } }) => {
      const { head, message } = openFrame(
        QvBuffer.fromUint8Array(buffer),
        () => core.playerInfo.encKeyByteArray,
      );
      const link = ferrin.url.replace(/.*\//, '');
      if (link !== 'hall' && !link.startsWith('gamesvr')) return;
      sent.push({
        link,
        id: message.MsgID.tvalue,
        seq: head.Seq.tvalue,
        msgSeq: message.MsgSeq.tvalue,
        destination: message.DstFE.tvalue,
        at: time.elapsed(),
      });
    },
  );
  for (const id of [2011, 3003, 3011, 3012, 3013, 3103]) {
    eventManager.addListener<{ type?: number }>(id, (_target, { data }) => events.push([id, data?.type]));
  }
});

afterEach(() => {
  core.exitGame();
  core.gameRoomManager.closeLink();
  eventManager.removeAllListeners();
  expect(game.errors).toEqual([]);
});

function login(device = 'phone'): void {
  const body = JSON.stringify({ kind: 'guest', device });
  const loginInfo = JSON.parse(game.ask({ url: '/host/login', method: 'POST', body }).text ?? '');
  core.loginGame(LoginType.ovra, (result) => results.push([result, events.length]), { loginInfo });
  time.advance(500);
}

/** Takes a seat at a table that is filled with computer players. */
function sitDown(): void {
  core.enterGameRoomBySceneID(SCENE, [], (result) => results.push(result));
  time.advance(500);
  core.sitDown(3, -1, -1, -1, [], (result) => results.push(result), 30000);
  time.advance(30000);
}

const idsOn = (link: string) => sent.filter((frame) => frame.link === link).map(({ id }) => id);
/** The newest socket to the hall or to the game server. */
const socketTo = (link: string) => game.sockets.findLast(({ address }) => address.endsWith(`/${link}`));
/** Those of the log service belong to nobody here. */
const links = () => game.sockets.filter(({ address }) => /\/(hall|gamesvr\.\d+)$/.test(address));
const openLinks = () => links().filter((socket) => socket.isOpen()).length;

it('tells the hall who is there, and that he goes', () => {
  login();
  const [first] = sent;
  expect(first).toMatchObject({ link: 'hall', id: 14700, seq: 2, msgSeq: 1000, destination: 147 });
  expect([results, events]).toEqual([[[0, 0]], [[2011, undefined]]]);
  time.advance(60000);
  const hello = sent.find(({ id }) => id === 14702);
  expect(hello?.at).toBe(first?.at ? first.at + 60000 : 0);
  core.logoutGame(() => results.push('out'));
  time.advance(99);
  expect([sent.at(-1)?.id, openLinks()]).toEqual([14701, 0]);
  time.advance(60000);
  expect([openLinks(), links().length, results.at(-1)]).toEqual([0, 1, 'out']);
});

it('opens the hall anew when it answers one request no more', () => {
  login();
  socketTo('hall')!.isCut = true;
  core.queryPlayerLockState((result) => results.push(result));
  time.advance(9900);
  core.queryPlayerLockState((result) => results.push(result));
  time.advance(1500);
  expect(results.slice(1)).toEqual([1004, 1017]);
  expect(events.slice(1)).toEqual([
    [3011, 0],
    [3012, 0],
  ]);
  expect(idsOn('hall').filter((id) => id === 14700)).toHaveLength(2);
});

it('comes back to the same seat when the application was away', () => {
  login();
  sitDown();
  const room = sent.filter(({ link }) => link === 'gamesvr.3001');
  expect(room.slice(0, 2)).toMatchObject([
    { id: 7601, seq: 2 },
    { id: 15801, seq: 3 },
  ]);
  expect(results.slice(1)).toEqual([0, 0]);

  for (const socket of game.sockets) socket.isCut = true;
  core.enterInterrupt();
  time.advance(5000);
  [sent, events, results] = [[], [], []];
  core.leaveInterrupt();
  core.closeAndReConnectToGameSvr((result) => results.push(result));
  time.advance(500);
  core.queryGameSvrInfo((result) => results.push(result));
  core.queryPlayerLockState((result, reply) => results.push([result, reply?.IsLocked.tvalue]));
  time.advance(500);
  expect(idsOn('gamesvr.3001').filter((id) => id !== 15813)).toEqual([7601, 15801, 15806]);
  expect(events).toEqual([
    [3011, 0],
    [3011, 1],
    [3012, 0],
    [3012, 1],
  ]);
  expect([results, openLinks()]).toEqual([[0, 0, [0, 1]], 2]);
});

it('stays out of a room that it has left in the background, though the answer takes long', () => {
  login();
  sitDown();
  game.lineDelay = 1000;
  core.leaveGameRoom((result) => results.push(result));
  time.advance(900);
  core.closeAndReConnectToGameSvr();
  time.advance(5000);
  expect([results.at(-1), openLinks()]).toEqual([0, 1]);
});

it('notices a silent game server, and returns', () => {
  login();
  sitDown();
  events = [];
  socketTo('gamesvr.3001')!.isCut = true;
  time.advance(25000);
  expect(events).toEqual([
    [3003, 1],
    [3011, 1],
    [3012, 1],
  ]);
});

it('stays out of the room that the player has entered elsewhere', () => {
  login();
  sitDown();
  events = [];
  const other = new QvCore();
  other.initialize(452);
  QvPlayer.copyFromObject(other.playerInfo, core.playerInfo);
  other.reloadQvConfigFiles();
  other.enterGameRoomBySvrInfo(3001, core.gameRoomManager.ferrinManager!.roomID);
  time.advance(60000);
  expect(events.filter(([id]) => id !== 3003)).toEqual([[3103, undefined]]);
  expect([core.gameRoomManager.isKicked(), other.gameRoomManager.ferrinManager?.isOpen()]).toEqual([
    true,
    true,
  ]);
  other.gameRoomManager.closeLink();
});
