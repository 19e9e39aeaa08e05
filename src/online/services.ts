import { host } from '@/core/util/host';
import { Version } from '@/core/util/Version';
import { provideServices } from '@/mirvo/MirvoFacade';
import { GameSoManager } from './GameSoManager';
import '@/hall/HallManager';

let gameServer: GameSoManager | undefined;

const services = {
  /** The client of the game server. */
  getGameSoManager(): GameSoManager {
    gameServer ??= new GameSoManager();
    return gameServer;
  },

  /** The running version, as in "2.2.8". */
  getVersionNumber: (): string => Version.Current.VersionName,

  /** Ends the game, as far as the host lets it. */
  quitGame: (): void => host.quit(),
};

type Services = typeof services;

declare module '@/mirvo/MirvoFacade' {
  interface GameServices extends Services {}
}
provideServices(services);
