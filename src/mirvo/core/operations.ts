import type { QvBuffer, QvStruct, StructClass } from '../xerl';

/** Gets 0 and the answer, or the reason why there is none, with what came with it. */
// biome-ignore lint/suspicious/noExplicitAny: each request has an answer of its own, which its caller knows
export type Done<Answer = any> = (result: number, answer?: Answer) => void;

/** Further pieces of a request to the game server, each a `TTLVUNIT`. */
export type Pieces = readonly QvStruct[];

/** Reads a message of the hall from where it begins. */
export type NoticeCallback = (link: unknown, buffer: QvBuffer, position: number) => unknown;

/** What the hall link does for the game. Each call gives 0 when it was sent, -1 when there is no link. */
export interface HallOperations {
  /** `head` names the message and its server; the answer is read into `reply`, or into a new record of that class. */
  sendHallMessage(
    head: QvStruct,
    request: QvStruct,
    reply?: QvStruct | StructClass,
    done?: Done,
    cacheTime?: number,
  ): number;
  /** Where the player is held, if anywhere: the answer's `IsLocked`, `LockType`, `LockSvrID`, `LockRoomID`. */
  queryPlayerLockState(done?: Done): number;
  unlock(lockType: number, serverId: number, roomId: number, done?: Done): number;
  /** Hands over every message of an id that the hall sends by itself; a second callback takes the first one's place. */
  registerMsgCallback(messageId: number, take: NoticeCallback): void;
  /** Asks for a box of mails. `decode` reads each part of the answer; the objects that it gives are joined. */
  fetchUserMails(
    serviceTag: number,
    supportedVersion: number,
    decode: (part: never) => object,
    done: Done,
    state?: number,
  ): number;
  /** Gives mails another state. */
  reqOperateGroupMsg(mailIds: readonly number[], state: number, done: Done, reserved?: number): number;
  /** Tells the statistics what the player did: a kind of report, a subtype, and up to ten values. */
  notifySNSReport(type: number, subtype: number, ...values: (string | number)[]): number;
}

/** What the game-server link does for the game. */
export interface RoomOperations {
  /** Finds a room of the stake and enters it; `options` choose among such rooms. */
  enterGameRoomBySceneID(sceneId: number, pieces?: Pieces, done?: Done, options?: object): number;
  enterGameRoomBySvrInfo(serverId: number, roomId: number, pieces?: Pieces, done?: Done): number;
  leaveGameRoom(done?: Done): number;
  /** `flag` adds up values of `ESDF`; -1 lets the server choose; `timeout` in ms. */
  sitDown(
    flag: number,
    roomId: number,
    tableId: number,
    seatId: number,
    pieces?: Pieces,
    done?: Done,
    timeout?: number,
  ): number;
  standUp(flag: number, roomId: number, done?: Done): number;
  ready(mode: number, roomId: number, tableId: number, pieces?: Pieces, done?: Done): number;
  reqTalkOnTable(
    toUin: number,
    tableId: number,
    type: number,
    talkId: number,
    text: string,
    done?: Done,
    targetUin?: number,
    extraFlags?: number,
  ): number;
  /** Asks for the match as it stands. */
  queryGameSvrInfo(done?: Done): number;
}
