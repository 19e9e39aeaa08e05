import { setClock } from '@/engine';
import { time } from '../../../tests/harness';
import { enterApp } from '../../../tests/login/hosts';
import { RestingClock } from '../../../tests/RestingClock';

/** The clock of the player's device, which can sleep while everything else goes on. */
export const device = new RestingClock(time);
setClock(device);

/** The application that the game runs in. */
export const host = enterApp();
