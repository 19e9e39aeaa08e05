import { DataModelManager } from '@/core/model/DataModelManager';
import type { GameNode } from '@/engine';
import { isFar } from '../../state/sides';

/** Turn and place of a window, by seat. */
export type SeatTable = readonly (readonly [degrees: number, x: number, y: number])[];

/**
 * Turns a window to the player whose turn it is, where several share the device: on the large boards the part that
 * is given, by its table; else the whole window, for those who sit across.
 */
export function faceTheSeat(
  window: GameNode,
  part: GameNode,
  tables: { five: SeatTable; six: SeatTable },
  farY = 0,
): void {
  const game = DataModelManager.getModel('GameInfoModel');
  if (!game.isLocalPropsGame() || game.isComputerGame()) return;
  const large = game.isFiveGame() ? tables.five : game.isSixGame() ? tables.six : undefined;
  if (large) {
    const [degrees, x, y] = large[game.CurSeat] ?? [0, 0, 0];
    part.rotation = degrees;
    part.setPosition(x, y);
    return;
  }
  const isAcross = isFar(game.CurSeat);
  window.rotation = isAcross ? 180 : 0;
  window.setPosition(0, isAcross ? farY : 0);
}

/** Switches the alignment of nodes off where `faceTheSeat` places them. */
export const isLargeBoard = (): boolean => {
  const game = DataModelManager.getModel('GameInfoModel');
  return game.isFiveGame() || game.isSixGame();
};
