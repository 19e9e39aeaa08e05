import { assign } from '@/base/assign';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import * as svr from '@/protocol/gamesvr';
import { TPrivateRoomReplayInfo } from '@/protocol/logic';
import { QvBuffer } from '@/records';
import type { SeatedPlayer } from '../state/seating';
import { RoomNumMaxCount } from './PrivateRoomModel';

// The server's cards of players, and what they tell.

/** Local seat of the partner in a team of two. */
const PARTNER_SEAT = 2;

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

/** Seats the partner opposite this player; gives what the team's room shows of him. */
export function seatPartner({ Uin, Nick, Profile, Score, Bean }: InstanceType<typeof svr.TTeamMateInfo>) {
  const partner: SeatedPlayer = {
    llMoney: 0,
    nPlayerID: 0,
    dwPlayerUin: Uin.tvalue,
    shPlayerStatus: 0,
    shSeatID: 0,
    szNick: Nick.tvalue,
    szHeadUrl: Profile.tvalue,
    nAccountType: 0,
    nClientType: 0,
    szOpenID: '',
    llscore: Score.tvalue,
  };
  DataModelManager.getModel('PlayerInfoModel').AddPlayerInfo(partner, PARTNER_SEAT);
  return {
    Bean: Bean.tvalue,
    Nick: Nick.tvalue,
    Profile: Profile.tvalue,
    Uin: Uin.tvalue,
    Score: Score.tvalue,
  };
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

/** Takes over the friends' room in which the player is. */
export function InitPrivateRoomInfoByReplay(
  room: InstanceType<typeof TPrivateRoomReplayInfo>,
  playerStatus: number,
): void {
  assign(DataModelManager.getModel('PrivateRoomModel'), {
    isReplay: true,
    roomOwnerUin: room.OwnerUin.tvalue,
    roomNum: String(room.DateNum.tvalue).padStart(RoomNumMaxCount, '0'),
    playType: room.PlayMode.tvalue,
    colorIndex: room.OwnerColor.tvalue,
    roomOwnerSeatID: room.OwnerSeatID.tvalue,
    playerStatus,
    minBean: room.Jeton.tvalue,
  });
}
