import { LOGGING_LEVEL, QvLogger } from './log/QvLogger';

let logger: QvLogger | undefined;

/** The game's one door to the framework. What it hands out is made on first use and lives for the whole run. */
export const MirvoFacade = {
  /** The logger of the game's own modules. */
  getLogger(): QvLogger {
    logger ??= createGameLogger();
    return logger;
  },
};

function createGameLogger(): QvLogger {
  // Players read no console; their lines go to the log files.
  QvLogger.enableConsole = import.meta.env?.MODE === 'development';
  const created = new QvLogger(LOGGING_LEVEL.info);
  created.setEnableFormatString(true);
  created.setLogDomain('Tarvo');
  created.setLocalLogSwitch(true);
  return created;
}
