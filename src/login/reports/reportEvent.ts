import { DataModelManager } from '@/core/model/DataModelManager';
import { type ExtraObj, FBEVENTReport } from './FBEVENTReport';

/** An event that counts once in a run. */
const ONCE = { extraType: 1 };

/** Tells the analytics what the player does, in which game, and in which of their tests he is. */
export function reportEvent(
  event: `custom_${string}`,
  game?: Pick<ExtraObj, 'mode' | 'game' | 'players' | 'bet'>,
  isOnce = false,
): void {
  const { IsABTest, abtest_code, isNewUser } = DataModelManager.getModel('SessionModel');
  const tests = { is_abtest: IsABTest, abtest_code, is_new_player: isNewUser };
  FBEVENTReport.EventReport(event, isOnce ? ONCE : null, { ...tests, ...game });
}
