import type { SeatSnapshot } from '../board/records';
import type { LocalGameSetup } from '../state/GameInfoModel';

/** The state of play of a match that goes on where a saved one was left. */
export const LOADED_MATCH = 2;

/** How a match is set up, and where it stands. Stored: never rename a member. */
export interface SavedMatch extends LocalGameSetup {
  CurSeat: number;
  gameStatus: number;
  /** The last roll of the seat on turn; absent when it has not rolled yet. */
  DiceCount?: number;
  WinNum: number;
  LeaveID: number[];
  winID: number[];
  LocalSaveWinPlayer: number[];
  /** The token whose walk was interrupted. */
  moveingChessIndex: number;
  ContinuousTime?: number;
  gameRound?: number;
  /** When it began or went on in its page, in ms since 1970. */
  startTime?: number;
}

/** One player, and his tokens. */
export interface SavedPlayer extends SeatSnapshot {
  rank: number;
  recordDicecounts?: number[];
  KickCount?: number;
  BeKickedCount?: number;
  arrivedCount?: number;
  useDoubleCast?: number;
  useControlCast?: number;
  useAvoidKick?: number;
}

/** A match that was left to go on with it later. */
export interface SavedGame {
  savedName: string;
  gameInfo: SavedMatch;
  /** In set-up order. */
  playersInfo: SavedPlayer[];
  /** Its page was thrown away: nobody has saved it himself. */
  isCutOff?: boolean;
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /**
     * The running match takes over where another one was left: a saved game, or the server's seats, its turn, and what
     * captures have added to the prizes.
     */
    RconnectInfo: {
      playerInfo: SavedGame | readonly SeatSnapshot[];
      turn?: number;
      pools?: readonly [first: number, second: number];
    };
  }
}
