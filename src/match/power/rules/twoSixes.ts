import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';
import type { SeatManagerView } from '../../ctrl/partners';

/** One more six in a row would end the turn. */
const TWO_SIXES = 2;
const { DiceCountByTakeOff: SIX } = ConstDefine;

interface Rules {
  /** Sixes in a row, where they are counted on this device. */
  ContinuousTime?: number;
  localPlayerView: { playerManagerCom: Pick<SeatManagerView, 'getRecordDice'> | null };
}

/** Whether the seat on turn has just rolled two sixes: a third one would end its turn. */
export function hasTwoSixes({ ContinuousTime = 0, localPlayerView }: Rules): boolean {
  const { CurSeat } = DataModelManager.getModel('GameInfoModel');
  const rolls = localPlayerView.playerManagerCom?.getRecordDice(CurSeat) ?? [];
  const recorded = rolls.length - 1 - rolls.findLastIndex((roll) => roll !== SIX);
  return Math.max(ContinuousTime, recorded) >= TWO_SIXES;
}
