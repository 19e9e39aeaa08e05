// What one player can do who wants to stop all others. Each goes on until its process ends.
import { Agent, request as httpRequest } from 'node:http';
import { connect, type Socket } from 'node:net';
import { WebSocket } from 'ws';
import { randomInt } from '@/base/random';
import * as svr from '@/protocol/gamesvr';
import { CHATSVR_CHANNEL_TYPE } from '@/protocol/lobby/chat';
import {
  CNotifyUpdatePlatFriendListMsgPara,
  CReqFetchFriendListMsgPara,
  FRIEND_TYPE,
  MAX_PLAT_FRIEND_NUM,
} from '@/protocol/lobby/friends';
import { CReqUpdateClientBufferMsgPara } from '@/protocol/lobby/personalInfo';
import {
  CReqBatchPresentBeanMsgPara,
  CReqFetchRankDataMsgPara,
  TARVO_RANK_MAX_FETCH_PLAYER_NUM,
} from '@/protocol/lobby/ranking';
import { msgid } from '@/protocol/msgid';
import { CVarnokHello } from '@/protocol/platform/appStatus';
import { CReqGenerateDate, CReqQueryDateByDateStr } from '@/protocol/platform/dateSvr';
import type { QvProtocol, QvStruct } from '@/records';
import { paths } from '../../server/http/urlConfig';
import { worldLine } from '../../tests/server/worldLine';
import { hallFrame, type KnownPlayer } from './hallFrame';

export interface Attacker {
  port: number;
  player: KnownPlayer;
  /** Others who do as he says; the first one is the friend of all. */
  guests: KnownPlayer[];
  /** The address that he comes from. */
  home: string;
}

/** Ms after which somebody comes again who was thrown out: a flood of links is for a firewall to stop. */
export const AGAIN = 5000;
const BURST = 300;
/** A proxy that the servers trust: it can name any address as that of a player. */
export const PROXY = '127.4.0.1';
const LONG = 8_000_000;
const names = (count: number) => Array.from({ length: count }, (_, i) => `player ${i}`);

type Message = QvProtocol | { msgid: number; record: QvStruct };

/** Sends these messages as fast as it can, and comes again when it is thrown out. */
const flood =
  (path: string, ...messages: Message[]) =>
  ({ port, player, home }: Attacker) => {
    const frames = messages.map((message) =>
      hallFrame(player, message.msgid, 2, 'record' in message ? message.record : message),
    );
    const come = () => {
      const socket = new WebSocket(`ws://127.0.0.1:${port}${path}`, { localAddress: home });
      const send = () => {
        if (socket.readyState !== WebSocket.OPEN) return;
        for (let i = 0; i < BURST; i++) socket.send(frames[i % frames.length] as Uint8Array);
        setTimeout(send, 1000);
      };
      socket.on('open', send);
      socket.on('error', () => {}).on('close', () => setTimeout(come, AGAIN));
    };
    come();
  };

/** Has each guest say the same again and again, no faster than the servers allow. */
const chorus =
  (count: number, pause: number, messageOf: (attacker: Attacker) => Message | (() => Message)) =>
  (attacker: Attacker) => {
    const made = messageOf(attacker);
    const message = typeof made === 'function' ? made : () => made;
    const { port, guests, home } = attacker;
    const come = (guest: KnownPlayer) => {
      const socket = new WebSocket(`ws://127.0.0.1:${port}/hall`, { localAddress: home });
      const send = () => {
        if (socket.readyState !== WebSocket.OPEN) return;
        const said = message();
        socket.send(hallFrame(guest, said.msgid, 2, 'record' in said ? said.record : said));
        setTimeout(send, pause);
      };
      socket.on('open', send);
      socket.on('error', () => {}).on('close', () => setTimeout(() => come(guest), AGAIN));
    };
    for (const guest of guests.slice(1, count + 1)) come(guest);
  };

/** Has all guests write to their friend, who says a word now and then. */
const writeToSilentFriend = (attacker: Attacker) => {
  const [friend] = attacker.guests;
  if (!friend) return;
  const { E_CHATSVR_CHANNEL_TYPE_P2P: ChannelType } = CHATSVR_CHANNEL_TYPE;
  const letter = worldLine('x'.repeat(700)).fill({ Message: { ChannelType, DstUin: friend.uin } });
  chorus(99, 1000, () => letter)(attacker);
  const socket = new WebSocket(`ws://127.0.0.1:${attacker.port}/hall`, { localAddress: attacker.home });
  const say = () =>
    socket.readyState === WebSocket.OPEN && socket.send(hallFrame(friend, CVarnokHello.MsgID));
  socket.on('error', () => {}).on('open', say);
  setInterval(say, 20_000);
};

/** Holds so many links without a login, and sends what only keeps them open; from a block of addresses, or his own. */
const holdLinks =
  (count: number, pings: number, path: string, block?: string) =>
  ({ port, home }: Attacker) => {
    const come = (place: number) => {
      const headers = { 'x-forwarded-for': `${block}:${place.toString(16)}::1` };
      const from = block ? { localAddress: PROXY, headers } : { localAddress: home };
      const socket = new WebSocket(`ws://127.0.0.1:${port}${path}`, from);
      const send = () => {
        if (socket.readyState !== WebSocket.OPEN) return;
        for (let i = 0; i < pings; i++) socket.ping();
        setTimeout(send, 2000);
      };
      socket.on('open', send);
      socket.on('error', () => {}).on('close', () => setTimeout(() => come(place), AGAIN));
    };
    for (let place = 0; place < count; place++) setTimeout(() => come(place), 5 * place);
  };

/** Keeps so many connections going that send a text, and comes again with each that has ended. */
const hold =
  (count: number, text: (attacker: Attacker) => string | Buffer, answered: (socket: Socket) => void) =>
  (attacker: Attacker) => {
    const come = () => {
      const socket = connect({ port: attacker.port, host: '127.0.0.1', localAddress: attacker.home });
      socket.on('connect', () => socket.write(text(attacker)));
      socket.on('readable', () => answered(socket));
      socket.on('error', () => {}).on('close', () => setTimeout(come, AGAIN));
    };
    for (let i = 0; i < count; i++) come();
  };

const leave = (socket: Socket) => void socket.destroy();
const readAll = (socket: Socket) => void socket.read();
const readNothing = () => {};

/** Keeps so many requests going that are never finished, or ask for too much. */
const request = (count: number, head: (attacker: Attacker) => string, body = '') =>
  hold(count, (attacker) => `${head(attacker)}\r\nhost: localhost\r\n${body}`, leave);

/** Asks for an address so often at once on each of its links. */
const ask = (count: number, times: number, address: string, answered: (socket: Socket) => void) =>
  hold(count, () => `GET ${address} HTTP/1.1\r\nhost: localhost\r\n\r\n`.repeat(times), answered);

const REPORTS = '/NewVarnokFerrin:443';
const openReports = [
  `GET ${REPORTS} HTTP/1.1`,
  'host: localhost',
  'connection: upgrade',
  'upgrade: websocket',
  'sec-websocket-version: 13',
  'sec-websocket-key: dGhlIHNhbXBsZSBub25jZQ==',
  '\r\n',
].join('\r\n');
/** One read of the servers holds thousands of messages that say nothing. */
const nothings = Buffer.concat([
  Buffer.from(openReports),
  ...Array<Buffer>(10_000).fill(Buffer.from([0x82, 0x80, 0, 0, 0, 0])),
]);

/** Sends one request after the other, as fast as they are answered. */
const repeat =
  (count: number, address: string, body?: () => unknown) =>
  ({ port, home }: Attacker) => {
    const agent = new Agent({ keepAlive: true, maxSockets: count });
    const next = () => {
      const options = { port, agent, path: address, localAddress: home, method: body ? 'POST' : 'GET' };
      const asked = httpRequest(options, (answer) => {
        const isRefused = answer.statusCode === 429;
        answer.resume().on('end', () => setTimeout(next, isRefused ? 100 : 0));
      });
      asked.on('error', () => setTimeout(next, AGAIN)).end(body && JSON.stringify(body()));
    };
    for (let i = 0; i < count; i++) next();
  };

/** Opens one link after the other to the tables, all by the same login, and keeps them. */
const openLinks =
  (count: number) =>
  ({ port, player, home }: Attacker) => {
    const hello = hallFrame(player, svr.MSGID_C2S_BZQ_HELLO);
    const come = () => {
      const socket = new WebSocket(`ws://127.0.0.1:${port}/gamesvr.3001`, { localAddress: home });
      socket.on('open', () => socket.send(hello));
      socket.on('error', () => {}).on('close', () => setTimeout(come, AGAIN));
    };
    for (let i = 0; i < count; i++) come();
  };

const lengthOf = (text: string) => `content-length: ${text.length}\r\n\r\n${text}`;
const proof = JSON.stringify({ a1: 'A'.repeat(342), a2: 'A'.repeat(342), a3: 'A'.repeat(342) });

export const attacks: Readonly<Record<string, (attacker: Attacker) => void>> = {
  'names hundreds of friends, and asks for all': flood(
    '/hall',
    new CNotifyUpdatePlatFriendListMsgPara().fill({ PlatOpenID: names(MAX_PLAT_FRIEND_NUM) }),
    new CNotifyUpdatePlatFriendListMsgPara(),
    new CReqFetchFriendListMsgPara().fill({ FriendType: FRIEND_TYPE.FRIEND_TYPE_PLAT, FetchNum: 50 }),
  ),
  'ranks hundreds of players': flood(
    '/hall',
    new CReqFetchRankDataMsgPara().fill({
      RankPlayerOpenID: names(TARVO_RANK_MAX_FETCH_PLAYER_NUM),
      RankPlayerAccountType: Array(TARVO_RANK_MAX_FETCH_PLAYER_NUM).fill(8),
      RspPlayerNum: 80,
    }),
  ),
  'has a hundred guests rank each other': chorus(99, 170, ({ guests }) =>
    new CReqFetchRankDataMsgPara().fill({
      RankPlayerOpenID: guests.slice(0, 80).map(({ openId }) => openId),
      RankPlayerAccountType: Array(80).fill(8),
      RspPlayerNum: 80,
    }),
  ),
  'has twenty guests talk to the world': chorus(20, 1000, () => worldLine('buy my coins')),
  'has a hundred guests try the numbers of rooms': chorus(99, 60, () => () => ({
    msgid: msgid.ID_C2S_QUERY_DATE_BY_ID,
    record: new CReqQueryDateByDateStr().fill({ DateStr: String(randomInt(100_000, 999_999)) }),
  })),
  'has a hundred guests write to a silent friend': writeToSilentFriend,
  'sends pings over a thousand links': holdLinks(1000, 100, REPORTS),
  'holds places from a block of addresses': holdLinks(2000, 1, REPORTS, '2001:db8:77'),
  'says nothing ten thousand times at once': hold(1000, () => nothings, readAll),
  'talks without end': flood('/hall', worldLine('x'.repeat(150))),
  'sends presents to everybody': flood(
    '/hall',
    new CReqBatchPresentBeanMsgPara().fill({ DstUin: Array.from({ length: 32 }, (_, i) => 10_100 + i) }),
  ),
  'opens rooms for friends': flood('/hall', {
    msgid: msgid.ID_C2S_GENERATE_DATE,
    record: new CReqGenerateDate().fill({ SceneID: 22452, Reserve: [1, 2, 0xf4, 1, 0, 0] }),
  }),
  'sits down and gets up': flood(
    '/gamesvr.3001',
    new svr.CRequestLoginBZQPara().fill({ RoomID: 1 }),
    new svr.CRequestSitDownBZQPara().fill({ SitDownFlag: 3 }),
    new svr.CRequestStandUpBZQPara(),
  ),
  'saves what he has without end': flood(
    '/hall',
    ...['one', 'other'].map((text) =>
      new CReqUpdateClientBufferMsgPara().fill({ ClientBuffer: new TextEncoder().encode(text.repeat(500)) }),
    ),
  ),
  'wants every link for himself': openLinks(500),
  'breaks off all downloads': ask(50, 1, '/song.mp3', leave),
  'asks for a thousand pages at once': ask(20, 1000, '/', readAll),
  'asks for songs and hears none': ask(30, 400, '/song.mp3', readNothing),
  'asks for what cannot be read': ask(20, 1000, '/%', readAll),
  'asks for one page after the other': repeat(100, '/'),
  'makes one player after the other': repeat(20, '/host/login', () => ({
    kind: 'guest',
    device: `${Math.random()}`,
  })),
  'tells of errors without end': repeat(20, `/grelm/grelm?uin=1&level=4&msg=${'x'.repeat(900)}`),
  'never ends his uploads': request(
    200,
    ({ player }) => `POST /varnok/cgi-bin/Varnok/Varnok_TransFile?uin=${player.uin} HTTP/1.1`,
    `content-length: ${LONG}\r\n\r\n${'x'.repeat(LONG - 1)}`,
  ),
  'never ends his questions': request(2000, () => 'GET / HTTP/1.1'),
  'shows false proofs': request(50, () => `POST ${paths.safeLogin} HTTP/1.1`, lengthOf(proof)),
};
