import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';

/** The sound of a choice, in place of the click: for the end of a touch handler. */
export function clack(): false {
  UISoundManager.getInstance().playEffect(AudioEffectName.Effect_comm_switch);
  return false;
}
