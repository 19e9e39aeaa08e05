import { assign } from '@/base/assign';
import { UIManager } from '@/core/ui/UIManager';
import type { GameInfoModel } from './GameInfoModel';
import type { Own } from './own';

// The turn, its roll, and the end of the match. Everybody reads them in `GameInfoModel`; they change here alone.

type Turn = Own<
  GameInfoModel,
  'CurSeat' | 'PreSeat' | 'DiceCount' | 'LastPrposDiceCount' | 'PropsLuckyPoint' | 'isFinishGame'
>;

/** It is the turn of a seat, after that of another one. */
export function giveTurn(game: GameInfoModel, seat: number, before = game.PreSeat): void {
  assign<Turn>(game, { CurSeat: seat, PreSeat: before });
}

/** A seat has rolled, and may move a token by so many squares. */
export function noteRoll(game: GameInfoModel, seat: number, steps: number): void {
  const rolls = [...game.DiceCount];
  rolls[seat] = steps;
  assign<Turn>(game, { DiceCount: rolls });
}

/** An item doubles what the die of a seat shows. */
export function doubleRoll(game: GameInfoModel, face: number, seat = game.CurSeat): void {
  assign<Turn>(game, { LastPrposDiceCount: face });
  noteRoll(game, seat, 2 * face);
}

/** The doubled roll has been used, or was that of a former turn. `face`: one that is under way in a restored match. */
export function endDoubling(game: GameInfoModel, face = 0): void {
  assign<Turn>(game, { LastPrposDiceCount: face });
}

/** A lucky number gives another roll to who rolls it; none holds at 0. */
export function setLuckyNumber(game: GameInfoModel, point: number): void {
  assign<Turn>(game, { PropsLuckyPoint: point });
}

/** The match has begun, or another one at the same table. */
export function beginMatch(game: GameInfoModel): void {
  assign<Turn>(game, { isFinishGame: false });
}

/** The match is over, at least for the player on this device: nobody asks him about it any more. */
export function endMatch(game: GameInfoModel): void {
  assign<Turn>(game, { isFinishGame: true });
  UIManager.getInstance().moveOn();
}
