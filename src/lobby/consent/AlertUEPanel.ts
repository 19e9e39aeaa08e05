import { registerComponent } from '@/engine';
import type { ConsentRecord } from './ConsentWindow';
import { RefusalAlert } from './RefusalAlert';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_AlertUEPanel: ConsentRecord;
  }
}

/** Tells a player that the game is nothing for who disagrees. */
export class AlertUEPanel extends RefusalAlert {}
registerComponent('AlertUEPanel', AlertUEPanel);
