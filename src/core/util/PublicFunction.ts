import { clock } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { OP_TYPE } from '@/protocol/lobby/friends';
import { EM_FRIEND_TYPE, EM_INFO_BIT_FLAG, WHOLE_PROFILE } from '@/protocol/lobby/personalInfo';
import { CommonCfgModel } from '../config/CommonCfgModel';
import { deployment } from '../const/deployment';
import { FriendRoom, GameTypes, InviteSource } from '../const/PublicEnum';
import { windowID } from '../const/windowID';
import { MessageCenter } from '../event/MessageCenter';
import { MessageIDS } from '../event/MessageIDS';
import { DataModelManager } from '../model/DataModelManager';
import { LocalManager } from '../storage/LocalManager';
import type { WindowCall } from '../ui/Windows';
import { host } from './host';
import { looselyEqual } from './SelfMap';
import { textOf } from './textOf';
import { Version } from './Version';

export { jsType, typeOf } from './typeOf';

function openWindow(...call: WindowCall): void {
  MessageCenter.sendMessage(MessageIDS.MsgID_ShowWindow, call, false);
}

/** Ends the game, as far as the host lets it. */
export function OnExitGame(): void {
  host.quit();
}

/** Asks the server for the player's coins, which every coin display then shows. */
export function OnOnlyRefreshCoins(callback?: (result: number) => void): void {
  const { loginRes } = DataModelManager.getModel('SessionModel');
  if (loginRes !== 0) {
    callback?.(loginRes);
    return;
  }
  MirvoFacade.getHallManager().queryTarvoPersonalInfo(EM_INFO_BIT_FLAG.EM_INFO_BEAN, null, (result, info) => {
    if (info?.Result === 0) DataModelManager.getModel('PersonalInfoModel').Bean = info.Bean;
    callback?.(result);
  });
}

/** By relation to another player, the friend operation to offer. */
const friendOperations: { [relation: number]: number } = {
  [EM_FRIEND_TYPE.EM_FRIEND_TYPE_NONE]: OP_TYPE.OP_TYPE_ADD,
  [EM_FRIEND_TYPE.EM_FRIEND_TYPE_PLAT]: OP_TYPE.OP_TYPE_DEL,
  [EM_FRIEND_TYPE.EM_FRIEND_TYPE_GAME]: OP_TYPE.OP_TYPE_DEL,
  [EM_FRIEND_TYPE.EM_FRIEND_TYPE_REQUEST]: OP_TYPE.OP_TYPE_ADD,
  [EM_FRIEND_TYPE.EM_FRIEND_TYPE_IGNORE]: OP_TYPE.OP_TYPE_ADD,
};

/** The friend operation to offer to a player of this relation; 0 for an unknown one. */
export function getFriendOpType(relation: number): number {
  const operation = friendOperations[relation];
  if (operation) return operation;
  MirvoFacade.getLogger().error(`getFriendOpType unknown relation = ${relation}`);
  return 0;
}

/** Chooses between the forms of a text such as "{num} [card|cards]". */
export function getNumUint(count: number, text: string): string {
  const open = text.indexOf('[');
  const close = text.indexOf(']');
  if (open < 0 || close < 0) return text;
  const [one = '', many = ''] = text.slice(open + 1, close).split('|');
  return text.slice(0, open) + (count > 1 ? many : one) + text.slice(close + 1);
}

const invitations: Record<
  InviteSource,
  { text: string; gameType: FriendRoom | GameTypes; isPrivate: boolean }
> = {
  [InviteSource.Friend_Classic]: {
    text: 'FriendSystem.Friend_invite_friendclassic',
    gameType: FriendRoom.Classic,
    isPrivate: true,
  },
  [InviteSource.Friend_Power]: {
    text: 'FriendSystem.Friend_invite_friendpower',
    gameType: FriendRoom.Power,
    isPrivate: true,
  },
  [InviteSource.TeamUp_Classic]: {
    text: 'FriendSystem.Friend_Add_Recent_Source5',
    gameType: GameTypes.GT_TeamUpOnline,
    isPrivate: false,
  },
  [InviteSource.TeamUp_Power]: {
    text: 'FriendSystem.Friend_Add_Recent_Source6',
    gameType: GameTypes.GT_TeamPropsOnline,
    isPrivate: false,
  },
  [InviteSource.Friend_Classic2V2]: {
    text: 'FriendSystem.Friend_invite_teamupclassic',
    gameType: FriendRoom.Classic2V2,
    isPrivate: true,
  },
  [InviteSource.Friend_Power2V2]: {
    text: 'FriendSystem.Friend_invite_teamuppower',
    gameType: FriendRoom.Power2V2,
    isPrivate: true,
  },
};

/** Names the room that an invitation comes from, and notes its kind in `target`; empty for an unknown source. */
export function getSource(
  source: string | number,
  target: { curGameType?: FriendRoom | GameTypes; isPrivateRoom?: boolean },
): string {
  const invitation = invitations[Number.parseInt(String(source), 10) as InviteSource];
  if (!invitation) return '';
  target.curGameType = invitation.gameType;
  if (invitation.isPrivate) target.isPrivateRoom = true;
  return textOf(invitation.text);
}

/** Whether now lies in a window: 0 never, 1 always, "begin-end" or only a begin, in seconds since 1970. */
export function isOpenTime(window: string | number): boolean {
  if (looselyEqual(window, 0) || looselyEqual(window, 1)) return looselyEqual(window, 1);
  const now = Math.round(clock.now() / 1000);
  const [begin, end] = String(window).split('-');
  const isOver = end !== undefined && !(now <= Number.parseInt(end, 10));
  return Number.parseInt(begin ?? '', 10) <= now && !isOver;
}

type ChannelSwitches = Record<string, [store: string, on: boolean]>;

/** Whether players of this channel are asked to rate the game. */
export function isShowRateUs(): boolean {
  const channels = CommonCfgModel.getCommonDataByKey<{
    instantGame?: ChannelSwitches;
    nativePackage?: ChannelSwitches;
  }>('ChannelRateCfg');
  const channel = host.isInstantGame()
    ? channels?.instantGame?.[deployment.instent_game_channel_id]
    : channels?.nativePackage?.[deployment.native_package_channel_id];
  return channel?.[1] ?? false;
}

/** Whether the running version passes a rule such as "1.1.0-9.9.9;1.5.8": a window, then versions left out. */
export function isShowVersion(rule?: string): boolean {
  if (!rule) return true;
  const [window = '', ...leftOut] = rule.split(';');
  const code = Version.Current.VersionCode;
  if (leftOut.some((version) => new Version(version).VersionCode === code)) return false;
  const [min, max, ...more] = window.split('-');
  return min !== undefined && max !== undefined && more.length === 0 && isVersion(min, max);
}

/** Whether the running version lies between two others, both included. */
export const isVersion = Version.isVersion;

const CHAT_REPORT = { type: 1000020, opened: 1 };

/** Runs `whenOn` when chat is on, else asks the player to switch it on. */
export function onChatSwitch(whenSwitchedOn?: () => void, whenOn?: () => void): void {
  const game = DataModelManager.getModel('SessionModel');
  if (game.isOpenChat) {
    whenOn?.();
    return;
  }
  openWindow(windowID.WindowID_Alert, {
    alertTitle: textOf('Region.Chat_Off_Title'),
    mainText: textOf('AlertText.Game_chat_Common_MainText'),
    confirmText: textOf('AlertText.Game_chat_Common_Yes'),
    cancelText: textOf('AlertText.Button_Common_NoUpgrade'),
    confirmCallback: () => {
      game.isOpenChat = true;
      whenSwitchedOn?.();
      host.notifyReport(CHAT_REPORT.type, CHAT_REPORT.opened);
    },
    cancelCallback: () => {
      game.isOpenChat = false;
    },
  });
}

/** Shows the terms of service; false when there are none. */
export function openCompliancePanel(): boolean {
  return openUrl(host.isInstantGame() ? 'termsofservice1_m.html' : deployment.termsOfServiceUrl);
}

/** Whether an address is that of a web page, or of one that lies beside the game. Addresses come from servers, too. */
export function isWebPage(address: string): boolean {
  const base = 'https://beside.the.game/';
  const protocol = URL.canParse(address, base) ? new URL(address, base).protocol : '';
  const isPage = address !== '' && (protocol === 'https:' || protocol === 'http:');
  if (!isPage) MirvoFacade.getLogger().error(`no page is opened for "${protocol}"`);
  return isPage;
}

/** Shows a web page, or one that lies beside the game; false when there is none. */
export function openUrl(address: string): boolean {
  const isPage = isWebPage(address);
  if (isPage) host.openPage(address);
  return isPage;
}

/** Opens a web page outside the game and the program that holds it. */
export function openUrlOutside(address: string): void {
  if (isWebPage(address)) host.openPageOutside(address);
}

/** Another player, as a list or a chat shows him. */
export interface ShownPlayer {
  uin: number;
  nickName: string;
  headUrl: string;
  isWorldChat?: boolean;
}

/** Shows a player's profile. `extra` may know the friendship better than the answer. */
export function queryPlayerInfo(
  player: ShownPlayer | null | undefined,
  self: { uin: number; accounttype: number; clienttype: number },
  extra?: { FriendType?: number; [field: string]: unknown },
): void {
  if (!player) return;
  if (looselyEqual(player.uin, self.uin)) {
    openWindow(windowID.WindowID_PlayerInfoPanel, [false, null]);
    return;
  }
  const wanted = {
    playerUin: player.uin,
    AccountType: self.accounttype,
    ClientType: self.clienttype,
    nickName: player.nickName,
    headUrl: player.headUrl,
  };
  MirvoFacade.getHallManager().queryTarvoPersonalInfo(WHOLE_PROFILE, wanted, (_result, info) => {
    if (info?.Result !== 0) return;
    const profile = {
      ...info,
      seatID: 0,
      friendsType: windowID.WindowID_RankPanel,
      isBlock: LocalManager.getBlockPlayer().includes(String(info.GameUin)),
      FriendType: extra?.FriendType ?? info.FriendType,
    };
    openWindow(windowID.WindowID_PlayerInfoPanel, [
      player.isWorldChat ? 'FromWorldChat' : 'Ohter',
      profile,
      extra,
    ]);
  });
}

/** Local date and time of seconds since 1970, as in "2024-03-5 7:4:0". */
export function timestampToTime(seconds: number): string {
  const date = new Date(seconds * 1000);
  const month = String(date.getMonth() + 1).padStart(2, '0');
  const time = [date.getHours(), date.getMinutes(), date.getSeconds()].join(':');
  return `${date.getFullYear()}-${month}-${date.getDate()} ${time}`;
}
