import { PLAYER_TYPE } from '@/core/const/ConstDefine';
import { PlayerInfoItem } from '../state/PlayerInfoItem';

/** A seat that the computer plays. */
export class Robot extends PlayerInfoItem {
  override playerType: number = PLAYER_TYPE.PT_ROBOT;
}
