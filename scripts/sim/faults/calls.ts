/** Whom the game asks for something, or leaves something with. */
export type Other = 'files' | 'store' | 'web' | 'hall' | 'room' | 'host';

/** How each of them can fail the game. */
export const failures = {
  files: ['late'],
  store: ['full'],
  web: ['refused', 'broken', 'not ours', 'unheard', 'late', 'silent'],
  hall: ['broken', 'unheard', 'cut', 'late'],
  room: ['unheard', 'cut', 'late'],
  host: ['late', 'silent'],
} as const satisfies Record<Other, readonly string[]>;

export type Failure = (typeof failures)[Other][number];

/** One call of the game: to whom, for what, and the how many-th of this kind since the watch began. */
export interface Call {
  to: Other;
  name: string;
  time: number;
}

/** What is sent by the way and answered by nobody: nothing can come of it. */
const IDLE = /EventTracking|NuboEvent|SetUserProperty|SetScreenName|grelm|Support_Interface/;

const keyOf = ({ to, name, time }: Call) => `${to} ${name} ${time}`;

/** All that the game asks of others passes here; one call can be made to fail. */
export const calls = {
  /** Since the watch began, in their order. */
  seen: [] as Call[],
  planned: undefined as { key: string; failure: Failure } | undefined,
  hasStruck: false,

  /** Begins a new watch; with a plan, that call goes wrong. */
  watch(call?: Call, failure?: Failure): void {
    calls.seen = [];
    calls.hasStruck = false;
    calls.planned = call && failure && { key: keyOf(call), failure };
  },

  /** The game calls somebody; gives what is to go wrong, if anything is. */
  note<To extends Other>(to: To, name: string): (typeof failures)[To][number] | undefined {
    if (IDLE.test(name)) return undefined;
    const time = calls.seen.filter((call) => call.to === to && call.name === name).length;
    const call = { to, name, time };
    calls.seen.push(call);
    if (calls.planned?.key !== keyOf(call)) return undefined;
    calls.hasStruck = true;
    return calls.planned.failure as (typeof failures)[To][number];
  },
};
