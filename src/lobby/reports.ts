import { SNSReport } from '@/login/reports/SNSReport';
import { ClickModel, ClickPlayingType, ReportType } from '@/login/reports/SnsType';

/** The game that is being set up, as the statistics know it. */
export interface ReportedGame {
  mode: 'local' | 'computer';
  /** Absent for games in teams. */
  game?: 'classic' | 'power';
  players: number;
}

/** Tells the statistics what was touched; `click` is a value of `ClickSubTypes`. */
export function reportClick(click: number, { mode, game, players }: ReportedGame): void {
  const model = mode === 'local' ? ClickModel.Click_Local : ClickModel.Click_Computer;
  const { Playing_Props, Playing_Classic } = ClickPlayingType;
  const playing = game === 'power' ? Playing_Props : Playing_Classic;
  SNSReport.notifyReport(ReportType.ClickSnsType, click, model, playing, players);
}
