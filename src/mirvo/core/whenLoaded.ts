import { within } from '@/base/within';
import { QvRetException } from '../const/result';
import { mirvo } from '../head/mirvo';
import type { Done } from './operations';

/** Ms that the code of a service is waited for. */
const PATIENCE = 15_000;

/** Asks a service that few players use: its code comes with the first call. */
export function whenLoaded<Services>(
  code: Promise<Services>,
  work: (services: Services) => unknown,
  ask: readonly unknown[],
): number {
  const fail = (error: unknown) => {
    mirvo.logger.error(`a service cannot be loaded: ${error}`);
    const done = ask.findLast((arg) => typeof arg === 'function') as Done | undefined;
    done?.(QvRetException.NetIsNotConnectWhenSend);
  };
  code.then(
    within(PATIENCE, work, () => fail('its code stays away')),
    fail,
  );
  return 0;
}
