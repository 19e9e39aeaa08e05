import type { Incoming, Outgoing } from './messages';

/** A link of a player who has shown his ticket. He may have one to the hall and one to a game server. */
export interface Session {
  /** Who he is. What his messages say about that is checked against it, never believed. */
  readonly uin: number;
  /** Links count up as they are opened. What was sent over one that was given up can come later than all of the next. */
  readonly number: number;
  /** The login that he has come by. */
  readonly ticket: string;
  readonly clientType: number;
  readonly accountType: number;
  /** To a game server messages sent together arrive together. */
  send(...messages: Outgoing[]): void;
  /** Ends the link, after what was sent. */
  close(): void;
}

/** What stands behind the gateway: the hall, and the game server. */
export interface Listener {
  connected(session: Session): void;
  receive(session: Session, message: Incoming): void;
  /** The link is gone, for whatever reason. */
  closed(session: Session): void;
}
