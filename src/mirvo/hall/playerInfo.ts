import { msgid } from '@/protocol/msgid';
import {
  CReqQueryInfoByBitflag,
  CRspQueryInfoByBitflagEx,
  QUERY_INFO_BIT_FLAG,
} from '@/protocol/platform/personalInfo';
import { CReqIOSFetchBGMsgPara, CRspIOSFetchBGMsgPara } from '@/protocol/platform/relation';
import type { QvStruct, Value } from '@/records';
import { svrtype } from '@/records/svrtype';
import { QvResult, QvRetException } from '../const/result';
import type { Done } from '../core/operations';
import { mirvo } from '../head/mirvo';
import type { QvHallManager } from './QvHallManager';

/** The backgrounds that the player owns. */
export function fetchPlayerBackground(
  hall: QvHallManager,
  done?: Done<{ id: number; validTime: number }[]>,
): number {
  const { uin, gameid } = hall.playerInfo;
  const request = new CReqIOSFetchBGMsgPara().fill({ Uin: uin, GameID: gameid });
  const [id, server] = [msgid.ID_C2S_GET_FETCH_IOS_BACKGROUND, svrtype.FE_SLIGHTSVR];
  return hall.sendRequest(id, server, request, CRspIOSFetchBGMsgPara, (result, reply) => {
    const refusal = reply?.Result.tvalue;
    if (result !== 0 || !reply) {
      mirvo.logger.error(`no backgrounds: ${result}`);
      (done as Done)?.(result, reply);
    } else if (refusal) (done as Done)?.(QvResult.QvRetFetchBGOffset + refusal, reply);
    else {
      hall.updateSvrTimeOffset(reply.ServerTime.tvalue);
      const items = reply.BGItems.tvalue.map(({ ID, ValidTime }) => ({
        id: ID.tvalue,
        validTime: ValidTime.tvalue,
      }));
      done?.(0, items);
    }
  });
}

const {
  BIT_FLAG_QUERY_BEAN: bean,
  BIT_FLAG_QUERY_DIAMOND: diamond,
  BIT_FLAG_QUERY_POWER: power,
  BIT_FLAG_QUERY_AVATAR_LIST: avatars,
  BIT_FLAG_QUERY_PLAYER_INFO: playerInfo,
  BIT_FLAG_QUERY_FIGHT_TOP_RED_EVOP: redEvop,
  BIT_FLAG_QUERY_HEALTH_PLAY_INFO: healthPlay,
  BIT_FLAG_QUERY_LOCATION_INFO: location,
} = QUERY_INFO_BIT_FLAG;

/** Asks what the platform knows of the player; `flags` adds up values of `QUERY_INFO_BIT_FLAG`. */
export function queryPlayerInfoByBitflag(
  hall: QvHallManager,
  flags: number,
  done?: Done<Record<number, unknown>>,
): number {
  const { uin, gameid, clienttype, accounttype, openid, accesstoken, pfkey, pf, paytoken } = hall.playerInfo;
  mirvo.logger.debug(`query player info ${flags}`);
  const request = new CReqQueryInfoByBitflag().fill({
    Uin: uin,
    GameId: gameid,
    ClientType: clienttype,
    AccType: accounttype,
    OpenId: openid,
    OpenKey: accesstoken,
    PfKey: pfkey,
    Pf: pf,
    PayToken: paytoken,
    QueryFlag: flags,
  });
  const [id, server] = [msgid.ID_C2S_REQ_QUERY_INFO_BY_BITFLAG, svrtype.FE_SERVICEDISPATCHER];
  return hall.sendRequest(id, server, request, CRspQueryInfoByBitflagEx, (result, reply) => {
    if (result === 0 && reply) done?.(0, readPieces(reply.rspMap));
    else (done as Done)?.(result, reply);
  });
}

type Pieces = CRspQueryInfoByBitflagEx['rspMap'];

/** The pieces that came and are good, by their bit. */
function readPieces(pieces: Pieces): Record<number, unknown> {
  const money = pieces[diamond];
  const isMoneyGood = money?.Result.tvalue === 0;
  if (money && !isMoneyGood) mirvo.logger.error('BIT_FLAG_QUERY_DIAMOND ERROR');
  const found: Record<number, unknown> = {
    [bean]: good(pieces[bean])?.BeanAmt.tvalue,
    [diamond]: money && {
      Diamond: isMoneyGood ? money.Diamond.tvalue : 0,
      FirstSave: isMoneyGood ? money.FirstSave.tvalue : false,
    },
    [power]: good(pieces[power])?.Power.tvalue,
    [avatars]: readAvatars(pieces),
    [playerInfo]: readPlayer(pieces),
    [redEvop]: readRedEvop(pieces),
    [healthPlay]: withoutResult(good(pieces[healthPlay])),
    [location]: withoutResult(good(pieces[location])),
  };
  return Object.fromEntries(Object.entries(found).filter(([, value]) => value !== undefined));
}

function good<Piece extends { Result: Value<number> }>(piece: Piece | undefined): Piece | undefined {
  return piece?.Result.tvalue === 0 ? piece : undefined;
}

/** The values of a record of plain fields, by their names. */
function valuesOf(record: QvStruct): Record<string, unknown> {
  return Object.fromEntries(record.layout.fields.map(({ name, index }) => [name, record.fieldValues[index]]));
}

function withoutResult(piece: QvStruct | undefined): Record<string, unknown> | undefined {
  if (!piece) return undefined;
  const { Result: _, ...rest } = valuesOf(piece);
  return rest;
}

function readAvatars(pieces: Pieces) {
  const list = pieces[avatars];
  if (list?.Result.tvalue !== 0) return undefined;
  return {
    currentAvatar: { id: list.CurrentAvatarID.tvalue, seq: list.CurrentAvatarSeqID.tvalue },
    avatars: list.Avatar.tvalue.map(({ ID, SeqID, BuyTime, ValidTime, Exp, Lvl, SkillID }) => ({
      id: ID.tvalue,
      seq: SeqID.tvalue,
      buytime: BuyTime.tvalue,
      validtime: ValidTime.tvalue,
      exp: Exp.tvalue,
      lvl: Lvl.tvalue,
      skillids: [...SkillID.tvalue],
    })),
  };
}

function readPlayer(pieces: Pieces) {
  const piece = good(pieces[playerInfo]);
  if (!piece) return undefined;
  const { PlayerLvl, SuperLvl, TotalGame, WinGame, GameExp, ...rest } = valuesOf(piece);
  const { Title, TopTitle, Medal, TitleSeason, TitleSeasonEndTimeStamp } = rest;
  const titles = { Title, TopTitle, Medal, TitleSeason, TitleSeasonEndTimeStamp };
  return { PlayerLvl, SuperLvl, TotalGame, WinGame, gameExp: GameExp, ...titles };
}

function readRedEvop(pieces: Pieces) {
  const piece = good(pieces[redEvop]);
  if (!piece) return undefined;
  return {
    EventID: piece.EventID.tvalue,
    TotalEnrollCnt: piece.TotalEnrollCnt.tvalue,
    TotalRewardCnt: piece.TotalRewardCnt.tvalue,
    PrizeInfo: piece.PrizeInfo.RedEvopItem.tvalue.map(valuesOf),
    EnrollCnt: piece.EnrollCnt.tvalue,
    RewardCnt: piece.RewardCnt.tvalue,
  };
}

/** The platform keeps no configurations of players for this game. */
export function queryPlayerConfig(_hall: QvHallManager, ...args: unknown[]): number {
  return refuse(args);
}

export function updatePlayerConfig(_hall: QvHallManager, ...args: unknown[]): number {
  return refuse(args);
}

function refuse(args: unknown[]): number {
  const done = args.find((argument) => typeof argument === 'function');
  done?.(QvRetException.GameSvrRspMsgIdIsNotSupport);
  return -1;
}
