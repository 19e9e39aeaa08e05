import { host } from '@/core/util/host';

/** Tells the Instant Games host how far a login has come. */
export function funnel(step: number, name: string, detail: string): void {
  if (host.isInstantGame()) host.logEvent(name, step, { custom_property: detail });
}
