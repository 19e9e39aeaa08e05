import { rollAmongRobots } from '../dice/localDice';
import type { OfflineCtrl } from './OfflineCtrl';

/** The computer's side of a match on this device. */
export class ComputerManager {
  constructor(private readonly GameCtrl: OfflineCtrl) {}

  getDiceCountByStatus(seat: number): number {
    return rollAmongRobots(this.GameCtrl, seat);
  }
}
