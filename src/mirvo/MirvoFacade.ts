import { QvCore } from './core/QvCore';
import { LOGGING_LEVEL, QvLogger } from './log/QvLogger';

/**
 * What the game adds to the facade. It declares each member where it makes it:
 * `declare module '@/mirvo/MirvoFacade' { interface GameServices { getHallManager(): HallManager } }`
 * and `provideServices({ getHallManager })`.
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by the game
export interface GameServices {}

const GAME = 452;

let logger: QvLogger | undefined;
let core: QvCore | undefined;
let setUp = (made: QvCore): unknown => made.initialize(GAME);

const framework = {
  /** The logger of the game's own modules. */
  getLogger(): QvLogger {
    logger ??= createGameLogger();
    return logger;
  },

  /** The connections, and who plays. */
  getCore(): QvCore {
    if (!core) {
      core = new QvCore();
      setUp(core);
    }
    return core;
  },
};

/** The game's one door to the framework. What it hands out is made on first use and lives for the whole run. */
export const MirvoFacade = framework as typeof framework & GameServices;

export function provideServices(services: Partial<GameServices>): void {
  Object.assign(MirvoFacade, services);
}

/** Chooses how the core is initialised; to be said before anybody asks for it. */
export function setUpCore(work: (core: QvCore) => unknown): void {
  setUp = work;
}

function createGameLogger(): QvLogger {
  const created = new QvLogger(LOGGING_LEVEL.info);
  created.setEnableFormatString(true);
  created.setLogDomain('Tarvo');
  created.setLocalLogSwitch(true);
  return created;
}
