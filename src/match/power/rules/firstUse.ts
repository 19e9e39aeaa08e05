import { ConstDefine } from '@/core/const/ConstDefine';
import { LocalManager } from '@/core/storage/LocalManager';
import { toast } from '@/core/ui/toast';
import { textOf } from '@/text';

const { DoubleCastData, ControlCastData, AvoidKickData } = ConstDefine.PropsType;

const texts = new Map<number, string>([
  [DoubleCastData, 'DoubleDice'],
  [ControlCastData, 'AssignDice'],
  [AvoidKickData, 'Protection'],
]);

/** Says what an item does when it is used on this device for the first time. */
export function explainFirstUse(kind: number, face: number): void {
  const text = texts.get(kind);
  if (!text || LocalManager.getLocalPropsUseTips(kind)) return;
  LocalManager.setLocalPropsUseTips(kind);
  const told = textOf(`Tips.Tips_Game_Props_UseTips_${text}`);
  toast(kind === ControlCastData ? `${told}${face}` : told);
}
