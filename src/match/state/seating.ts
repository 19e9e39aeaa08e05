import { ConstDefine, PLAYER_TYPE } from '@/core/const/ConstDefine';
import { PlayerStates } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { looselyEqual } from '@/core/util/SelfMap';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { exists } from './exists';
import type { GameInfoModel } from './GameInfoModel';
import { PlayerInfoItem } from './PlayerInfoItem';
import type { PlayerInfoModel } from './PlayerInfoModel';

/** The server's states of a player that the roster knows. */
export const ServerState = { plays: 3, sitDown: 4, ready: 5 };

/** A player as the room's server describes him. */
export interface SeatedPlayer {
  dwPlayerUin: number;
  /** Server seat. */
  shSeatID: number;
  llMoney: number;
  szNick: string;
  szHeadUrl: string;
  nPlayerID: number;
  nAccountType: number;
  nClientType: number;
  szOpenID: string;
  llscore: number;
  shPlayerStatus: number;
}

/** The seat states that a loaded game begins with, in set-up order. */
export interface SavedSeats {
  playersInfo: readonly { PlayerStatus: number }[];
}

/** The player's own profile. */
const profile = () => DataModelManager.getModel('PersonalInfoModel');

/** The faces of those who play along at the player's device; he has his own. */
const GUESTS = [
  'img_avatar_indian_women_2',
  'img_avatar_indian_man_1',
  'img_avatar_indian_women_1',
  'img_avatar_indian_man_3',
  'img_avatar_indian_women_3',
  'img_avatar_indian_man_2',
];

/** Seats the players of a local game. Two of them sit opposite each other. */
export function seatLocalPlayers(roster: PlayerInfoModel, game: GameInfoModel, saved?: SavedSeats): void {
  const { playerNum, names, teamCodes } = game;
  const seats = roster.playerInfoItemList;
  const own = profile().Profile;
  const faces = [own, ...GUESTS.filter((face) => face !== own)];
  game.WinNum = playerNum - 1;
  for (let index = 0; index < playerNum; index++) {
    const seat = playerNum === ConstDefine.PLAYER_TWO && index === 1 ? 2 : index;
    const player = seats[seat] ?? roster.createOfflinePlayer(index, seat, index);
    seats[seat] = player;
    player.nickName = names[index] ?? '';
    player.headUrl = faces[index] ?? own;
    if (game.isLocalTeamUp()) player.TeamCode = teamCodes[index] ?? 0;
    const state = saved?.playersInfo[index]?.PlayerStatus;
    if (state !== undefined && playerNum > ConstDefine.PLAYER_TWO) roster.notePlayerState(seat, state);
  }
}

/** Whether the server describes the player on this device. He has no seat yet when he enters a room. */
export const isSelf = ({ dwPlayerUin }: SeatedPlayer, { userUin }: GameInfoModel): boolean =>
  looselyEqual(dwPlayerUin, userUin);

/** The team of a server seat; 0 where everybody plays for himself. */
export const teamAt = (serverSeat: number, game: GameInfoModel): number =>
  (game.isTeamUp() && game.teamCodes[serverSeat]) || 0;

/** Puts a player whom the server has described on his seat. */
export function seatOnlinePlayer(
  roster: PlayerInfoModel,
  game: GameInfoModel,
  seated: SeatedPlayer,
  localSeat: number,
): void {
  const log = MirvoFacade.getLogger();
  log.info(`AddPlayerInfo portrait = ${seated.szHeadUrl.split('?')[0]}`);
  const isOwn = isSelf(seated, game);
  if (isOwn) {
    game.mySeatId = seated.shSeatID;
    profile().Bean = seated.llMoney;
  }
  const seat = localSeat || (isOwn ? 0 : roster.GetLocalSeatFrom(seated.shSeatID, game.playerNum));
  log.info(
    `AddPlayerInfo playerNum = ${game.playerNum} searchNum = ${roster.searchNum} seat = ${seat} serverSeat = ${seated.shSeatID}`,
  );
  if (!exists('seat', seat, game.playerMaxCount)) return;
  const player = roster.getPlayer(seat) ?? new PlayerInfoItem(seat, seated.shSeatID);
  player.playerType = PLAYER_TYPE.PT_NORMAL;
  player.SeverSeatId = seated.shSeatID;
  player.TeamCode = teamAt(seated.shSeatID, game);
  player.playerUin = seated.dwPlayerUin;
  player.nickName = seated.szNick;
  player.headUrl = seated.szHeadUrl || ConstDefine.defaultURL;
  player.playerChatId = seated.nPlayerID;
  player.AccountType = seated.nAccountType;
  player.ClientType = seated.nClientType;
  player.OpenID = seated.szOpenID;
  player.allExp = seated.llscore;
  player.gainedExp = 0;
  player.playerServerState = seated.shPlayerStatus;
  player.isReady = seated.shPlayerStatus === ServerState.ready;
  player.isAway = false;
  player.money = seated.llMoney;
  roster.playerInfoItemList[seat] = player;
  roster.notePlayerState(seat, PlayerStates.PS_Wait);
  MessageCenter.sendMessage(MessageIDS.MsgID_AddPlayerInfo, [seat], false);
}
