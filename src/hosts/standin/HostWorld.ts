import type { TextStore } from '@/base/storage';

/** Asks the local server, which knows the hosts' players. Rejects when nobody answers. */
export type Ask = (method: 'GET' | 'POST', path: string, body?: object) => Promise<unknown>;

/** What a person at the device sees of the host, and answers; a test answers by script. */
export interface Dialogs {
  /** The index of the chosen option; absent when the player closes the question. */
  choose(title: string, options: readonly string[]): Promise<number | undefined>;
  /** Covers the game for a while; tells whether the player has seen all of it. */
  watch(title: string, seconds: number): Promise<boolean>;
  /** Shows a page over the game until the player closes it. */
  openPage(url: string, hasToolbar: boolean): Promise<void>;
  /** A passing note. */
  note(text: string): void;
  /** A strip at the lower edge, of that height; 0 takes it away. */
  banner(height: number): void;
  /** Ends the game. */
  close(): void;
}

/** Everything around a host that only stands for one. */
export interface HostWorld {
  /** Names this device to the server. Who knows it is each of its players, so that nobody can guess it. */
  device: string;
  /** Tells the players of one device apart. */
  player: string;
  /** A link with which the game was opened. */
  launch: string;
  /** Outlives the run, and belongs to this player. */
  store: TextStore;
  dialogs: Dialogs;
  isOnline(): boolean;
  ask: Ask;
}

/** A player as the local server's hosts know him. */
export interface HostAccount {
  openid: string;
  token: string;
  name: string;
  photo: string;
}

/** People whom one can be at the social network and at the store. Each device has its own. */
export const people = ['Anna Berg', 'Ben Okafor', 'Chandra Rao'] as const;

/** What the server knows a player by who has no account: the device, and his number there. */
export const guestOf = ({ device, player }: HostWorld) => `${device}/${player}`;

/** What it knows one of the people by. */
export const accountOf = ({ device }: HostWorld, person: string) => `${device}/${person}`;

/** One call of the game, with secrets left out. */
export interface Recorded {
  method: string;
  args: unknown[];
}

/** Methods whose arguments open an account. */
const secretive = new Set(['VantryInit', 'VantryPay', 'OpenWithWebview']);

export function record(calls: Recorded[], method: string, args: readonly unknown[]): void {
  calls.push({ method, args: secretive.has(method) ? args.map(() => '***') : [...args] });
}
