import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';

/** The colour of a seat in this match, as pictures are named. */
export function seatColour(seat: number): (typeof ConstDefine.PlayerColor)[number] {
  const { gameCtrl, playerColor } = DataModelManager.getModel('GameInfoModel');
  const first = gameCtrl?.getColorIndex() ?? playerColor - 1;
  return ConstDefine.PlayerColor[colourIndex(seat, first)] ?? 'blue';
}

/** Index of a seat's colour. `first` is one less than that of seat 0, as the rules and their messages tell it. */
export function colourIndex(seat: number, first: number): number {
  return (first + 1 + seat) % DataModelManager.getModel('GameInfoModel').playerMaxCount;
}
