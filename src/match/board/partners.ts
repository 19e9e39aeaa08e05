import type { SelfMap } from '@/core/util/SelfMap';
import type { GameNode } from '@/engine';
import type { Dice } from '../dice/Dice';
import type { UndoDice } from '../dice/UndoDice';
import type { Chess } from '../token/Chess';
import type { SeatSnapshot } from './records';

// What the board and the dice need of the components around them.

/** What a roll lets a seat do. */
export interface MoveChoice {
  /** The only token that can move goes by itself. */
  canAutoMove: boolean;
  /** The only token in the base leaves by itself. */
  canAutoTakeOff: boolean;
  seatId: number;
  /** The tokens to choose from, by path index. */
  canMoveList: SelfMap<number, Chess>;
}

/** The rules of the match. */
export interface MatchRules {
  /** The rolls of this turn are recorded, because it goes on with another one. */
  ContinuousRecord: boolean;
  /** This player has tapped the die, or chosen a token, and waits for the server. */
  isSelDice?: boolean;
  isSelChess?: boolean;
  /** One less than the colour index of seat 0. */
  getColorIndex(): number;
  /** The seat whose tokens are played now. */
  getCurSeatId(): number;
  onCanAutoMove(choice: MoveChoice): void;
  onPlayDice(turn: { localSeatId: number; preSeatId: number }): void;
  onPlayDiceEnd(): void;
  onAllChessArrived(arrived: { playerIndex: number; chess: Chess }): void;
  onPlayerFinishedGame(seat: number): void;
}

/** The game panel, on whose node the board stands. */
export interface MatchPanel {
  node: GameNode;
  readonly gameCtrl?: MatchRules | null;
  readonly diceCom: Dice;
  readonly undoCom?: UndoDice | null;
  showDice(seat: number): void;
  hideDice(): void;
  enableDic(enabled: boolean): void;
  hideHintNode(visible: boolean): void;
  resetDiceAnim(seat: number): void;
}

/** Shows the states of the seats. */
export interface StateView {
  /** The server plays for this player. */
  readonly isTrust: boolean;
  changePlayerState(seat: number, state: number): void;
  /** Records a roll beside the seat. */
  ShowDiceSprite(seat: number, point: number): void;
}

/** The views of all seats. */
export interface SeatViews {
  hidePlayerReady(): void;
  hideDice(seat: number): void;
  playDice(seat: number): void;
  resetFillRange(seat: number, kind: 'cast' | 'move'): void;
  setFillRange(seat: number, part: number): void;
  onReconnect(records: readonly SeatSnapshot[]): void;
}
