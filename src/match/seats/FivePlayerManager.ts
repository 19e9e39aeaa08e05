import { type Prefab, registerComponent } from '@/engine';
import { SeatManager } from './SeatManager';
import type { SeatView } from './SeatView';

/** The seats of the boards for five and six. Their players sit around the device, each before his own base. */
export class FivePlayerManager extends SeatManager {
  playerPrefab!: Prefab;

  protected prefabOf(): Prefab {
    return this.playerPrefab;
  }

  protected turnToPlayer(seat: number, view: SeatView): void {
    view.node.rotation = seat * this.gameModel.checkerboardRotation;
  }
}

registerComponent('FivePlayerManager', FivePlayerManager);
registerComponent('SixPlayerManager', FivePlayerManager);
