import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { EVENT_ID, onEvent } from '@/mirvo/event';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import * as svr from '@/protocol/gamesvr';
import { onHandleNotifyUserLogout, onNotifyClientExeCmd } from './expulsion';
import { onHandleGameSoMessage } from './gameNotices';
import { MIRVORoomService } from './MIRVORoomService';
import * as connection from './reconnect';
import { onHandleRoomEventMessage } from './roomEvents';
import { onHandleInGameTalk, sendGiftMass } from './tableServices';
import { onNotify2v2GameInfo } from './teamNotices';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The server has made this player stand up. */
    SvrHelpStandUp: undefined;
  }
}

/** Hears everything that the connection tells of rooms and matches, for the whole run. */
export function listenToServer(): void {
  const hear = <Data>(eventId: number, take: (data: Data) => void) =>
    onEvent<Data>(eventId, (_target, { data }) => {
      if (data !== undefined && data !== null) take(data);
    });
  hear(EVENT_ID.EVENT_ID_NOTIFY_GAME_SO_EVENT, onHandleGameSoMessage);
  hear(EVENT_ID.EVENT_ID_NOTIFY_GAME_ROOM_EVENT, onHandleRoomEventMessage);
  hear(EVENT_ID.EVENT_ID_NOTIFY_SVR_HELP_LOGOUT, onHandleNotifyUserLogout);
  hear(EVENT_ID.EVENT_ID_NOTIFY_RECONNECT_SUCC, connection.onHandleReconnectSucc);
  hear(EVENT_ID.EVENT_ID_NOTIFY_RECONNECT_FAIL, connection.onHandleReconnectFail);
  hear(EVENT_ID.EVENT_ID_NOTIFY_NET_STATE_CHANGED, connection.onNetworkStateChanged);
  hear(EVENT_ID.EVENT_ID_NOTIFY_SVR_HELP_STANDUP, onNotifySvrHelpStandUp);
  hear(EVENT_ID.EVENT_ID_NOTIFY_CLIENT_EXE_CMD, onNotifyClientExeCmd);
  hear(EVENT_ID.EVENT_ID_EXCEPTION_GAMESVR_RSP_ID_NOT_SUPPORT, sendGiftMass);
  hear(EVENT_ID.EVENT_ID_EXCEPTION_GAMESVR_RSP_ID_NOT_SUPPORT, onNotify2v2GameInfo);
  hear(EVENT_ID.EVENT_ID_NOTIFY_SVR_HELP_SITDOWN, onHelpSitdown);
  MirvoFacade.getCore().registerGameSvrMsgCallback(svr.MSGID_S2C_BZQ_PUSHTABLEMSGS, (talk) =>
    onHandleInGameTalk(talk as InstanceType<typeof svr.CNotifyTableMsgsParaBZQ>),
  );
}

function onNotifySvrHelpStandUp(): void {
  const self = DataModelManager.getModel('PlayerInfoModel').GetSelfInfo();
  if (!self) return;
  self.playerServerState = svr.PLAYER_STATUS.E_PS_IDLE;
  MessageCenter.sendMessage(MessageIDS.MsgID_SvrHelpStandUp);
}

/** The server has found a seat by itself, or a late answer has come. */
function onHelpSitdown({ msg }: { msg: InstanceType<typeof svr.CResponseSitDownBZQPara> }): void {
  MIRVORoomService.onSitDownRsp(msg.ResultID.tvalue, msg);
}
