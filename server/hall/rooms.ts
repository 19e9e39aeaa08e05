import { GameSvrErrorCode } from '@/protocol/GameSvrErrorCode';
import { msgid } from '@/protocol/msgid';
import {
  CReqGenerateDate,
  CReqQueryDate,
  CReqQueryDateByDateStr,
  CRspGenerateDate,
  CRspQueryDate,
  CRspQueryDateByDateStr,
  type TDateInfo,
  type TDateSvrInfo,
} from '@/protocol/platform/dateSvr';
import { CReqRecommandRoom, CRspRecommandRoom, SearchErrCode } from '@/protocol/platform/quick';
import {
  CReqUnlock,
  CRspUnlock,
  enLockType,
  enLockTypes,
  enResponseResultID,
} from '@/protocol/platform/relation';
import type { ContentsOf } from '@/records';
import { shownName } from '../accounts/names';
import type { FriendsRoom } from '../game/FriendsRoom';
import { DamagedMessage } from '../gateway/messages';
import type { Servers } from '../Servers';
import { secondsOf } from '../times';

/** In place of a scene it asks where the player is held. */
const ANY_SCENE = 0xffffffff;

const NO_ROOM = -1;
const { ERR_PLAYER_SEND_TOO_QUICK_IN_10SEC: tooOften } = GameSvrErrorCode;

/** Ways into the rooms of the game server. */
export function serveRooms({ hall, game, settings, clock }: Servers): void {
  const server = settings.gameServerId;

  hall.serve(msgid.ID_C2S_RECOMMAND_ROOM, CReqRecommandRoom, ({ SearchInfo }, { uin }) => {
    const { union } = SearchInfo.SearchTypeDefinedCondition;
    const condition = union.tvalue;
    if (!condition) throw new DamagedMessage(`nobody can search by ${union.getSubtype()}`);
    const asked = 'SceneID' in condition ? condition.SceneID.tvalue : 0;
    if (asked === ANY_SCENE) game.letGo(uin);
    const locked = game.lockOf(uin);
    const held = locked ?? game.awaitedIn(uin);
    const room = asked === ANY_SCENE ? held : game.roomOf(asked);
    const reply = new CRspRecommandRoom();
    // It comes back as it was.
    reply.SearchInfo.derializeFromByteArray(SearchInfo.serializeToByteArray());
    if (!room)
      return reply.fill({ SearchResultInfo: { ResultID: SearchErrCode.ERR_SYSTEM, SceneID: asked } });
    const place = { SvrID: server, RoomID: room.id };
    return reply.fill({
      SearchResultInfo: { SceneID: asked === ANY_SCENE ? room.scene : asked, ...place },
      ...(held && {
        IsLocked: 1,
        // Among friends who wait nothing is staked yet; but with its owner the room closes.
        LockType: locked
          ? enLockType.en_lock_money
          : game.partyOf(uin)?.owner === uin
            ? enLockTypes.lck_exclusive
            : enLockTypes.lck_unlock,
        LockSvrID: server,
        LockRoomID: held.id,
      }),
    });
  });

  hall.serve(msgid.ID_C2S_UNLOCK, CReqUnlock, (_ask, { uin }) => {
    const { ret_user_in_game, ret_unlocked } = enResponseResultID;
    const ResultID = game.lockOf(uin) ? ret_user_in_game : ret_unlocked;
    return new CRspUnlock().fill({ ResultID });
  });

  const dateOf = ({ id, number }: FriendsRoom): ContentsOf<InstanceType<typeof TDateInfo>> => ({
    DateID: [0, 0, id >> 8, id & 0xff],
    DateStr: String(number),
  });
  const placeOf = (table: FriendsRoom): ContentsOf<InstanceType<typeof TDateSvrInfo>> => ({
    SvrID: server,
    RoomID: table.room.id,
    ExpireTime: secondsOf(clock) + table.secondsLeft,
    SceneID: table.room.scene,
  });

  hall.serve(msgid.ID_C2S_GENERATE_DATE, CReqGenerateDate, ({ SceneID, Reserve, NickName }, { uin }) => {
    const options = Uint8Array.from(Reserve.tvalue);
    const table = game.openFriendsRoom(uin, shownName(NickName.tvalue), SceneID.tvalue, options);
    if (!table) return new CRspGenerateDate().fill({ ResultID: NO_ROOM });
    return new CRspGenerateDate().fill({
      UsrBaseInfo: { Uin: uin },
      DateInfo: dateOf(table),
      DateSvrInfo: placeOf(table),
    });
  });

  hall.serve(msgid.ID_C2S_QUERY_DATE, CReqQueryDate, ({ RouteKey }, { uin }) => {
    const table = game.friendsRoom(Number(RouteKey.DateInfo.DateStr.tvalue), uin);
    if (!table) return new CRspQueryDate().fill({ ResultID: NO_ROOM });
    const { options } = table.wish;
    return new CRspQueryDate().fill({
      UsrBaseInfo: { Uin: uin },
      DateSvrInfo: placeOf(table),
      Reserve: options,
    });
  });

  hall.serve(msgid.ID_C2S_QUERY_DATE_BY_ID, CReqQueryDateByDateStr, ({ DateStr }, { uin }) => {
    const table = game.friendsRoom(Number(DateStr.tvalue), uin);
    if (table) game.letGo(uin, table);
    // Without a creator the room counts as closed.
    const reply = new CRspQueryDateByDateStr().fill({ UsrBaseInfo: { Uin: uin }, CreaterNickName: '' });
    if (!table) return game.house.wrongNumbers.mayTry(uin) ? reply : reply.fill({ ResultID: tooOften });
    const { owner, nickname, options } = table.wish;
    return reply.fill({
      DateSvrInfo: placeOf(table),
      DateIdInfo: dateOf(table),
      CreateUin: owner,
      CreaterNickName: nickname,
      // Without players it would count as closed while its owner is on his way.
      PlayerNum: Math.max(1, table.people.length),
      Reserve: options,
    });
  });
}
