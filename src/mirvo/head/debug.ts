import { flags } from '@/base/flags';
import { platform } from '../platform';

/** The name in debug builds, else 0: release builds carry no names. */
export function tss(name: string): string | 0 {
  return flags._QV_DEBUG_ ? name : 0;
}

/** Reports a failed assertion in debug builds; the program goes on. */
export function assert(condition: unknown, message: string): void {
  if (flags._QV_DEBUG_) platform.console.assert(Boolean(condition), message);
}

type Profiler = { profile?(name: string): void; profileEnd?(name: string): void };

export function startProfile(name: string): void {
  (platform.console as Profiler).profile?.(name);
}

export function endProfile(name: string): void {
  (platform.console as Profiler).profileEnd?.(name);
}
