import { GameTypes } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import * as svr from '@/protocol/gamesvr';
import { TPrivateRoomReplayInfo } from '@/protocol/logic';
import { QvBuffer } from '@/records';
import type { SeatedPlayer } from '../state/seating';
import { friendsRoomTold } from './partyUnits';

// The server's cards of players, and what they tell.

/** The player has left, but his match is still to be seen. */
const isBeingLeft = () => SceneManager.isLeaving() && SceneManager.isInMatch();

/** Seats the player of a card. */
export function userEnter(card?: InstanceType<typeof svr.TPlayerDetailInfoBZQ>): void {
  if (!card || isBeingLeft()) return;
  const seated: SeatedPlayer = {
    llMoney: card.Money.tvalue,
    nPlayerID: card.PlayerID.tvalue,
    dwPlayerUin: card.PlayerUin.tvalue,
    shPlayerStatus: card.PlayerStatus.tvalue,
    shSeatID: card.SeatID.tvalue,
    szNick: card.Nick.tvalue,
    szHeadUrl: card.HeadUrl.tvalue,
    nAccountType: card.AccountType.tvalue,
    nClientType: card.ClientType.tvalue,
    szOpenID: card.OpenID.tvalue,
    llscore: card.Score.tvalue,
  };
  DataModelManager.getModel('PlayerInfoModel').AddPlayerInfo(seated);
}

/** The friends' room that a player's card describes; none when it is gone. */
export function friendsRoomOf({
  PlayerDetailTLV: { tlv },
}: InstanceType<typeof svr.TPlayerDetailInfoBZQ>): InstanceType<typeof TPrivateRoomReplayInfo> | undefined {
  const type = svr.PLAYERDETAIL_TLV_TYPE.EN_PLAYERDETAIL_TLV_SOPLAYERINFO;
  const bytes = tlv.getSubtype() === type ? tlv.getSelectedTypeXerl(type).PlayerInfo.tvalue : undefined;
  if (!bytes?.length) return undefined;
  const room = new TPrivateRoomReplayInfo();
  room.safeDecodeFromBuffer(QvBuffer.fromUint8Array(bytes), 0);
  return room;
}

/** Takes over the friends' room in which the player is. He may still look at the result of its last match. */
export function InitPrivateRoomInfoByReplay(
  room: InstanceType<typeof TPrivateRoomReplayInfo>,
  playerStatus: number,
): void {
  const { E_PS_INGAME, E_PS_READY } = svr.PLAYER_STATUS;
  const hasResult = playerStatus !== E_PS_READY && !isWaitingForFriends();
  const phase = playerStatus === E_PS_INGAME ? 'plays' : hasResult ? 'rests' : 'gathers';
  DataModelManager.getModel('PartyModel').replace(friendsRoomTold(room, phase));
}

/** The rules of a match have not taken over yet, or not any more. */
const isWaitingForFriends = () =>
  DataModelManager.getModel('GameInfoModel').gameType === GameTypes.GT_FriendToPlay;
