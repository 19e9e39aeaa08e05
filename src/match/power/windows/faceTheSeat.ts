import { DataModelManager } from '@/core/model/DataModelManager';
import type { GameNode } from '@/engine';
import { tableLayout } from '../../state/tableLayout';

/** Turns a window to the player on turn, where several share the device: he reads it as he reads his items. */
export function faceTheSeat(window: GameNode, farY = 0): void {
  const game = DataModelManager.getModel('GameInfoModel');
  if (!game.isLocalPropsGame() || game.isComputerGame()) return;
  const isAcross = tableLayout().bars[game.CurSeat]?.angle === 180;
  window.rotation = isAcross ? 180 : 0;
  window.setPosition(0, isAcross ? farY : 0);
}
