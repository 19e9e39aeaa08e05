import { recordLog } from '@/records/recordLog';
import type { QvContext } from '../core/QvContext';
import { LOGGING_LEVEL, QvLogger } from '../log/QvLogger';

export type Logger = Pick<QvLogger, 'debug' | 'info' | 'warn' | 'error'> &
  Partial<Pick<QvLogger, 'setLogLevel'>>;

/** The framework's one namespace object; the boot hangs every class and table on it. */
export interface Mirvo {
  /** The framework's own logger. */
  logger: Logger;
  /** Absent until the game has set the framework up. */
  context?: QvContext;
}

const logger = new QvLogger(LOGGING_LEVEL.info);
logger.setEnableFormatString(true);

export const mirvo: Mirvo = { logger };

recordLog.warn = (line) => mirvo.logger.warn(line);
recordLog.error = (line) => mirvo.logger.error(line);
