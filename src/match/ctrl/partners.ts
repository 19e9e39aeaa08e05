import type { GameNode } from '@/engine';
import type { MatchPanel, SeatViews, StateView } from '../board/partners';

// What the rules need of the views of a match.

/** The game panel; it carries the board and the state view. */
export interface GamePanelView extends MatchPanel {
  /** Seat at which the die waits; -1 makes it appear anew. */
  resetDiceSeatId: number;
  readonly diceObj: GameNode;
  /** Shows the die that lets rolls be undone. */
  initUndoNode(): void;
  readonly checkboardPanel?: {
    createChatPanel(): void;
    readonly _removeBtn: GameNode;
    readonly _Bottom: GameNode;
  } | null;
  /** Begins anew with the rules of the game type that is set now. */
  initGameCtrl(): void;
  gameStart(): void;
  /** Lets the messages go that have waited for the match. */
  releaseStart(): void;
  /** Turns the board so that the player's own colour lies before him. */
  initGamePanelBg(): void;
}

export interface PlayerStateView extends StateView {
  readonly playerManagerCom: SeatManagerView | null;
  /** The server plays for this player (1), or does so no longer. */
  SetPlayerTrustState(state: number): void;
  /** Shows a seat as left. */
  initOtherPlayerExit(seat: number): void;
  /** Lets every seat wait. */
  initLocalReplayPlayerView(): void;
  initTeamSign(): void;
  /** Closes what the last turn has opened for items. */
  changeStateCloseWindow(): void;
}

export interface SeatManagerView extends SeatViews {
  readonly node: GameNode;
  /** Before another match the player sits alone. */
  emptySeats(): void;
  /** The rolls recorded beside a seat, oldest first. */
  getRecordDice(seat: number): number[];
  /** Shows the players of a local game at their seats. */
  initOfflinePlayer(): void;
}
