import { AudioEffectName } from '../const/AudioEffectName';
import { UISoundManager } from './UISoundManager';

/** The sound of a choice, in place of the click: for the end of a touch handler. */
export function clack(): false {
  UISoundManager.getInstance().playEffect(AudioEffectName.Effect_comm_switch);
  return false;
}
