import { platform } from '../platform';

export interface Logger {
  debug(...values: unknown[]): void;
  info(...values: unknown[]): void;
  warn(...values: unknown[]): void;
  error(...values: unknown[]): void;
}

/** The framework's one namespace object; the boot hangs every class and table on it. */
export interface Mirvo {
  /** Looked up at each call: the lowest modules log, and the logger stands on them. */
  logger: Logger;
}

/** Serves until the boot has set up the real logger. */
const plainLogger: Logger = {
  debug: (...values) => platform.console.debug(...values),
  info: (...values) => platform.console.info(...values),
  warn: (...values) => platform.console.warn(...values),
  error: (...values) => platform.console.error(...values),
};

export const mirvo: Mirvo = { logger: plainLogger };
