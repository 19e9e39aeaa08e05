import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import * as so from '@/protocol/logic';
import { QvBuffer } from '@/records';
import * as items from './itemNotices';
import * as seats from './seatNotices';
import * as turns from './turnNotices';

type Told = InstanceType<typeof so.SoNotifyMsgTV>['Value'];

const { TARVO_MSG_NOTIFY_TYPE: Notice } = so;

/** Whom each kind of notice concerns; the others are read and mean nothing here. */
const handlers: { readonly [type: number]: (told: Told) => void } = {
  [Notice.CMD_NOTIFY_USER_READY]: (told) => seats.notifyUserReady(told.NOTIFY_USER_READY),
  [Notice.CMD_NOTIFY_CAST_START]: (told) => turns.notifyCastStart(told.NOTIFY_CAST_START),
  [Notice.CMD_NOTIFY_CAST_RESULT]: (told) => turns.notifyCastResult(told.NOTIFY_CAST_RESULT),
  [Notice.CMD_NOTIFY_RECAST_RESULT]: (told) => turns.notifyRecastResult(told.NOTIFY_RECAST_RESULT),
  [Notice.CMD_NOTIFY_TAKE_OFF_RESULT]: (told) => turns.notifyTakeOffResult(told.NOTIFY_TAKE_OFF_RESULT),
  [Notice.CMD_NOTIFY_MOVE_RESULT]: (told) => turns.notifyMoveResult(told.NOTIFY_MOVE_RESULT),
  [Notice.CMD_NOTIFY_SETTLE_RESULT]: (told) => turns.notifySettleResult(told.NOTIFY_SETTLE_RESULT),
  [Notice.CMD_NOTIFY_PLAYER_EXIT]: (told) => turns.notifyOtherPlayerExit(told.NOTIFY_PLAYER_EXIT),
  [Notice.CMD_NOTIFY_TRUST]: (told) => turns.notifyTrustResult(told.NOTIFY_TRUST),
  [Notice.CMD_NOTIFY_ROUND_ITEM_CHANGE]: (told) =>
    items.notifyPlayerItemChange(told.NOTIFY_ROUND_ITEM_CHANGE),
  [Notice.CMD_NOTIFY_USE_ROUND_ITEM]: (told) => items.notifyPlayerUseItemResult(told.NOTIFY_USE_ROUND_ITEM),
  [Notice.CMD_NOTIFY_START_GAME]: (told) => seats.notifyPrivateRoomStartGame(told.NOTIFY_START_GAME),
  [Notice.CMD_NOTIFY_PRESENT_ITEM]: (told) => items.notifyPlayerGetPropsGift(told.NOTIFY_PRESENT_ITEM),
  [Notice.CMD_NOTIFY_PRIVATE_ROOM_CLOSE]: () => seats.notifyPrivateRoomClose(),
  [Notice.CMD_NOTIFY_USE_MAGIC_EMOJI]: (told) => seats.notifyAIUseMagicEmoji(told.NOTIFY_USE_MAGIC_EMOJI),
  [Notice.CMD_NOTIFY_PLAYER_TALK]: (told) => seats.notifyAISendChatMsg(told.NOTIFY_PLAYER_TALK),
  [Notice.CMD_NOTIFY_KICK_PLAYER]: (told) => seats.notifyKickPlayer(told.NOTIFY_KICK_PLAYER),
  [Notice.CMD_NOTIFY_PLAYER_SKIN_INFO]: (told) => seats.notifyPlayerSkinInfo(told.NOTIFY_PLAYER_SKIN_INFO),
  [Notice.CMD_NOTIFY_BUY_ITEM_RESULT]: (told) => items.notifyBuyItemResult(told.NOTIFY_BUY_ITEM_RESULT),
};

/** Three bytes, the seat and the type: less is no notice. */
const LEAST_BYTES = 8;

/**
 * Takes a notice of the running match. Outside of it and in the background they are dropped: the server sends the match
 * as it stands when the player is back.
 */
export function onHandleGameSoMessage({ byteArray }: { byteArray: Uint8Array<ArrayBuffer> }): void {
  const { isInBackground } = DataModelManager.getModel('SessionModel');
  const scene = SceneManager.getcurSceneName();
  if (byteArray.length < LEAST_BYTES || scene !== SceneManager.Game_Scene_Name || isInBackground) {
    MirvoFacade.getLogger().info(`game notice dropped, scene = ${scene} isInBackground = ${isInBackground}`);
    return;
  }
  // A new record for each: what one brings about is shown while the next one is read.
  const notice = new so.CNotifyGameData();
  if (notice.safeDecodeFromBuffer(QvBuffer.fromUint8Array(byteArray), 0) === undefined) return;
  const { Type, Value } = notice.Value;
  handlers[Type.tvalue]?.(Value);
}
