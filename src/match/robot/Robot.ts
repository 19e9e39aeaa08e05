import { PLAYER_TYPE } from '@/core/const/ConstDefine';
import { PlayerInfoItem } from '../state/PlayerInfoItem';
import { StateMachine } from './StateMachine';

/** A seat that the computer plays. */
export class Robot extends PlayerInfoItem {
  override playerType: number = PLAYER_TYPE.PT_ROBOT;
  readonly stateMachine = new StateMachine();

  override update(dt: number): void {
    this.stateMachine.updateState(dt);
  }
}
