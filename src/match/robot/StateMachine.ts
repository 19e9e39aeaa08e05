import { RobotStates } from '@/core/const/PublicEnum';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { StateBase } from './StateBase';
import { StatePlayDice } from './StatePlayDice';
import { StateSelMove } from './StateSelMove';
import { StateTakeOff } from './StateTakeOff';
import { StateWait } from './StateWait';

/** The states, and what each is entered with. */
interface States {
  [RobotStates.RS_Wait]: StateWait;
  [RobotStates.RS_PlayDice]: StatePlayDice;
  [RobotStates.RS_TakeOff]: StateTakeOff;
  [RobotStates.RS_SelMove]: StateSelMove;
}
type ArgumentOf<Type extends RobotStates> = Parameters<States[Type]['enter']>;

/** Leads a computer player through its turn. */
export class StateMachine {
  stateArray!: States;
  currentState!: States[RobotStates];
  /** The state left last; absent at first. */
  previousState?: States[RobotStates];

  constructor() {
    this.initStates();
  }

  /** Makes the states, and waits. */
  initStates(): void {
    this.stateArray = {
      [RobotStates.RS_Wait]: new StateWait(this),
      [RobotStates.RS_PlayDice]: new StatePlayDice(this),
      [RobotStates.RS_TakeOff]: new StateTakeOff(this),
      [RobotStates.RS_SelMove]: new StateSelMove(this),
    };
    this.setCurrentState(RobotStates.RS_Wait);
  }

  /** Enters a state. */
  setCurrentState<Type extends RobotStates>(type: Type, ...argument: ArgumentOf<Type>): void {
    this.currentState = this.stateArray[type];
    (this.currentState as StateBase<unknown>).enter(argument[0]);
  }

  /** Leaves the state and enters another one, or the same one anew. */
  changeState<Type extends RobotStates>(type: Type, ...argument: ArgumentOf<Type>): void {
    MirvoFacade.getLogger().debug('changeState type = %d', type);
    this.previousState = this.currentState;
    this.currentState.exit();
    this.setCurrentState(type, ...argument);
  }

  updateState(dt: number): void {
    this.currentState.excute(dt);
  }
}
