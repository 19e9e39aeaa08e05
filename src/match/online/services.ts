// All that only online matches need. It comes with the first of them, after the lobby.
import { provideServices } from '@/mirvo/MirvoFacade';
import '@/mirvo/gamesvr';
import './EnterPrivateRoomBehavior';
import { GameSoManager } from './GameSoManager';
import { listenToServer } from './listenToServer';
import { MIRVORoomService } from './MIRVORoomService';
import { bringRooms } from './rooms';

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
listenToServer();
bringRooms(MIRVORoomService);
