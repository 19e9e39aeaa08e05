import { reportOf } from '@/core/const/gameModes';
import { SNSReport } from '@/login/reports/SNSReport';
import { ReportType } from '@/login/reports/SnsType';
import type { SavedMatch } from '@/match/save/records';

/** Tells the statistics that a saved game goes on. */
export function reportLoad({ gameType, playerNum }: SavedMatch): void {
  const subType = reportOf('loaded', gameType, playerNum);
  if (subType) SNSReport.notifyReport(ReportType.LocalSaveSnsType, subType);
}
