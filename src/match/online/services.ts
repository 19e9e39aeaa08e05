import { provideServices } from '@/mirvo/MirvoFacade';
import { GameSoManager } from './GameSoManager';
import '@/hall/HallManager';
import './EnterPrivateRoomBehavior';

let gameServer: GameSoManager | undefined;

const services = {
  /** The client of the game server. */
  getGameSoManager(): GameSoManager {
    gameServer ??= new GameSoManager();
    return gameServer;
  },
};

type Services = typeof services;

declare module '@/mirvo/MirvoFacade' {
  interface GameServices extends Services {}
}
provideServices(services);
