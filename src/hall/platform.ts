import type { GroupConfigRequest } from '@/core/config/CustomConfigLoader';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { Version } from '@/core/util/Version';
import { GameSvrErrorCode } from '@/protocol/GameSvrErrorCode';
import { msgid } from '@/protocol/msgid';
import { CReqGroupCustomizedConfig, CRspGroupCustomizedConfig } from '@/protocol/platform/customConfig';
import {
  CReqGenerateDate,
  CReqQueryDateByDateStr,
  CRspGenerateDate,
  CRspQueryDateByDateStr,
  ENUM_DATE_MODE,
  type TDateInfo,
} from '@/protocol/platform/dateSvr';
import { CReqGetItemInfo, CRspGetItemInfo } from '@/protocol/platform/dbAssist';
import { QvByteArrayToHexStr } from '@/records/codec';
import { svrtype } from '@/records/svrtype';
import { askService, type Done } from './send';
import { getPlayerInfo, signed } from './signed';

/** A room of friends that is to be made. */
export interface FriendsRoomRequest {
  sceneID: number;
  /** What is played in it, the owner's colour and the stake. */
  _reserve: Uint8Array;
}

/** Where a new room of friends is, and whose it is. */
export interface FriendsRoomReply {
  DateSvrInfo?: { SceneID: number; RoomID: number; SvrID: number };
  UsrBaseInfo?: { Uin: number };
  /** The appointment behind it; whoever enters names it. */
  DateInfo?: InstanceType<typeof TDateInfo>;
}

/** A room of friends as it is found. */
export type FriendsRoomRecord = ReturnType<typeof roomIn>;

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** 0 and the new room, or why there is none. */
    CreatePrivateRoomRsp: [result: number, reply?: FriendsRoomReply];
  }
}

const MOST_FRIENDS = 4;

/** What the game asks of services that all games of the platform share. */
export const platform = {
  /** Asks for the configuration tables whose copies here are old. */
  queryCustomConfig(
    { ReqGroupID, ...tables }: GroupConfigRequest,
    done: Done<InstanceType<typeof CRspGroupCustomizedConfig>>,
  ) {
    const request = new CReqGroupCustomizedConfig();
    signed(request.ReqPlayerInfo).Version.tvalue = Version.getGameVerValue();
    // Numbers are listed in ascending order.
    const ReqGroupConfigInfo = Object.entries<{ md5?: number[] }>(tables).map(([id, { md5 = [] }]) => ({
      ID: Number(id),
      Md5: QvByteArrayToHexStr(md5),
    }));
    request.fill({ ReqGroupID, Capacity: 1, ReqGroupConfigInfo });
    const { FE_SERVICEDISPATCHER: server } = svrtype;
    const address = { msgid: msgid.ID_C2S_GROUP_CONFIG, server, answer: CRspGroupCustomizedConfig };
    askService(address, request, done);
  },

  /** Has a room of friends made; the answer is told to all, unless the player has given the room up. */
  createPrivateRoom({ sceneID, _reserve }: FriendsRoomRequest) {
    const request = new CReqGenerateDate().fill({
      SceneID: sceneID,
      DateMode: ENUM_DATE_MODE.ENM_PLAYER_ADD_NEED_ROOMID_NO_PASSWD,
      MaxFriendsNum: MOST_FRIENDS,
      NickName: getPlayerInfo().nickname,
      MaxBeiNum: 0,
      Reserve: _reserve,
    });
    signed(request.UsrBaseInfo);
    const { FE_SERVICEDISPATCHER: server } = svrtype;
    const address = { msgid: msgid.ID_C2S_GENERATE_DATE, server, answer: CRspGenerateDate };
    const made: Done<InstanceType<typeof CRspGenerateDate>> = (result, answer) => {
      const told: [number, FriendsRoomReply?] = answer
        ? [answer.ResultID.tvalue, newRoomIn(answer)]
        : [result];
      MessageCenter.sendMessage(MessageIDS.MsgID_CreatePrivateRoomRsp, told, false);
    };
    askService(address, request, getPlayerInfo().room.whileOn(made));
  },

  /** Finds a room of friends by its number. One that is not there has no owner. */
  reqQueryDateByDateStr(number: string, done: Done<FriendsRoomRecord>) {
    const request = new CReqQueryDateByDateStr().fill({ DateStr: number });
    signed(request.UsrBaseInfo);
    const { FE_SERVICEDISPATCHER: server } = svrtype;
    const address = { msgid: msgid.ID_C2S_QUERY_DATE_BY_ID, server, answer: CRspQueryDateByDateStr };
    askService(address, request, (result, answer) => done(result, answer && roomIn(answer)));
  },

  /** Asks for everything that the player owns. */
  getBackpackItemInfo(done: Done<InstanceType<typeof CRspGetItemInfo>>) {
    const request = signed(new CReqGetItemInfo()).fill({ AppID: getPlayerInfo().gameid });
    const address = {
      msgid: msgid.ID_C2S_GET_ITEM_INFO,
      server: svrtype.FE_DBASSIST,
      answer: CRspGetItemInfo,
    };
    askService(address, request, done);
  },
};

function newRoomIn(answer: InstanceType<typeof CRspGenerateDate>): FriendsRoomReply {
  const { DateSvrInfo, UsrBaseInfo, DateInfo } = answer;
  const { SceneID, RoomID, SvrID } = DateSvrInfo;
  return {
    DateSvrInfo: { SceneID: SceneID.tvalue, RoomID: RoomID.tvalue, SvrID: SvrID.tvalue },
    UsrBaseInfo: { Uin: UsrBaseInfo.Uin.tvalue },
    DateInfo,
  };
}

function roomIn(answer: InstanceType<typeof CRspQueryDateByDateStr>) {
  const { DateSvrInfo, DateIdInfo } = answer;
  return {
    /** The player has named so many wrong numbers that he has to wait. */
    isTooOften: answer.ResultID.tvalue === GameSvrErrorCode.ERR_PLAYER_SEND_TOO_QUICK_IN_10SEC,
    svrID: DateSvrInfo.SvrID.tvalue,
    roomID: DateSvrInfo.RoomID.tvalue,
    expireTime: DateSvrInfo.ExpireTime.tvalue,
    sceneID: DateSvrInfo.SceneID.tvalue,
    DateID: DateIdInfo.DateID.tvalue,
    /** The room's number, as friends type it in. */
    DateStr: DateIdInfo.DateStr.tvalue,
    NeedPasswd: answer.NeedPasswd.tvalue,
    ReqRoundNum: answer.ReqRoundNum.tvalue,
    /** The owner; 0 when there is no such room. */
    CreateUin: answer.CreateUin.tvalue,
    CreaterNickName: answer.CreaterNickName.tvalue,
    MaxBeiNum: answer.MaxBeiNum.tvalue,
    PlayerNum: answer.PlayerNum.tvalue,
    RoomPasswd: answer.RoomPasswd.tvalue,
    /** What is played in it, the owner's colour and the stake. */
    Reserve: answer.Reserve.tvalue,
  };
}
