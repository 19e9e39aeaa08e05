import { registerComponent } from '@/engine';
import type { ConsentRecord } from './ConsentWindow';
import { RefusalAlert } from './RefusalAlert';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_AlertAgePanel: ConsentRecord;
  }
}

/** Keeps a player out who is too young, or has not agreed. */
export class AlertAgePanel extends RefusalAlert {}
registerComponent('AlertAgePanel', AlertAgePanel);
