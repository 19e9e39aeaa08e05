import { onCallbackError } from '@/base/attempt';

/** What callbacks of the game have thrown, in every test. */
export const faults: unknown[] = [];
onCallbackError((error) => faults.push(error));
