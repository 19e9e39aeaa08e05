import { NetworkManager } from '@/login/NetworkManager';

/** The way from the lobby into an online match. */
export const RoomManager = {
  /** Enters the room of an id, or the stake that suits the player's coins. Without the servers the player is told. */
  onEnterOnlineGame(_gameType: number, _playerNum?: number, _roomId?: number): void {
    NetworkManager.otherNetworkCheck();
  },
};
