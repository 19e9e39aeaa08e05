import type { Clock } from '@/base/clock';
import type { ExperiencePoints } from '@/protocol/experience';
import type { Allowances } from '../gateway/Allowance';
import type { Log } from '../log';
import type { Bank, Ending } from './Bank';
import type { Endings } from './Endings';
import type { Guest } from './Guest';
import type { Draw } from './match';
import type { Room, Rooms } from './rooms';
import type { TableSettings } from './settings';
import type { Gift } from './tableTalk';
import type { WrongNumbers } from './WrongNumbers';

/** What all tables of this server share. */
export interface House {
  clock: Clock;
  draw: Draw;
  bank: Bank;
  rooms: Rooms;
  /** What players can give each other, by id. */
  gifts(): ReadonlyMap<number, Gift>;
  /** Whether a player has some of a good, such as a skin. */
  owns(uin: number, good: number): boolean;
  /** The level that goes with so much experience. */
  levelOf(experience: number): number;
  /** What a match is given experience for. */
  pointsOf(isSmallBoard: boolean): ExperiencePoints;
  settings: TableSettings;
  /** The number of this game server. */
  server: number;
  log: Log;
  /** Players may choose what they roll. */
  isDebug?: boolean;
  switches: Switches;
  /** No match begins any more: the servers are about to end, or the operators have closed the game. */
  readonly isClosing?: boolean;
  /** A computer player who can pay the stake of a room. */
  computer(room: Room, company: readonly Guest[]): Guest;
  /** Others wait for somebody, who is missed after a while if his link stays away. */
  awaitReturn(guest: Guest): void;
  /** Somebody has no seat any more. */
  freed(guest: Guest): void;
  /** Seconds that each player has had friends wait for him. */
  lateness: Allowances<number>;
  wrongNumbers: WrongNumbers;
  /** Does what players have a right to, as soon as the store takes it. `work` hears whether it is late. */
  insist(work: (isLate: boolean) => void): void;
  /** A player has paid for something at his table, with coins or with goods such as gems. */
  paid(uin: number, areGoods?: boolean): void;
  /** A player has said something to his table. */
  said(uin: number, text: string): void;
  endings: Endings;
  /** A match has ended for a player, who has his prize. */
  ended(ending: Ending): void;
}

/** What tests change. */
export interface Switches {
  /** Coming rolls by seat, in place of chance. */
  dice: Record<number, number[]>;
  /** Ms by which every message to the game server is served later. */
  delay?: number;
  /** The next move is told with a wrong index. */
  isNextIndexWrong?: boolean;
}
