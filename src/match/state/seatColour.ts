import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';

/** The colour of a seat in this match, as pictures are named. */
export function seatColour(seat: number): (typeof ConstDefine.PlayerColor)[number] {
  const { gameCtrl, playerColor, playerMaxCount } = DataModelManager.getModel('GameInfoModel');
  const index = (seat + 1 + (gameCtrl?.getColorIndex() ?? playerColor - 1)) % playerMaxCount;
  return ConstDefine.PlayerColor[index] ?? 'blue';
}
