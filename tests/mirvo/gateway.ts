import { setClock } from '@/base/clock';
import { seededRandom, setRandomSource } from '@/base/random';
import { SteppedClock } from '@/base/SteppedClock';
import { QvPlayer } from '@/mirvo/core/QvPlayer';
import { eventManager } from '@/mirvo/event';
import { QvHallManager } from '@/mirvo/hall/QvHallManager';
import { mirvo } from '@/mirvo/head';
import type { QvFerrinConnection } from '@/mirvo/net/QvFerrinConnection';
import { netStateManager } from '@/mirvo/net/QvNetStateChecker';
import { platform } from '@/mirvo/platform';
import { QvJsIniConfigFile } from '@/mirvo/storage/QvJsIniConfigFile';
import { buildFrame, openFrame } from '@/protocol/frame';
import { ACCOUNT_TYPE, CSHead, MsgHead, QvLen } from '@/protocol/heads';
import { fixed, QvBuffer, QvStruct, record, u8 } from '@/records';
import { type Accept, MemorySocket, type ServerLink } from '../memorySockets';

/** Of all messages, in ms. */
const delay = 10;

export const player = {
  uin: 123456,
  dialogID: -4,
  authSTByteArray: [0x11, 0x22, 0x33, 0x44],
  encKeyByteArray: Array.from({ length: 16 }, (_, index) => index),
};

/** A message as the gateway reads it. */
export interface Received {
  path: string;
  msgId: number;
  seq: number;
  msgSeq: number;
  destination: number;
  read<Message extends QvStruct>(record: Message): Message;
  /** Sends back under the same number, and under the same message id unless told otherwise. */
  reply(body: QvStruct, msgId?: number): void;
  /** Sends back on the same link, as if nobody had asked. */
  push(msgId: number, body: QvStruct): void;
}

/** The far end of all sockets that are opened while it stands; a quiet logger and a clock of its own go with it. */
export class Gateway {
  readonly clock = new SteppedClock(1710493503_000);
  /** Every socket ever opened, the newest last. */
  readonly sockets: MemorySocket[] = [];
  readonly messages: Received[] = [];
  /** Whether a link to the path is taken. */
  accepts: (path: string) => boolean = () => true;
  onMessage: (message: Received) => void = () => {};
  /** How long a socket takes to open, in ms. */
  openDelay = () => delay;
  private readonly links = new Map<string, ServerLink>();

  constructor(seed = 1) {
    setClock(this.clock);
    setRandomSource(seededRandom(seed));
    const quiet = () => {};
    mirvo.logger = { debug: quiet, info: quiet, warn: quiet, error: quiet };
    platform.ping = quiet;
    platform.isOnline = () => true;
    eventManager.removeAllListeners();
    netStateManager.start();
    platform.openSocket = (address) => {
      const accept: Accept = (path, link) => this.accept(path, link);
      const socket = new MemorySocket(address, accept, () => delay, this.openDelay());
      this.sockets.push(socket);
      return socket;
    };
  }

  get socket(): MemorySocket {
    return this.sockets.at(-1) as MemorySocket;
  }

  /** How many links stand or are being opened. */
  get openLinks(): number {
    return this.sockets.filter(({ readyState }) => readyState <= 1).length;
  }

  /** Message ids in the order of their arrival. */
  get msgIds(): number[] {
    return this.messages.map(({ msgId }) => msgId);
  }

  wait(ms: number): void {
    this.clock.advance(ms);
  }

  /** Sends a message that nobody asked for. */
  push(path: string, msgId: number, body: QvStruct): void {
    this.send(this.links.get(path), 0, msgId, body);
  }

  sendBytes(path: string, bytes: Uint8Array<ArrayBuffer>): void {
    this.links.get(path)?.send(bytes);
  }

  private accept(path: string, link: ServerLink) {
    if (!this.accepts(path)) return undefined;
    this.links.set(path, link);
    return { receive: (bytes: Uint8Array<ArrayBuffer>) => this.receive(path, link, bytes), closed: () => {} };
  }

  private receive(path: string, link: ServerLink, bytes: Uint8Array<ArrayBuffer>): void {
    const { head, message, buffer, position } = openFrame(
      QvBuffer.fromUint8Array(bytes),
      () => player.encKeyByteArray,
    );
    const [seq, msgId] = [head.Seq.tvalue, message.MsgID.tvalue];
    const received: Received = {
      path,
      msgId,
      seq,
      msgSeq: message.MsgSeq.tvalue,
      destination: message.DstFE.tvalue,
      read(record) {
        record.decodeFromBuffer(buffer, position);
        return record;
      },
      reply: (body, id = msgId) => this.send(link, seq, id, body),
      push: (id, body) => this.send(link, 0, id, body),
    };
    this.messages.push(received);
    this.onMessage(received);
  }

  private send(link: ServerLink | undefined, seq: number, msgId: number, body: QvStruct): void {
    const head = new CSHead().fill({ Ver: 1, Seq: seq, Uin: player.uin });
    const message = new MsgHead().fill({ MsgID: msgId, MsgType: 1 });
    link?.send(buildFrame(head, message, body, player.encKeyByteArray));
  }
}

/** Opens a link that nobody reopens. */
export function open(link: QvFerrinConnection, gateway: Gateway, url = 'ws://localhost/hall'): void {
  link.connect(url);
  gateway.wait(20);
}

/** The player with whose keys the gateway reads. */
export function newPlayer(): QvPlayer {
  const { authSTByteArray, encKeyByteArray } = player;
  const keys = {
    authSTByteArray: Uint8Array.from(authSTByteArray),
    encKeyByteArray: Uint8Array.from(encKeyByteArray),
  };
  return Object.assign(new QvPlayer(452, 64), {
    uin: player.uin,
    openid: 'o1',
    accounttype: ACCOUNT_TYPE.ovra,
    ...keys,
  });
}

/** Both gateways are on this machine. */
export function configuration(): QvJsIniConfigFile {
  const config = new QvJsIniConfigFile('mirvojs.ini', {});
  config.updateAddress(ACCOUNT_TYPE.ovra, '', '', 'localhost', 'localhost');
  return config;
}

/** Bytes as a message. */
export function raw(bytes: ArrayLike<number>): QvStruct {
  const Raw = record('Raw', { Bytes: fixed(u8, bytes.length) });
  return new Raw().fill({ Bytes: [...Array.from(bytes)] });
}

/** What a game server sends: messages with their ids, wrapped into one. */
export function wrapped(...messages: [msgId: number, body: QvStruct][]): QvStruct {
  const elements = messages.flatMap(([msgId, body]) => {
    const size = body.getCurrentSize() + 2;
    const head = new MsgHead().fill({ MsgID: msgId, MsgType: 1 });
    return [new QvLen().fill({ Len: size + 16 }), head, new QvLen().fill({ Len: size }), body];
  });
  const count = new QvLen().fill({ Len: messages.length });
  return raw(QvStruct.getStructsEncodedBuffer(count, ...elements).bytes);
}

/** Opens the lobby's link, as a login does. */
export function openHall(gateway: Gateway, who: QvPlayer): QvHallManager {
  const hall = new QvHallManager(who, configuration());
  hall.connectHall((result) => result === 0 && hall.notifyPlayerLogin());
  gateway.wait(50);
  return hall;
}
