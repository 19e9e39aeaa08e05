import { QvRetException } from '../const/result';
import { mirvo } from '../head/mirvo';
import type { Done } from './operations';

/** Asks a service that few players use: its code comes with the first call. */
export function whenLoaded<Services>(
  code: Promise<Services>,
  work: (services: Services) => unknown,
  ask: readonly unknown[],
): number {
  code.then(work, (error) => {
    mirvo.logger.error(`a service cannot be loaded: ${error}`);
    const done = ask.findLast((arg) => typeof arg === 'function') as Done | undefined;
    done?.(QvRetException.NetIsNotConnectWhenSend);
  });
  return 0;
}
