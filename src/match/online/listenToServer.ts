/*
 * Ties what the game servers send to the functions that act on it. listenToServer subscribes them
 * all in one call, and nothing here takes them off again. Most go through hear, which leaves out
 * events without data. Larger subjects are handled in their own modules, while changes of the
 * party, logouts and seats given or taken by the server are dealt with below.
 */
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS, type PayloadOf } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { EVENT_ID } from '@/mirvo/event';
import { QvGameSvrFerrin } from '@/mirvo/gamesvr/QvGameSvrFerrin';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import * as svr from '@/protocol/gamesvr';
import { showParty } from '../rooms/showParty';
import { tellEnd } from './alerts';
import { onHandleGameSoMessage } from './gameNotices';
import { hear } from './listenToLinks';
import { MIRVORoomService } from './MIRVORoomService';
import { onTableLinkRestored } from './returnToTable';
import { onHandleRoomEventMessage } from './roomEvents';
import { returnUnits } from './roomUnits';
import { onHandleInGameTalk, sendGiftMass } from './tableServices';
import { onNotify2v2GameInfo } from './teamNotices';

declare module '@/core/event/MessageIDS' {
  // The key goes without the MsgID_ prefix that the id has in MessageIDS; the message carries no
  // payload.
  interface EventPayloads {
    /** The server has made this player stand up. */
    SvrHelpStandUp: undefined;
  }
}

/** Hears everything that game servers tell of rooms and matches, for the whole run. */
export function listenToServer(): void {
  hear(EVENT_ID.EVENT_ID_NOTIFY_GAME_SO_EVENT, onHandleGameSoMessage);
  hear(EVENT_ID.EVENT_ID_NOTIFY_GAME_ROOM_EVENT, onHandleRoomEventMessage);
  hear(EVENT_ID.EVENT_ID_NOTIFY_SVR_HELP_LOGOUT, onHandleNotifyUserLogout);
  // listenToLinks hears this same event for the hall, so a change to its data concerns both
  // handlers.
  hear(EVENT_ID.EVENT_ID_NOTIFY_RECONNECT_SUCC, onTableLinkRestored);
  hear(EVENT_ID.EVENT_ID_NOTIFY_SVR_HELP_STANDUP, onNotifySvrHelpStandUp);
  // This event has two handlers, and each gets all of its data, whichever of them it is meant for.
  hear(EVENT_ID.EVENT_ID_EXCEPTION_GAMESVR_RSP_ID_NOT_SUPPORT, sendGiftMass);
  hear(EVENT_ID.EVENT_ID_EXCEPTION_GAMESVR_RSP_ID_NOT_SUPPORT, onNotify2v2GameInfo);
  hear(EVENT_ID.EVENT_ID_NOTIFY_SVR_HELP_SITDOWN, onHelpSitdown);
  // The function is also the key of its own subscription, by which delListen would find it.
  MessageCenter.addListen(onPartyChanged, onPartyChanged, MessageIDS.MsgID_PartyChanged);
  // Registered by message id and not through hear, so no check for absent data comes before the
  // handler.
  QvGameSvrFerrin.registerGameSvrMsgCallback(svr.MSGID_S2C_BZQ_PUSHTABLEMSGS, onHandleInGameTalk);
}

function onPartyChanged(change: PayloadOf<'PartyChanged'>): void {
  // The units to come back with are renewed only while there is a party; showParty also learns
  // that it has ended.
  if (change.party.phase !== 'none') MirvoFacade.getCore().comeBackWith(returnUnits(change.party));
  showParty(change);
}

function onHandleNotifyUserLogout({ reason }: { reason: number }): void {
  // Whoever plays next finds no strangers at the table.
  if (reason === svr.LOGOUT_REASON.ELR_USER_KICK_MULTILOGIN) tellEnd('Common_Notify_Client_Logout');
  else MirvoFacade.getLogger().info(`logged out by the server: ${reason}`);
}

function onNotifySvrHelpStandUp(): void {
  const self = DataModelManager.getModel('PlayerInfoModel').GetSelfInfo();
  if (!self) return;
  // Set before the message goes out, so that whoever hears it already finds the player idle.
  self.playerServerState = svr.PLAYER_STATUS.E_PS_IDLE;
  MessageCenter.sendMessage(MessageIDS.MsgID_SvrHelpStandUp);
}

/** The server has found a seat by itself, or a late answer has come. */
function onHelpSitdown({ msg }: { msg: InstanceType<typeof svr.CResponseSitDownBZQPara> }): void {
  // Takes the same path as the answer to a request, so onSitDownRsp must also cope with a seat
  // that nobody has asked for.
  MIRVORoomService.onSitDownRsp(msg.ResultID.tvalue, msg);
}
