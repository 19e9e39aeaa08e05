import type { GameNode } from '@/engine';
import type { Checkerboard } from '../board/Checkerboard';
import type { MatchPanel, SeatViews, StateView } from '../board/partners';

// What the rules need of the views of a match.

/** The game panel; it carries the board and the state view. */
export interface GamePanelView extends MatchPanel {
  /** Seat at which the die waits; -1 makes it appear anew. */
  resetDiceSeatId: number;
  readonly checkboardPanel?: { readonly _removeBtn: GameNode } | null;
  /** Turns the board so that the player's own colour lies before him. */
  initGamePanelBg(): void;
}

export interface PlayerStateView extends StateView {
  readonly playerManagerCom: SeatManagerView | null;
  /** Shows a seat as left. */
  initOtherPlayerExit(seat: number): void;
  /** Lets every seat wait. */
  initLocalReplayPlayerView(): void;
  initTeamSign(): void;
}

export interface SeatManagerView extends SeatViews {
  /** The rolls recorded beside a seat, oldest first. */
  getRecordDice(seat: number): number[];
  /** Shows the players of a local game at their seats. */
  initOfflinePlayer(): void;
}

/** The tips for beginners, and what is known of the player's games against the computer. */
export interface MatchTips {
  /** The tips of this game are ready. */
  readonly _isLoaded: boolean;
  /** Forgets the tips of the last game. */
  init(): void;
  instanceTip(): void;
  initLocalModeSwitch(): void;
  /** Points at a capture that the roll allows. */
  isCanEatChess(board: Checkerboard, seat: number, roll: number): boolean;
  /** Whether the steps lead a token of the seat to a capture. */
  isCanEat(board: Checkerboard, seat: number, steps: number): boolean;
  setRobotPropsStatus(on: boolean): void;
  setRobotClassicStatus(on: boolean): void;
  /** Notes the result of a game against the computer. */
  saveWinData(gameType: number): void;
}
