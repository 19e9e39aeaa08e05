import { flags } from '@/base/flags';
import { settings } from '../settings';

/** What the start of the program was told: by the game, and in a web page also by the page's address. */
export interface BootArgs {
  /** Addresses go out in their encrypted form. */
  httpsMode?: boolean;
  isEcysNoCross?: boolean;
  /** A value of `LoginChannel`. */
  eLoginChannel?: number;
  /** The inner copy of the built-in configuration is wanted. */
  isUseInnerConfig?: boolean;
  /** The parameters of the page's address, as they stand in it. */
  [parameter: string]: unknown;
}

/** The arguments in force; the context sets them once. */
export let bootArgs: BootArgs = {};

export function setBootArgs(args: BootArgs): void {
  bootArgs = args;
}

/**
 * A start-up parameter that changes who plays, where, or what is paid. Anybody can send a player a link with
 * such parameters, so only development builds hear them.
 */
export function developmentArg(name: string): string | undefined {
  const value = settings.developmentAids ? bootArgs[name] : undefined;
  return value === undefined ? undefined : String(value);
}

/** Whether the start-up parameters may log a player in. */
export function isEnableDebugAuth(): boolean {
  return settings.developmentAids && (flags._QV_DEBUG_ || flags._QV_KEEP_INNER_CONFIG_);
}
