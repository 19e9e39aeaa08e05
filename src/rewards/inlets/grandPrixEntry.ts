import { windowID } from '@/core/const/windowID';
import { setText } from '@/core/ui/setText';
import { UIManager } from '@/core/ui/UIManager';
import type { GameNode } from '@/engine';
import { textOf } from '@/text';
import {
  GrandPrixCfgModel,
  type GrandPrixRow,
  getTimeDelayIcon,
  getTimeDelayNum,
} from '../activities/GrandPrixCfgModel';

const { getGrandPrixCfgData, getState, isLevel } = GrandPrixCfgModel;

/** What an icon that leads to the grand prix is made of. */
interface GrandPrixEntry {
  _LeveLcok: GameNode;
  _LcokLab: GameNode;
  _Time: GameNode;
  _TimeLab: GameNode;
  _Lcok: GameNode;
}

/** Tells when the grand prix opens or closes, or from which level on it can be played. */
export function showGrandPrix(entry: GrandPrixEntry, grandPrix: GrandPrixRow): void {
  const hasLevel = isLevel(grandPrix);
  const { isOpen, left } = getState(grandPrix);
  entry._LeveLcok.active = !hasLevel;
  entry._Time.active = hasLevel;
  entry._Lcok.active = hasLevel && !isOpen;
  setText(entry._LcokLab, textOf('label_text.Grand_More_Level', { date: grandPrix.LeveLimit }));
  setText(entry._TimeLab, getTimeDelayIcon(left));
}

/** Opens the grand prix, or tells the player why he cannot play. */
export function enterGrandPrix(): void {
  const grandPrix = getGrandPrixCfgData();
  if (!grandPrix) return;
  const { isOpen, left } = getState(grandPrix);
  if (!isLevel(grandPrix)) explain('Grand_Unlock_level', grandPrix.LeveLimit);
  else if (!isOpen) explain('Grand_Open_Hint', getTimeDelayNum(left));
  else UIManager.getInstance().ShowWindow(windowID.WindowID_GrandPrixPanel);
}

const explain = (key: string, date: string | number) =>
  UIManager.getInstance().alertTips({ text: textOf(`AlertText.${key}`, { date }) });
