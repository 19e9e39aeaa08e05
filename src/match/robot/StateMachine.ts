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
  readonly stateArray: States = {
    [RobotStates.RS_Wait]: new StateWait(this),
    [RobotStates.RS_PlayDice]: new StatePlayDice(this),
    [RobotStates.RS_TakeOff]: new StateTakeOff(this),
    [RobotStates.RS_SelMove]: new StateSelMove(this),
  };
  currentState: States[RobotStates] = this.stateArray[RobotStates.RS_Wait];

  /** Leaves the state and enters another one, or the same one anew. */
  changeState<Type extends RobotStates>(type: Type, ...argument: ArgumentOf<Type>): void {
    MirvoFacade.getLogger().debug('changeState type = %d', type);
    this.currentState.exit();
    this.currentState = this.stateArray[type];
    (this.currentState as StateBase<unknown>).enter(argument[0]);
  }

  updateState(dt: number): void {
    this.currentState.excute(dt);
  }
}
