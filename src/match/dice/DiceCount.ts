import { ConstDefine } from '@/core/const/ConstDefine';
import { randomInt } from '@/engine';

/** A fair roll. */
export const DiceCount = (): number => randomInt(1, ConstDefine.ControlMaxDiceNum);
