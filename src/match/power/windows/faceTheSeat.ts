import { DataModelManager } from '@/core/model/DataModelManager';
import type { GameNode } from '@/engine';
import { tableLayout } from '../../state/tableLayout';

/** Several share the device, and the one on turn reads his items from across it. */
export function isReadAcross(): boolean {
  const game = DataModelManager.getModel('GameInfoModel');
  return game.isOfflineGame() && tableLayout().bars[game.CurSeat]?.angle === 180;
}

/** Turns a window to the player on turn, as his items are. */
export function faceTheSeat(window: GameNode): void {
  if (!DataModelManager.getModel('GameInfoModel').isOfflineGame()) return;
  window.rotation = isReadAcross() ? 180 : 0;
}
