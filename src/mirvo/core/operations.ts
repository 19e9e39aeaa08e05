import type { QvStruct } from '@/records';
import type { QvGameRoomManager } from '../gamesvr/QvGameRoomManager';
import type { QvHallManager } from '../hall/QvHallManager';

/** Gets 0 and the answer, or the reason why there is none, with what came with it. */
// biome-ignore lint/suspicious/noExplicitAny: each request has an answer of its own, which its caller knows
export type Done<Answer = any> = (result: number, answer?: Answer) => void;

/** Further pieces of a request to the game server, each a `TTLVUNIT`. */
export type Pieces = readonly QvStruct[];

/** What the managers' operations, and the services behind the hall, are asked with. */
export type HallAsk<Name extends Operation<QvHallManager>> = Parameters<QvHallManager[Name]>;
export type RoomAsk<Name extends Operation<QvGameRoomManager>> = Parameters<QvGameRoomManager[Name]>;
export type Ask<Service> = Service extends (hall: QvHallManager, ...ask: infer Args) => unknown
  ? Args
  : never;

type Operation<Manager> = {
  [Name in keyof Manager]: Manager[Name] extends (...ask: never[]) => unknown ? Name : never;
}[keyof Manager];
