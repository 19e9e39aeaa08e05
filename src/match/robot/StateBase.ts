import { DataModelManager } from '@/core/model/DataModelManager';
import type { OfflineCtrl } from '../ctrl/OfflineCtrl';
import type { StateMachine } from './StateMachine';

/** What a computer player does at one moment of its turn. `Argument` is what the state is entered with. */
export abstract class StateBase<Argument = void> {
  constructor(protected readonly _owner: StateMachine) {}

  protected get gameModel() {
    return DataModelManager.getModel('GameInfoModel');
  }

  /** The running match. */
  protected get gameCtrl(): OfflineCtrl {
    return this.gameModel.gameCtrl as OfflineCtrl;
  }

  enter(_argument: Argument): void {}
  exit(): void {}
  /** Every frame of its turn, with the frame's seconds. */
  excute(_dt: number): void {}
}
