import { MirvoFacade } from '@/mirvo/MirvoFacade';

/** The client of the game server. Nothing connects it yet: no match is played there, and no request leaves the device. */
export class GameSoManager {
  /** Rolls, with an item (1 or 0); says whether the roll may be undone, and whether it undoes the last one. */
  requestCast(_itemCount: number, _enableRecall: number, _doRecall: number): void {
    notConnected('requestCast');
  }

  /** Has the server play for this player (1), or ends that (0). */
  requestTrust(_on: 0 | 1): void {
    notConnected('requestTrust');
  }

  /** Takes over a running match as the server describes it. */
  onHandleNotifyGameReplay(result: number): void {
    MirvoFacade.getLogger().info(`onHandleNotifyGameReplay result = ${result}`);
  }

  /** Uses an item that rolls no die. */
  requestUseItem(_kind: number): void {
    notConnected('requestUseItem');
  }

  /** Buys items of a kind for this match. */
  requestBuyItemInStore(_kind: number, _count: number): void {
    notConnected('requestBuyItemInStore');
  }

  /** Asks for the item that a share has earned. */
  requestHandselfProps(): void {
    notConnected('requestHandselfProps');
  }
}

function notConnected(request: string): void {
  MirvoFacade.getLogger().info(`GameSoManager ${request} not connected`);
}
