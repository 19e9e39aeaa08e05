import type { Clock } from '@/base/clock';
import type { Log } from '../log';
import type { Bank } from './Bank';
import type { Draw } from './match';
import type { TableSettings } from './settings';

/** What all tables of this server share. */
export interface House {
  clock: Clock;
  draw: Draw;
  bank: Bank;
  settings: TableSettings;
  /** The number of this game server. */
  server: number;
  log: Log;
  /** Players may choose what they roll. */
  isDebug?: boolean;
  switches: Switches;
}

/** What tests change. */
export interface Switches {
  /** Coming rolls by seat, in place of chance. */
  dice: Record<number, number[]>;
  /** The next move is told with a wrong index. */
  isNextIndexWrong?: boolean;
}
