/*
 * Holds two tables about the ways to play: modes says which window and game type belong to each,
 * choices what the statistics are told. reportMode goes from a game type through modeOf to a way,
 * and from there to its row in choices.
 */
import { modeOf, type Way } from '@/core/const/gameModes';
import { GameTypes } from '@/core/const/PublicEnum';
import { type WindowId, windowID } from '@/core/const/windowID';
import { reportEvent } from '@/login/reports/reportEvent';
import { SNSReport } from '@/login/reports/SNSReport';
import { ClickModel, ClickSubTypes, ReportType } from '@/login/reports/SnsType';

/** A way to play: the window that sets the game up, and its game type until the player has chosen there. */
export interface Mode {
  window: WindowId;
  gameType: GameTypes;
  /** It is played on the servers. */
  online?: boolean;
  /** Names the bubble over its button. */
  bubble?: string;
}

/**
 * With satisfies each row is checked against Mode, yet the keys stay known, so a misspelt way does
 * not compile. A row without online or bubble simply lacks that field for its readers.
 */
export const modes = {
  online: {
    window: windowID.WindowID_Online2Panel,
    gameType: GameTypes.GT_Online,
    online: true,
    bubble: 'online',
  },
  friends: {
    window: windowID.WindowID_FriendPanel,
    gameType: GameTypes.GT_FriendToPlay,
    online: true,
    bubble: 'friend',
  },
  computer: {
    window: windowID.WindowID_ComputerPanel,
    gameType: GameTypes.GT_Computer,
    bubble: 'computer',
  },
  local: { window: windowID.WindowID_OfflinePanel, gameType: GameTypes.GT_Local, bubble: 'offline' },
  small: {
    window: windowID.WindowID_MiniMapPanel,
    gameType: GameTypes.GT_MinimapPropsOnline,
    online: true,
  },
} satisfies Record<string, Mode>;

/**
 * The type of event lets only names through that begin with "custom_".
 */
interface Choice {
  event: `custom_${string}`;
  click: number;
  model: number;
}

/**
 * Partial, since a way may go without a row; reportMode then sends no event of its own for it.
 */
const choices: Partial<Record<Way, Choice>> = {
  online: { event: 'custom_choose_online', click: ClickSubTypes.CST_Online, model: ClickModel.Click_Online },
  friends: {
    event: 'custom_choose_friends',
    click: ClickSubTypes.CST_Friends,
    model: ClickModel.Click_Friend,
  },
  computer: {
    event: 'custom_choose_computer',
    click: ClickSubTypes.CST_Computer,
    model: ClickModel.Click_Computer,
  },
  local: { event: 'custom_choose_local', click: ClickSubTypes.CST_Local, model: ClickModel.Click_Local },
};

/** Tells the statistics which way to play was chosen. */
export function reportMode(gameType: number): void {
  const { way } = modeOf(gameType);
  // A game type without a way gives undefined here, as does a way without a row, and both skip the
  // block below.
  const choice = way && choices[way];
  if (choice) {
    reportEvent(choice.event);
    SNSReport.notifyReport(ReportType.ClickSnsType, choice.click, choice.model);
  }
  // Sent at each call, also when no row was found, and after the more exact event where there is
  // one.
  reportEvent('custom_login_choose_mode');
}
