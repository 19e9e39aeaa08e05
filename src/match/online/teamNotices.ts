import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import * as svr from '@/protocol/gamesvr';
import type { TeamRoom } from './MIRVORoomService';
import { seatPartner } from './seatPlayers';
import type { UnreadMessage } from './tableServices';

/** What has changed in a team's room. */
export interface TeamRoomChange extends TeamRoom {
  /** Why the room was dissolved. */
  Reason?: number;
  /** Who has left. */
  Uin?: number;
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** What has changed, and whether opponents are being looked for. */
    TeamUp2v2RoomChange: [change: TeamRoomChange, isArranging: boolean];
  }
}

const { TLV_TYPE: Unit } = svr;
const PARTNER_SEAT = 2;

/** The server tells of the room in which a team waits. */
export function onNotify2v2GameInfo({ msgid, buffer, pos }: UnreadMessage): void {
  if (msgid !== svr.MSGID_S2C_BZQ_NOTIFY_INFO) return;
  const notice = new svr.CNotifyInfo2ClientBZQPara();
  if (notice.safeDecodeFromBuffer(buffer, pos) === undefined) return;
  const change: TeamRoomChange = {};
  let isArranging = false;
  for (const { tlv } of notice.TLVInfo.tvalue) {
    switch (tlv.getSubtype()) {
      case Unit.EM_DN_TLV_TEAMUP_CREATE_RSP: {
        const created = tlv.getSelectedTypeXerl(Unit.EM_DN_TLV_TEAMUP_CREATE_RSP);
        change.Result = created.Result.tvalue;
        change.Jeton = created.Jeton.tvalue;
        change.Owner = created.Owner.tvalue;
        change.RoomID = created.RoomID.tvalue;
        change.ServerID = created.ServerID.tvalue;
        change.Token = created.Token.tvalue;
        break;
      }
      case Unit.EM_DN_TLV_TEAMUP_JOIN_RSP: {
        const joined = tlv.getSelectedTypeXerl(Unit.EM_DN_TLV_TEAMUP_JOIN_RSP);
        change.Result = joined.Result.tvalue;
        change.Jeton = joined.Jeton.tvalue;
        change.Status = joined.Status.tvalue;
        break;
      }
      case Unit.EM_DN_TLV_TEAMUP_CHANGE_JETON_RSP: {
        const changed = tlv.getSelectedTypeXerl(Unit.EM_DN_TLV_TEAMUP_CHANGE_JETON_RSP);
        change.Result = changed.Result.tvalue;
        change.Jeton = changed.Jeton.tvalue;
        break;
      }
      case Unit.EM_UPDN_TLV_TEAM_MATE_INFO:
        change.TeamMateInfo = seatPartner(tlv.getSelectedTypeXerl(Unit.EM_UPDN_TLV_TEAM_MATE_INFO));
        break;
      case Unit.EM_UPDN_TLV_TEAM_ROOM_INFO: {
        const room = tlv.getSelectedTypeXerl(Unit.EM_UPDN_TLV_TEAM_ROOM_INFO);
        change.Jeton = room.Jeton.tvalue;
        change.Status = room.Status.tvalue;
        break;
      }
      case Unit.EM_DN_TLV_TEAMUP_START_ARRANGE:
        isArranging = true;
        break;
      case Unit.EM_DN_TLV_TEAMUP_GAME_DISMISS:
        change.Reason = tlv.getSelectedTypeXerl(Unit.EM_DN_TLV_TEAMUP_GAME_DISMISS).Reason.tvalue;
        break;
      case Unit.EM_DN_TLV_TEAMUP_MATE_LEAVE:
        change.Uin = tlv.getSelectedTypeXerl(Unit.EM_DN_TLV_TEAMUP_MATE_LEAVE).Uin.tvalue;
        DataModelManager.getModel('PlayerInfoModel').removePlayer(PARTNER_SEAT);
        MessageCenter.sendMessage(MessageIDS.MsgID_RemovePlayer, PARTNER_SEAT, false);
        break;
    }
  }
  MessageCenter.sendMessage(MessageIDS.MsgID_TeamUp2v2RoomChange, [change, isArranging]);
}
