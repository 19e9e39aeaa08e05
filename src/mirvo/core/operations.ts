import type { QvStruct } from '@/records';

/** Gets 0 and the answer, or the reason why there is none, with what came with it. */
// biome-ignore lint/suspicious/noExplicitAny: each request has an answer of its own, which its caller knows
export type Done<Answer = any> = (result: number, answer?: Answer) => void;

/** Further pieces of a request to the game server, each a `TTLVUNIT`. */
export type Pieces = readonly QvStruct[];
