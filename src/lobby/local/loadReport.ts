import { GameTypes } from '@/core/const/PublicEnum';
import { SNSReport } from '@/login/reports/SNSReport';
import { LocalSaveSubTypes, ReportType } from '@/login/reports/SnsType';
import type { SavedMatch } from '@/match/save/records';

const few = (two: number, three: number, four: number) => ({ 2: two, 3: three, 4: four });

/** What the statistics call a loaded game: by its type, and by its players where that matters. */
const subTypes: { readonly [gameType: number]: number | { readonly [players: number]: number } } = {
  [GameTypes.GT_Local]: few(
    LocalSaveSubTypes.LSST_LoadSave_Classic_Two,
    LocalSaveSubTypes.LSST_LoadSave_Classic_Three,
    LocalSaveSubTypes.LSST_LoadSave_Classic_Four,
  ),
  [GameTypes.GT_PropsLocal]: few(
    LocalSaveSubTypes.LSST_LoadSave_Powerup_Two,
    LocalSaveSubTypes.LSST_LoadSave_Powerup_Three,
    LocalSaveSubTypes.LSST_LoadSave_Powerup_Four,
  ),
  [GameTypes.GT_TeamUpLocal]: LocalSaveSubTypes.LSST_LoadSave_Teamup,
  [GameTypes.GT_FiveLocal]: LocalSaveSubTypes.LSST_LoadSave_Classic_Five,
  [GameTypes.GT_SixLocal]: LocalSaveSubTypes.LSST_LoadSave_Classic_Six,
  [GameTypes.GT_FivePropsLocal]: LocalSaveSubTypes.LSST_LoadSave_Powerup_Five,
  [GameTypes.GT_SixPropsLocal]: LocalSaveSubTypes.LSST_LoadSave_Powerup_Six,
};

/** Tells the statistics that a saved game goes on. */
export function reportLoad({ gameType, playerNum }: SavedMatch): void {
  const found = subTypes[gameType];
  const subType = typeof found === 'object' ? found[playerNum] : found;
  if (subType) SNSReport.notifyReport(ReportType.LocalSaveSnsType, subType);
}
