import { QvCore } from './core/QvCore';
import { LOGGING_LEVEL, QvLogger } from './log/QvLogger';

/**
 * What the game adds to the facade. It declares each member where it makes it:
 * `declare module '@/mirvo/MirvoFacade' { interface GameServices { getHallManager(): HallManager } }`
 * and `provideServices({ getHallManager })`.
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by the game
export interface GameServices {}

let logger: QvLogger | undefined;
let core: QvCore | undefined;

const framework = {
  /** The logger of the game's own modules. */
  getLogger(): QvLogger {
    logger ??= createGameLogger();
    return logger;
  },

  /** The connections, and who plays. */
  getCore(): QvCore {
    core ??= new QvCore();
    return core;
  },
};

/** The game's one door to the framework. What it hands out is made on first use and lives for the whole run. */
export const MirvoFacade = framework as typeof framework & GameServices;

export function provideServices(services: Partial<GameServices>): void {
  Object.assign(MirvoFacade, services);
}

function createGameLogger(): QvLogger {
  const created = new QvLogger(LOGGING_LEVEL.info);
  created.setEnableFormatString(true);
  created.setLogDomain('Tarvo');
  created.setLocalLogSwitch(true);
  return created;
}
