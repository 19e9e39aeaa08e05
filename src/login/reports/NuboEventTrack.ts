import { deployment } from '@/core/const/deployment';
import type { NuboEventID } from '@/core/const/NuboEventID';
import { isInApp } from '@/hosts/android/bridge';
import { OvraManager } from '@/hosts/android/OvraManager';

type NuboEvent = (typeof NuboEventID)[keyof typeof NuboEventID];

/** What the Facebook kit calls the events, where it is not their name in capitals. */
const facebookNames: Partial<Record<NuboEvent, string>> = { purchase: 'PURCHASED' };

/** Tells three analytics services of the steps of a player's life with the game, in the Android application. */
export const NuboEventTrack = {
  eventReport(event: NuboEvent, parameters?: { openid: string }): void {
    if (!isInApp()) return;
    const text = parameters ? JSON.stringify(parameters) : '';
    const ovra = OvraManager.getInstance();
    ovra.NuboEventReport(deployment.attributionTokens[event], 'Adjust', text);
    ovra.NuboEventReport(event, 'Firebase', text);
    const name = facebookNames[event] ?? event.toUpperCase();
    ovra.NuboEventReport(`EVENT_NAME_${name}`, 'Facebook', text);
  },
};
