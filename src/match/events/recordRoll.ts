import type { Checkerboard } from '../board/Checkerboard';

/** Begins to record the rolls of a turn that goes on, with the one that has earned it. */
export function recordRoll({ gameCtrl, gameModel, localPlayerView }: Checkerboard, roll: number): void {
  if (!gameCtrl || gameCtrl.ContinuousRecord) return;
  gameCtrl.ContinuousRecord = true;
  localPlayerView.ShowDiceSprite(gameModel.CurSeat, roll);
}
