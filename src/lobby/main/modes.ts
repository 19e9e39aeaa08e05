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

interface Choice {
  event: `custom_${string}`;
  click: number;
  model: number;
}

const online: Choice = {
  event: 'custom_choose_online',
  click: ClickSubTypes.CST_Online,
  model: ClickModel.Click_Online,
};
const local: Choice = {
  event: 'custom_choose_local',
  click: ClickSubTypes.CST_Local,
  model: ClickModel.Click_Local,
};
const computer: Choice = {
  event: 'custom_choose_computer',
  click: ClickSubTypes.CST_Computer,
  model: ClickModel.Click_Computer,
};
const friends: Choice = {
  event: 'custom_choose_friends',
  click: ClickSubTypes.CST_Friends,
  model: ClickModel.Click_Friend,
};

const choices: { readonly [gameType: number]: Choice } = {
  [GameTypes.GT_Online]: online,
  [GameTypes.GT_PropsOnline]: online,
  [GameTypes.GT_MinimapOnline]: online,
  [GameTypes.GT_TeamUpOnline]: online,
  [GameTypes.GT_MinimapPropsOnline]: online,
  [GameTypes.GT_Local]: local,
  [GameTypes.GT_PropsLocal]: local,
  [GameTypes.GT_TeamUpLocal]: local,
  [GameTypes.GT_Computer]: computer,
  [GameTypes.GT_PropsComputer]: computer,
  [GameTypes.GT_FriendToPlay]: friends,
};

/** Tells the statistics which way to play was chosen. */
export function reportMode(gameType: number): void {
  const choice = choices[gameType];
  if (choice) {
    reportEvent(choice.event);
    SNSReport.notifyReport(ReportType.ClickSnsType, choice.click, choice.model);
  }
  reportEvent('custom_login_choose_mode');
}
