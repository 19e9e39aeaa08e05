import { ConstDefine } from '@/core/const/ConstDefine';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { clock } from '@/engine';
import { TALK_TYPE } from '@/protocol/gamesvr';
import * as so from '@/protocol/logic';
import { beginMatch } from '../state/turn';
import { tellEnd } from './alerts';
import { openFriendsRoom } from './openFriendsRoom';
import { localSeat } from './seats';

// What the server tells of the players at the table.

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** Seconds until the friends' room closes. */
    PrivateRoomLeftSecond: number;
    /** The friends have started their match. */
    FriendGameStart: undefined;
    /** A seat throws something at another one. */
    AIUseMagicEmoji: { startPlayer: number; targetPlayer: number; ItemID: number };
  }
}

const roster = () => DataModelManager.getModel('PlayerInfoModel');

/** Notes when the friends' room closes; `isWaiting` tells whether the message may wait. */
export function keepClosingTime(seconds: number, isWaiting = false): void {
  const room = DataModelManager.getModel('PrivateRoomModel');
  room.LeftSecond = seconds;
  room.endTime = clock.now() + 1000 * seconds;
  if (seconds > 0) MessageCenter.sendMessage(MessageIDS.MsgID_PrivateRoomLeftSecond, seconds, isWaiting);
}

export function notifyUserReady(ready: InstanceType<typeof so.TCMD_NOTIFY_USER_READY>): void {
  if (ready.Result.tvalue !== 0) return;
  const game = DataModelManager.getModel('GameInfoModel');
  const seat = localSeat(ready.SeatID.tvalue);
  if (seat < 0) return;
  const player = roster().getPlayer(seat);
  if (player) player.isReady = true;
  if (game.isPrivateRoom() || game.canReady)
    MessageCenter.sendMessage(MessageIDS.MsgID_NotifyUserReady, seat);
  if (seat !== ConstDefine.MyLocalSeatID) return;
  for (const { Type, Value } of ready.TLVInfo.tvalue) {
    if (Type.tvalue === so.TLV_TYPE.EM_DOWN_TLV_PRIVATE_ROOM_RESTART_INFO) {
      keepClosingTime(Value.ReStartInfo.LeftSecond.tvalue);
    }
  }
}

export function notifyPrivateRoomStartGame({ Result }: InstanceType<typeof so.TCMD_NOTIFY_START_GAME>): void {
  beginMatch(DataModelManager.getModel('GameInfoModel'));
  if (Result.tvalue === 0) MessageCenter.sendMessage(MessageIDS.MsgID_FriendGameStart);
  else notifyPrivateRoomClose();
}

export function notifyPrivateRoomClose(): void {
  tellEnd('Game_Friend_Join_Room_Closed', openFriendsRoom);
}

export function notifyAIUseMagicEmoji(thrown: InstanceType<typeof so.TCMD_NOTIFY_USE_MAGIC_EMOJI>): void {
  const [startPlayer, targetPlayer] = [localSeat(thrown.SeatID.tvalue), localSeat(thrown.DstSeatID.tvalue)];
  if (startPlayer < 0 || targetPlayer < 0) return;
  const ItemID = thrown.ID.tvalue;
  MessageCenter.sendMessage(MessageIDS.MsgID_AIUseMagicEmoji, { startPlayer, targetPlayer, ItemID });
}

export function notifyAISendChatMsg(talk: InstanceType<typeof so.TCMD_NOTIFY_PLAYER_TALK>): void {
  const { ETT_EMOJ, ETT_VOICE } = TALK_TYPE;
  const localSeatId = localSeat(talk.SeatID.tvalue);
  if (!isHeard(localSeatId)) return;
  const message = {
    TalkType: talk.Type.tvalue === ETT_EMOJ ? ETT_EMOJ : ETT_VOICE,
    TalkID: talk.TalkID.tvalue,
    Msg: talk.Msg.tvalue,
    localSeatId,
  };
  MessageCenter.sendMessage(MessageIDS.MsgID_NotifyChat, message, false);
}

/** Whether this player wants to hear what a seat says; his own words he has seen already. */
export function isHeard(seat: number | undefined): boolean {
  const player = seat !== undefined && seat > 0 ? roster().getPlayer(seat) : undefined;
  return player !== undefined && !player.isBlockChat && DataModelManager.getModel('GameInfoModel').isOpenChat;
}

export function notifyKickPlayer({ SeatID }: InstanceType<typeof so.TCMD_NOTIFY_KICK_PLAYER>): void {
  const seat = localSeat(SeatID.tvalue);
  if (seat < 0) return;
  if (seat === ConstDefine.MyLocalSeatID) {
    MessageCenter.sendMessage(MessageIDS.MsgID_ClearTable, undefined, false);
    return;
  }
  roster().noteLeft(seat);
  MessageCenter.sendMessage(MessageIDS.MsgID_RemovePlayer, seat, false);
}

export function notifyPlayerSkinInfo({ Skin }: InstanceType<typeof so.TCMD_NOTIFY_PLAYER_SKIN_INFO>): void {
  for (const { SeatID, Info } of Skin.tvalue) updatePlayerSkinInfo(localSeat(SeatID.tvalue), Info.tvalue);
}

/** Two ids of four bytes: the bubble, and the dice. Shorter ones change nothing. */
export function updatePlayerSkinInfo(seat: number, info: Uint8Array): void {
  const player = roster().getPlayer(seat);
  if (!player || info.length < 8) return;
  const ids = new DataView(info.buffer, info.byteOffset);
  player.bubbleSkinId = ids.getInt32(0);
  player.diceSkinId = ids.getInt32(4);
}
