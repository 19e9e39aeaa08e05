import { DataModelManager } from '@/core/model/DataModelManager';
import { FBEVENTReport } from '@/login/reports/FBEVENTReport';
import { SNSReport } from '@/login/reports/SNSReport';
import { ClickModel, ClickPlayingType, ReportType } from '@/login/reports/SnsType';

/** The game that is being set up, as the statistics know it. */
export interface ReportedGame {
  mode: 'local' | 'computer';
  /** Absent for games in teams. */
  game?: 'classic' | 'power';
  players: number;
}

/** Tells the analytics what the player does in the lobby, and in which of their tests he is. */
export function reportEvent(event: `custom_${string}`, game?: ReportedGame): void {
  const { IsABTest, abtest_code, isNewUser } = DataModelManager.getModel('GameInfoModel');
  const tests = { is_abtest: IsABTest, abtest_code, is_new_player: isNewUser };
  FBEVENTReport.EventReport(event, null, { ...tests, ...game });
}

/** `click` is a value of `ClickSubTypes`. */
export function reportClick(click: number, { mode, game, players }: ReportedGame): void {
  const model = mode === 'local' ? ClickModel.Click_Local : ClickModel.Click_Computer;
  const { Playing_Props, Playing_Classic } = ClickPlayingType;
  const playing = game === 'power' ? Playing_Props : Playing_Classic;
  SNSReport.notifyReport(ReportType.ClickSnsType, click, model, playing, players);
}
