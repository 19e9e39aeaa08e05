import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { UIManager } from '@/core/ui/UIManager';
import { textOf } from '@/text';
import type { GameInfoModel } from '../state/GameInfoModel';
import type { PlayerInfoModel } from '../state/PlayerInfoModel';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** Points at a slot of a seat's bar; kind 0 ends all pointing. */
    InitArrowItem: [seat: number, kind: number];
    /** Says beside a seat's bar why to use an item; kind 0 ends it. */
    LocalPropsPromtPanel: [seat: number, kind: number];
  }
}

const { DoubleCastData, ControlCastData, AvoidKickData } = ConstDefine.PropsType;

/** Words the suggestion of an item, with the reason that the roster holds; empty for an item without one. */
export function suggestionText(itemId: number, roster: PlayerInfoModel, game: GameInfoModel): string {
  const key = suggestionKey(itemId, roster, game);
  return key ? textOf(`PropsPromtText.Game_classic_newusertips_${key}`) : '';
}

function suggestionKey(itemId: number, roster: PlayerInfoModel, game: GameInfoModel): string {
  if (itemId === DoubleCastData) return 'doubledistance';
  if (itemId === AvoidKickData) return 'shild';
  if (itemId !== ControlCastData) return '';
  if (roster.canRunChess) return 'dicecontrolrun';
  if (roster.AIDiceControl === ConstDefine.PickChessMax) return 'dicecontrolmoveout';
  if (roster.AIDiceControl === game.playerMaxGrid - 1) return 'dicecontrolfinish';
  return 'dicecontrolbump';
}

/** Ends all pointing at items, and what was said about them. */
export function endSuggestions(): void {
  MessageCenter.sendMessage(MessageIDS.MsgID_InitArrowItem, [0, 0]);
  MessageCenter.sendMessage(MessageIDS.MsgID_LocalPropsPromtPanel, [0, 0]);
  UIManager.getInstance().HideWindow(windowID.WindowID_PropsPromtPanel);
}
