import { msgid } from '@/protocol/msgid';
import {
  CNotifyInviteDate,
  CReqFetchDateList,
  CReqGenerateDate,
  CReqInvite,
  CReqOnlineList,
  CReqQueryDate,
  CReqQueryDateByDateStr,
  CRspFetchDateList,
  CRspGenerateDate,
  CRspInvite,
  CRspOnlineList,
  CRspQueryDate,
  CRspQueryDateByDateStr,
  DATESVR_CLIENT_ABILITY_BIT,
  type TAuthInfo,
  type TDateInfo,
  type TDateSvrInfo,
  type TRouterKey,
  type TUsrBaseInfo,
} from '@/protocol/platform/dateSvr';
import { CRequestRelationRankPara, CResponseRelationRankPara } from '@/protocol/platform/relation';
import type { QvStruct, StructClass, Value } from '@/records';
import { svrtype } from '@/records/svrtype';
import type { Done } from '../core/operations';
import { mirvo } from '../head/mirvo';
import { QvConfigFile, QvStuffID } from '../storage/QvConfigFile';
import { updateConfigFile } from './configUpdates';
import type { QvHallManager } from './QvHallManager';

/** What names an appointment: its key, and the number that friends type in. */
export interface DateInfo {
  dateID: ArrayLike<number>;
  dateStr: string;
}

/** Where an appointment is. */
export interface DatePlace {
  svrID: number;
  roomID: number;
  /** Seconds since 1970. */
  expireTime: number;
  sceneID: number;
}

/** The service doesn't look at it. */
const skey = 'skey';

/** How many play in each scene. */
export function queryRoomOnlineInfo(hall: QvHallManager, done?: Done<Record<number, number>>): number {
  const digest = QvConfigFile.getRandomMD5(); // the list is sent anew each time
  return updateConfigFile(hall, QvStuffID.DSI_ISO_OnlineTree, digest, (result, info) => {
    if (result !== 0) {
      mirvo.logger.error(`fail to query room online: ${result}`);
      done?.(result);
      return;
    }
    if (!info?.roomOnline) mirvo.logger.warn('the answer tells of no rooms');
    const rooms = info?.roomOnline?.Item.tvalue ?? [];
    done?.(
      0,
      Object.fromEntries(rooms.map(({ SceneID, PlayerCount }) => [SceneID.tvalue, PlayerCount.tvalue])),
    );
  });
}

/** The player's place among his friends. */
export function reqQueryRelationRank(
  hall: QvHallManager,
  rankId: number,
  startIndex: number,
  showCount: number,
  reserved: number,
  done?: Done<InstanceType<typeof CResponseRelationRankPara>>,
): number {
  const { uin, accounttype, clienttype, gameid, openid, accesstoken } = hall.playerInfo;
  const request = new CRequestRelationRankPara().fill({
    m_unUin: uin,
    m_iAccountType: accounttype,
    m_iClientType: clienttype,
    m_iGameID: gameid,
    m_abOpenID: openid,
    m_abAccessToken: accesstoken,
    m_abSkey: skey,
    m_iRankID: rankId,
    m_iStartIndex: startIndex,
    m_iShowNum: showCount,
    m_iReserver: reserved,
  });
  const [id, server] = [msgid.ID_C2S_FETCH_RELATION_RANK, svrtype.FE_RELATION_RANK];
  return hall.sendRequest(id, server, request, CResponseRelationRankPara, (result, reply) =>
    done?.(result || (reply?.m_shResultID.tvalue ?? 0), reply),
  );
}

/** Friends who are online. */
export function reqFetchOnlineFriends(
  hall: QvHallManager,
  first: number,
  count: number,
  done?: Done,
): number {
  const request = new CReqOnlineList().fill({ BeginIdx: first, MaxFriendNum: count });
  tellWho(hall, request.UsrBaseInfo);
  prove(hall, request.AuthInfo);
  return ask(hall, msgid.ID_C2S_FETCH_ONLINELIST, request, CRspOnlineList, done, (reply) => ({
    onlineNum: reply.OnlineTotalNum.tvalue,
    playerInfos: reply.PlayInfo.tvalue.map((player) => ({
      rankIndex: player.RankIndex.tvalue,
      uin: player.Uin.tvalue,
      openid: player.OpenID.tvalue,
      onlineStatus: player.OnlineStatus.tvalue,
      ...faceOf(player.PlayerExData),
      dateInfo: readDate(player.DateInfo),
      tlvbuffer: copyOf(player.TlvBuff),
    })),
  }));
}

/** The appointments of the player and his friends. */
export function reqFetchDateList(hall: QvHallManager, first: number, count: number, done?: Done): number {
  const request = new CReqFetchDateList().fill({ FirstIdx: first, DateNum: count });
  tellWho(hall, request.UsrBaseInfo);
  prove(hall, request.AuthInfo);
  return ask(hall, msgid.ID_C2S_FETCH_DATELIST, request, CRspFetchDateList, done, (reply) => {
    // An older service tells nothing of the rooms.
    const rooms = reply.DateListPrivateRoomEx.tvalue;
    const dateInfos = reply.DateList.tvalue.map((date, index) => {
      const room = rooms[index];
      return {
        dateInfo: readDate(date.DataInfo),
        playerNum: date.PlayNum.tvalue,
        playerInfos: date.PlayerExDataWithUin.tvalue.map((player) => ({
          uin: player.Uin.tvalue,
          ...faceOf(player),
        })),
        ...(room && {
          openByFriend: room.OpenByFriend.tvalue,
          isUsePasswd: room.IsUsePasswd.tvalue,
          sceneID: room.SencenID.tvalue,
          ownerUin: room.OwnerUin.tvalue,
          maxBeiNum: room.MaxBeiNum.tvalue,
          roomPasswd: room.RoomPasswd.tvalue,
        }),
      };
    });
    return { totalDateNum: reply.DateListTotalNum.tvalue, dateInfos };
  });
}

/** Makes an appointment. `mode` is a value of `ENUM_DATE_MODE`, `duration` in seconds. */
export function reqCreateDate(
  hall: QvHallManager,
  sceneId: number,
  mode: number,
  duration: number,
  mostFriends: number,
  done?: Done<{ dateInfo: DateInfo } & DatePlace>,
  mostStakes = 0,
  password = '',
  reserved: ArrayLike<number> = [],
): number {
  const request = new CReqGenerateDate().fill({
    SceneID: sceneId,
    DateMode: mode,
    Duration: duration,
    MaxFriendsNum: mostFriends,
    NickName: hall.playerInfo.nickname,
    MaxBeiNum: mostStakes,
    RoomPasswd: password,
    Reserve: reserved,
  });
  tellWho(hall, request.UsrBaseInfo);
  return ask(hall, msgid.ID_C2S_GENERATE_DATE, request, CRspGenerateDate, done, (reply) => ({
    dateInfo: readDate(reply.DateInfo),
    ...placeOf(reply.DateSvrInfo),
  }));
}

/** Finds an appointment by its key. */
export function reqQueryDate(
  hall: QvHallManager,
  date: DateInfo,
  done?: Done<DatePlace & { Reserve: Uint8Array }>,
): number {
  const request = new CReqQueryDate().fill({
    ClientAbility: DATESVR_CLIENT_ABILITY_BIT.E_DATESVR_CLIENT_ABILITY_BIT_SUPPORT_ORDER_BY_SCORE,
    ClientVersion: mirvo.context?.getGameVersionCode() ?? 0,
  });
  fillRoute(request.RouteKey, date);
  tellWho(hall, request.UsrBaseInfo);
  return ask(hall, msgid.ID_C2S_QUERY_DATE, request, CRspQueryDate, done, (reply) => ({
    ...placeOf(reply.DateSvrInfo),
    Reserve: copyOf(reply.Reserve),
  }));
}

/** Finds an appointment by the number that friends type in. */
export function reqQueryDateByDateStr(hall: QvHallManager, dateStr: string, done?: Done): number {
  const request = new CReqQueryDateByDateStr().fill({ DateStr: dateStr });
  tellWho(hall, request.UsrBaseInfo);
  return ask(hall, msgid.ID_C2S_QUERY_DATE_BY_ID, request, CRspQueryDateByDateStr, done, (reply) => ({
    ...placeOf(reply.DateSvrInfo),
    DateID: copyOf(reply.DateIdInfo.DateID),
    DateStr: reply.DateIdInfo.DateStr.tvalue,
    NeedPasswd: reply.NeedPasswd.tvalue,
    ReqRoundNum: reply.ReqRoundNum.tvalue,
    CreateUin: reply.CreateUin.tvalue,
    CreaterNickName: reply.CreaterNickName.tvalue,
    MaxBeiNum: reply.MaxBeiNum.tvalue,
    PlayerNum: reply.PlayerNum.tvalue,
    RoomPasswd: reply.RoomPasswd.tvalue,
    Reserve: copyOf(reply.Reserve),
  }));
}

/** Invites a friend to an appointment; `para` holds `paraNum` encoded parameters. */
export function reqInviteFriend(
  hall: QvHallManager,
  friendUin: number,
  showType: number,
  serviceTag: number,
  serviceSubTag: number,
  paraNum: number,
  para: ArrayLike<number>,
  date: DateInfo,
  done?: Done<InstanceType<typeof CRspInvite>>,
): number {
  const request = new CReqInvite();
  fillRoute(request.RouteKey, date);
  tellWho(hall, request.UsrBaseInfo);
  request.InviteMsg.fill({
    DstUin: friendUin,
    ShowType: showType,
    ServiceTag: serviceTag,
    ServiceSubTag: serviceSubTag,
    ParaNum: paraNum,
    MsgPara: para,
  });
  return ask(hall, msgid.ID_C2S_DATE_INVITE, request, CRspInvite, done, (reply) => reply);
}

/** Tells that the player has come to an appointment. */
export function reqNotifyDateState(hall: QvHallManager, date: DateInfo, plat: number): number {
  const notice = new CNotifyInviteDate().fill({ Plat: plat });
  fillRoute(notice.RouteKey, date);
  tellWho(hall, notice.UsrBaseInfo);
  notice.UsrBaseInfo.OpenID.tvalue = '';
  return hall.sendNotify(msgid.ID_C2S_NOTIFY_DATE_STATUS, svrtype.FE_DATESVR, notice);
}

/** Sends a request to the appointment service; a refusal comes with its reply. */
function ask<Reply extends QvStruct & { ResultID: Value<number> }, Answer>(
  hall: QvHallManager,
  id: number,
  request: QvStruct,
  replyClass: StructClass<Reply>,
  done: Done<Answer> | undefined,
  read: (reply: Reply) => Answer,
): number {
  mirvo.logger.debug(`${request}`);
  hall.sendRequest(id, svrtype.FE_DATESVR, request, replyClass, (result, reply) => {
    mirvo.logger.debug(`${reply}`);
    const refusal = result || (reply?.ResultID.tvalue ?? 0);
    if (refusal === 0 && reply) done?.(0, read(reply));
    else (done as Done)?.(refusal, reply);
  });
  return 0;
}

function tellWho(hall: QvHallManager, user: InstanceType<typeof TUsrBaseInfo>): void {
  const { uin, gameid, accounttype, clienttype, openid } = hall.playerInfo;
  user.fill({ Uin: uin, GameID: gameid, AccountType: accounttype, PlatID: clienttype, OpenID: openid });
}

function prove(hall: QvHallManager, proof: InstanceType<typeof TAuthInfo>): void {
  proof.fill({ AccessToken: hall.playerInfo.accesstoken, Skey: skey });
}

/** The service wants lengths that leave the number out. */
function fillRoute(route: InstanceType<typeof TRouterKey>, { dateID, dateStr }: DateInfo): void {
  const { length } = dateID;
  route.fill({ KeyNum: 1, KeyType: 1, KeyFlag: 0, KeyLen: 4 + length, RouterKeyLen: 12 + length });
  route.DateInfo.fill({ DateID: dateID, DateStr: dateStr });
}

function copyOf(bytes: Value<ArrayLike<number>>): Uint8Array {
  return Uint8Array.from(bytes.tvalue);
}

function readDate({ DateID, DateStr }: InstanceType<typeof TDateInfo>): DateInfo {
  return { dateID: copyOf(DateID), dateStr: DateStr.tvalue };
}

function placeOf({ SvrID, RoomID, ExpireTime, SceneID }: InstanceType<typeof TDateSvrInfo>): DatePlace {
  return {
    svrID: SvrID.tvalue,
    roomID: RoomID.tvalue,
    expireTime: ExpireTime.tvalue,
    sceneID: SceneID.tvalue,
  };
}

interface Face {
  Ident: Value<ArrayLike<number>>;
  Nick: Value<string>;
  AlbumURL: Value<string>;
}

function faceOf({ Ident, Nick, AlbumURL }: Face) {
  return { ident: copyOf(Ident), nickname: Nick.tvalue, headurl: AlbumURL.tvalue };
}
