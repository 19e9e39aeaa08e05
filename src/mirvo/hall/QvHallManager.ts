import { msgid } from '@/protocol/msgid';
import {
  CReqRecommandRoom,
  CRspRecommandRoom,
  RECOMMAND_TYPE,
  SearchErrCode,
  TSearchByNode,
  TSearchCondition,
} from '@/protocol/platform/quick';
import { CReqUnlock, CRspUnlock, enResponseResultID } from '@/protocol/platform/relation';
import { i32, type QvStruct, record } from '@/records';
import { svrtype } from '@/records/svrtype';
import { QvResult } from '../const/result';
import type { Done } from '../core/operations';
import { developmentArg } from '../head/bootArgs';
import { mirvo } from '../head/mirvo';
import { QvHallSession } from './QvHallSession';

/** Asks for the room in which the player is held. */
const anyScene = -1;

export type RecommendedRoom = InstanceType<typeof CRspRecommandRoom>;

export interface RoomSearchOptions {
  /** Looks for a table rather than for a room. */
  isTableNumSearch?: boolean;
}

const CRspFetchMissionStatus = record('CRspFetchMissionStatus', { ResultID: i32 });

/** The game's way to the services behind the hall. */
export class QvHallManager extends QvHallSession {
  /** Finds a server and a room for a scene. */
  recommendRoomByScene(sceneId: number, done?: Done, options?: RoomSearchOptions): number {
    const { EM_FIXSCENE_RECOMMAND, EM_TABLENUM_RECOMMAND } = RECOMMAND_TYPE;
    const type = options?.isTableNumSearch ? EM_TABLENUM_RECOMMAND : EM_FIXSCENE_RECOMMAND;
    const condition = new TSearchCondition().fill({ SceneID: sceneId, ExpectAppID: this.playerInfo.gameid });
    return this.searchRoom(type, condition, sceneId === anyScene, done);
  }

  recommendRoomByNode(nodeId: number, done?: Done): number {
    const { gameid } = this.playerInfo;
    const condition = new TSearchByNode();
    condition.fill({ NodeID: nodeId, ExpectAppID: gameid, ExpectGameID: gameid, Reserver: -1 });
    return this.searchRoom(RECOMMAND_TYPE.EM_DYNSCENE_RECOMMAND, condition, false, done);
  }

  /** Where the player is held, if anywhere: the answer's `IsLocked` and the three beside it. */
  queryPlayerLockState(done?: Done): number {
    return this.recommendRoomByScene(anyScene, done);
  }

  private searchRoom(type: number, condition: QvStruct, isLockQuery: boolean, done?: Done): number {
    const { clienttype, gameid } = this.playerInfo;
    const request = new CReqRecommandRoom();
    request.SearchInfo.fill({
      ClientVersion: 1,
      ClientType: clienttype,
      AppID: gameid,
      GameID: gameid,
      MaxOnlinePercent: 100,
    });
    const { union } = request.SearchInfo.SearchTypeDefinedCondition;
    union.setSelectedTypeXerl(type);
    union.setMember(type, condition);
    const answered = (result: number, reply?: RecommendedRoom) => {
      if (result !== 0 || !reply) {
        done?.(result, reply);
        return;
      }
      const found = reply.SearchResultInfo;
      forceRoom(found);
      const failure = found.ResultID.tvalue;
      if (failure === 0) {
        done?.(0, reply);
        return;
      }
      // Most players are held nowhere.
      const log = isLockQuery && failure === SearchErrCode.ERR_SYSTEM ? 'info' : 'error';
      mirvo.logger[log](`no room was found: ${failure}`);
      done?.(QvResult.QvRetQuickOffset + failure);
    };
    const { FE_QUICKGAMESVR } = svrtype;
    return this.sendRequest(
      msgid.ID_C2S_RECOMMAND_ROOM,
      FE_QUICKGAMESVR,
      request,
      CRspRecommandRoom,
      answered,
    );
  }

  /** Frees the player from a room that he has left for good. A player in a match stays held. */
  unlock(lockType: number, serverId: number, roomId: number, done?: Done): number {
    const { uin, gameid, accounttype, clienttype } = this.playerInfo;
    const request = new CReqUnlock().fill({
      Uin: uin,
      GameID: gameid,
      LockType: lockType,
      LockSvrID: serverId,
      LockRoomID: roomId,
      Accounttype: accounttype,
      Clienttype: clienttype,
    });
    return this.sendRequest(
      msgid.ID_C2S_UNLOCK,
      svrtype.FE_UNLOCKSVR,
      request,
      CRspUnlock,
      (result, reply) => {
        const { ret_succeed, ret_unlocked, ret_user_in_game } = enResponseResultID;
        const answer = reply?.ResultID?.tvalue;
        if (result !== 0) done?.(result, reply);
        else if (answer === ret_succeed || answer === ret_unlocked) done?.(0);
        else if (answer === ret_user_in_game) done?.(QvResult.QvRetSpecial.UnlockFailForPlayerInGame, reply);
        else done?.(QvResult.QvRetLockOffset + Number(answer));
      },
    );
  }

  queryMissionStatus(request: QvStruct, done?: Done): number {
    const { ID_C2S_REQ_FETCH_MISSION_STATUS } = msgid;
    const { FE_SERVICEDISPATCHER } = svrtype;
    return this.sendRequest(
      ID_C2S_REQ_FETCH_MISSION_STATUS,
      FE_SERVICEDISPATCHER,
      request,
      CRspFetchMissionStatus,
      done,
    );
  }
}

/** Development builds may be started with a server and a room of their own. */
function forceRoom({ SvrID, RoomID }: RecommendedRoom['SearchResultInfo']): void {
  for (const [field, name] of [
    [SvrID, 'forceSvrID'],
    [RoomID, 'forceRoomID'],
  ] as const) {
    const forced = developmentArg(name);
    if (forced === undefined) continue;
    mirvo.logger.info(`${name} ${forced} in place of ${field.tvalue}`);
    field.tvalue = Number(forced);
  }
}
