import { registerComponent } from '@/engine';
import { ConsentAlert } from './ConsentAlert';
import type { ConsentRecord } from './ConsentWindow';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_AlertDataPanel: ConsentRecord;
  }
}

/** Asks whether the player's data may leave his region. */
export class AlertDataPanel extends ConsentAlert {}
registerComponent('AlertDataPanel', AlertDataPanel);
