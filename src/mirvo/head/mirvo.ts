import { LOGGING_LEVEL, QvLogger } from '../log/QvLogger';

export type Logger = Pick<QvLogger, 'debug' | 'info' | 'warn' | 'error'>;

/** What the lower layers ask about the host that the game runs in. */
export interface HostContext {
  /** Inside the Instant Games host. */
  isUseFacebookSDK(): boolean;
  /** The login SDK of the Android application is in use. */
  isLoginByOvra(): boolean;
  /** Inside the mini-game host of a messenger. */
  isUseMinaSDK(): boolean;
  /** 0 when none was set. */
  getGameVersionCode(): number;
}

/** The framework's one namespace object; the boot hangs every class and table on it. */
export interface Mirvo {
  /** The framework's own logger. */
  logger: Logger;
  /** Absent until the game has set the framework up. */
  context?: HostContext;
}

const logger = new QvLogger(LOGGING_LEVEL.info);
logger.setEnableFormatString(true);

export const mirvo: Mirvo = { logger };
