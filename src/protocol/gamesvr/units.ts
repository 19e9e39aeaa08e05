import { bytes, i16, list, record, tlv } from '@/records';
import * as cards from './cards';
import { MAX_GAME_LOGIC_MESSAGE_LENGTH, MAX_TLV_NUM } from './limits';
import * as matches from './matches';
import * as rooms from './privateRooms';
import * as teams from './teams';

// Most messages end in a list of units: type, length and a record. A reader passes over what it does not know.

/** Where a unit goes is said by its name, not by its number; the capability goes up all the same. */
export const TLV_TYPE = {
  EM_UP_TLV_APPOINTMENT_KEY: 1,
  EM_UP_TLV_CLIENT_INFO: 3,
  EM_UP_TLV_MATCH_TICK_KEY: 4,
  EM_UP_TLV_DEVICE_ID: 5,
  EM_UP_TLV_GAMESVR_IP_PORT: 7,
  EM_UP_TLV_OB_INFO: 8,
  EM_UP_TLV_OB_MATCH: 9,
  EM_UP_TLV_OB_KEY: 10,
  EM_UP_TLV_PRIVATE_ROOM_CONFIG_KEY: 11,
  EM_UP_TLV_PRIVATE_ROOM_CONFIG_KEY_V2: 12,
  EM_UP_TLV_TEAMUP_CREATE_REQ: 13,
  EM_UP_TLV_TEAMUP_JOIN_REQ: 14,
  EM_UP_TLV_TEAMUP_CHANGE_JETON_REQ: 15,
  EM_DN_TLV_SVRINFO: 10000,
  EM_DN_TLV_PLAYERDETAIL: 10001,
  EM_DN_TLV_ITEMINFO: 10002,
  EM_DN_TLV_VIEW_SEAT_INFO: 10003,
  EM_DN_TLV_KICKOUT_INFO: 10004,
  EM_DN_TLV_TABLE_SIMPLE_INFO: 10005,
  EM_DN_TLV_MONEY_CHANGE_INFO: 10006,
  EM_DN_TLV_COUNT_NORMAL_ITEM_CHANGE_INFO: 10007,
  EM_DN_TLV_GAME_MSG_INFO: 10008,
  EM_DN_TLV_LOCK_INFO: 10009,
  EM_DN_TLV_BASE_GAME_CFG: 10010,
  EM_DN_TLV_PLAYER_CAPABILITY: 10012,
  EM_DN_TLV_EXIT_PLAYER_INFO: 10013,
  EM_DN_TLV_GAME_LOGIC_MSG: 10014,
  EM_DN_TLV_GAME_SOCORE_MSG: 10015,
  EM_DN_TLV_TDT_MATCH_INFO: 10016,
  EM_DN_TLV_RELIEF_FUNDS_INFO: 10017,
  EM_CLIENT_DIAMOND_INFO: 10018,
  EM_DN_TLV_VIEW_GAME_INFO: 10019,
  EM_DN_TLV_LOGOUT_PLAY_INFO: 10020,
  EM_DN_TLV_BACKGROUD_SCENCE_INFO: 10021,
  EM_DN_TLV_PRIVATE_ROOM_INFO: 10023,
  EM_DN_TLV_VIRTUAL_MATCH_CFG: 10025,
  EM_DN_TLV_VIRTUAL_MATCH_INFO: 10026,
  EM_DN_TLV_FIX_ROUND_PLAYER_CNT_INFO: 10027,
  EM_DN_TLV_MATCH_TICKET: 10028,
  EM_DN_TLV_MATCH_PERSIST_VIRTUAL_FIXROUND_INFO: 10029,
  EM_DN_TLV_CANCEL_VIEW_INFO: 10030,
  EM_DN_TLV_AVATAR_CHANGE_INFO: 10031,
  EM_DN_TLV_ENDGAME_INFO: 10032,
  EM_UP_TLV_ENTER_ENDGAME_KEY: 10033,
  EM_DN_TLV_START_ENDGAME_INFO: 10034,
  EM_UP_TLV_ENTER_ENDGAME_REPLAY_KEY: 10035,
  EM_UP_TLV_PVE_STARTPARAM: 10037,
  EM_DN_TLV_TARVO_PRIVATE_ROOM_INFO: 10039,
  EM_UP_TLV_PELMAPPLET_INFO: 10040,
  EM_DN_TLV_TEAMUP_CREATE_RSP: 10043,
  EM_DN_TLV_TEAMUP_JOIN_RSP: 10044,
  EM_DN_TLV_TEAMUP_CHANGE_JETON_RSP: 10045,
  EM_DN_TLV_TEAMUP_START_ARRANGE: 10046,
  EM_DN_TLV_TEAMUP_GAME_DISMISS: 10047,
  EM_DN_TLV_TEAMUP_MATE_LEAVE: 10048,
  EM_DN_PB_GAME_MSG_INFO: 10049,
  EM_DN_TLV_TARVO_REPLAY_SO_ROUND_INFO: 10050,
  EM_DN_TLV_TARVO_REPLAY_SO_PLAYER_INFO: 10051,
  EM_UPDN_TLV_PRIVATE_TABLE_INFO: 20000,
  EM_UPDN_TLV_CLIENT_TRANSPARENT_INFO: 20001,
  EM_UPDN_TLV_LOCATION_INFO: 20002,
  EM_UP_TLV_LOGIN_GAMEID: 20003,
  EM_UP_TLV_MATCH_TEAM_KEY: 20005,
  EM_UPDN_TLV_TEAM_MATE_INFO: 20006,
  EM_UPDN_TLV_TEAM_ROOM_INFO: 20007,
  EM_DN_TLV_RTI_SCOPE: 20008,
} as const;

export const TGameLogicMsgValue = record('TGameLogicMsgValue', {
  Len: i16,
  GameBuf: bytes('Len', MAX_GAME_LOGIC_MESSAGE_LENGTH),
});

const members = {
  [TLV_TYPE.EM_UP_TLV_APPOINTMENT_KEY]: () => rooms.TAppointmentKey,
  2: () => cards.TCompeteBuffer,
  [TLV_TYPE.EM_UP_TLV_CLIENT_INFO]: () => cards.TClientInfo,
  [TLV_TYPE.EM_UP_TLV_MATCH_TICK_KEY]: () => matches.TMatchTickKey,
  [TLV_TYPE.EM_UP_TLV_DEVICE_ID]: () => cards.TDeviceID,
  [TLV_TYPE.EM_UP_TLV_GAMESVR_IP_PORT]: () => cards.TGameSvrIPPort,
  [TLV_TYPE.EM_UP_TLV_OB_INFO]: () => matches.TOBViewInfo,
  [TLV_TYPE.EM_UP_TLV_OB_MATCH]: () => matches.TOBMatchInfo,
  [TLV_TYPE.EM_UP_TLV_OB_KEY]: () => cards.TOBKeyInfo,
  [TLV_TYPE.EM_UP_TLV_PRIVATE_ROOM_CONFIG_KEY]: () => rooms.TPrivateRoomConfigInfo,
  [TLV_TYPE.EM_UP_TLV_PRIVATE_ROOM_CONFIG_KEY_V2]: () => rooms.TPrivateRoomConfigInfoV2,
  [TLV_TYPE.EM_UP_TLV_TEAMUP_CREATE_REQ]: () => teams.TTeamupCreateReq,
  [TLV_TYPE.EM_UP_TLV_TEAMUP_JOIN_REQ]: () => teams.TTeamupJoinReq,
  [TLV_TYPE.EM_UP_TLV_TEAMUP_CHANGE_JETON_REQ]: () => teams.TTeamupChangeJetonReq,
  [TLV_TYPE.EM_DN_TLV_PLAYERDETAIL]: () => cards.TPlayerDetailInfoBZQ,
  [TLV_TYPE.EM_DN_TLV_VIEW_SEAT_INFO]: () => cards.TPlayerViewSeatInfo,
  [TLV_TYPE.EM_DN_TLV_KICKOUT_INFO]: () => cards.TPlayerKickOutInfo,
  [TLV_TYPE.EM_DN_TLV_TABLE_SIMPLE_INFO]: () => cards.TTableSimpleInfoBZQ,
  [TLV_TYPE.EM_DN_TLV_MONEY_CHANGE_INFO]: () => cards.TPlayerMoneyChangeInfoBZQ,
  [TLV_TYPE.EM_DN_TLV_COUNT_NORMAL_ITEM_CHANGE_INFO]: () => cards.TPlayerCountNormalItemChangeInfoBZQ,
  [TLV_TYPE.EM_DN_TLV_GAME_MSG_INFO]: () => cards.TGameMsgInfo,
  [TLV_TYPE.EM_DN_TLV_LOCK_INFO]: () => cards.TLockInfo,
  [TLV_TYPE.EM_DN_TLV_BASE_GAME_CFG]: () => cards.TBaseGameCfgData,
  [TLV_TYPE.EM_DN_TLV_PLAYER_CAPABILITY]: () => cards.TPlayerCapability,
  [TLV_TYPE.EM_DN_TLV_EXIT_PLAYER_INFO]: () => cards.TExitPlayerInfo,
  [TLV_TYPE.EM_DN_TLV_GAME_LOGIC_MSG]: () => TGameLogicMsgValue,
  [TLV_TYPE.EM_DN_TLV_GAME_SOCORE_MSG]: () => cards.TGameScoreValue,
  [TLV_TYPE.EM_DN_TLV_TDT_MATCH_INFO]: () => matches.TTDTMatchInfo,
  [TLV_TYPE.EM_DN_TLV_RELIEF_FUNDS_INFO]: () => cards.TReliefFundsInfo,
  [TLV_TYPE.EM_CLIENT_DIAMOND_INFO]: () => cards.TDiamondInfo,
  [TLV_TYPE.EM_DN_TLV_VIEW_GAME_INFO]: () => cards.TViewGameMsgInfo,
  [TLV_TYPE.EM_DN_TLV_LOGOUT_PLAY_INFO]: () => cards.TLogoutPlayerInfo,
  [TLV_TYPE.EM_DN_TLV_BACKGROUD_SCENCE_INFO]: () => cards.TBackgroundInfo,
  [TLV_TYPE.EM_DN_TLV_PRIVATE_ROOM_INFO]: () => rooms.TNewGameSvrPrivateTableInfo,
  [TLV_TYPE.EM_DN_TLV_VIRTUAL_MATCH_CFG]: () => matches.TVirtualMatchCfg,
  [TLV_TYPE.EM_DN_TLV_MATCH_TICKET]: () => matches.TMatchTicket,
  [TLV_TYPE.EM_DN_TLV_CANCEL_VIEW_INFO]: () => cards.TCancelViewInfo,
  [TLV_TYPE.EM_DN_TLV_AVATAR_CHANGE_INFO]: () => cards.TPlayerAvatarChangeInfoBZQ,
  [TLV_TYPE.EM_UP_TLV_ENTER_ENDGAME_KEY]: () => cards.TEnterEndGameKey,
  [TLV_TYPE.EM_DN_TLV_START_ENDGAME_INFO]: () => cards.TStartEndGameInfo,
  [TLV_TYPE.EM_UP_TLV_ENTER_ENDGAME_REPLAY_KEY]: () => cards.TEnterEndGameReplayKey,
  [TLV_TYPE.EM_UP_TLV_PVE_STARTPARAM]: () => cards.TPVEStartParam,
  [TLV_TYPE.EM_DN_TLV_TARVO_PRIVATE_ROOM_INFO]: () => rooms.TTarvoPrivateRoomInfo,
  [TLV_TYPE.EM_UP_TLV_PELMAPPLET_INFO]: () => cards.TPelmAppletInfo,
  [TLV_TYPE.EM_DN_TLV_TEAMUP_CREATE_RSP]: () => teams.TTeamupCreateRsp,
  [TLV_TYPE.EM_DN_TLV_TEAMUP_JOIN_RSP]: () => teams.TTeamupJoinRsp,
  [TLV_TYPE.EM_DN_TLV_TEAMUP_CHANGE_JETON_RSP]: () => teams.TTeamupChangeJetonRsp,
  [TLV_TYPE.EM_DN_TLV_TEAMUP_START_ARRANGE]: () => teams.TTeamupStartArrange,
  [TLV_TYPE.EM_DN_TLV_TEAMUP_GAME_DISMISS]: () => teams.TTeamupGameDissmiss,
  [TLV_TYPE.EM_DN_TLV_TEAMUP_MATE_LEAVE]: () => teams.TTeamupMateLeave,
  [TLV_TYPE.EM_DN_PB_GAME_MSG_INFO]: () => cards.TGameMsgInfo,
  [TLV_TYPE.EM_DN_TLV_TARVO_REPLAY_SO_ROUND_INFO]: () => rooms.TTarvoReplaySoRoundInfo,
  [TLV_TYPE.EM_DN_TLV_TARVO_REPLAY_SO_PLAYER_INFO]: () => rooms.TTarvoReplaySoPlayerInfo,
  [TLV_TYPE.EM_UPDN_TLV_PRIVATE_TABLE_INFO]: () => rooms.TPrivateTableInfo,
  [TLV_TYPE.EM_UPDN_TLV_CLIENT_TRANSPARENT_INFO]: () => cards.TTransparentInfo,
  [TLV_TYPE.EM_UPDN_TLV_LOCATION_INFO]: () => cards.TLocationInfo,
  [TLV_TYPE.EM_UP_TLV_LOGIN_GAMEID]: () => cards.TPlayerGameID,
  [TLV_TYPE.EM_UP_TLV_MATCH_TEAM_KEY]: () => teams.TTeamMatchInfo,
  [TLV_TYPE.EM_UPDN_TLV_TEAM_MATE_INFO]: () => teams.TTeamMateInfo,
  [TLV_TYPE.EM_UPDN_TLV_TEAM_ROOM_INFO]: () => teams.TTeamRoomInfo,
  [TLV_TYPE.EM_DN_TLV_RTI_SCOPE]: () => cards.TRtiEventScope,
} as const;

export const TTLVUNIT = record('TTLVUNIT', { tlv: tlv(2, 2, TLV_TYPE.EM_UP_TLV_APPOINTMENT_KEY, members) });
export type Unit = InstanceType<typeof TTLVUNIT>;

type RecordOf<Type extends keyof typeof members> = InstanceType<ReturnType<(typeof members)[Type]>>;

/** The end of many messages. */
export const unitTail = { TLVNum: i16, TLVInfo: list(() => TTLVUNIT, 'TLVNum', MAX_TLV_NUM) };

/** The records of a type among the units, in the order in which they came. */
export function unitsOf<const Type extends keyof typeof members>(
  units: readonly Unit[],
  type: Type,
): RecordOf<Type>[] {
  return units.filter(({ tlv }) => tlv.getSubtype() === type).map(({ tlv }) => tlv.tvalue as RecordOf<Type>);
}

/** The first record of the type among the units. */
export function unitOf<const Type extends keyof typeof members>(
  units: readonly Unit[],
  type: Type,
): RecordOf<Type> | undefined {
  return unitsOf(units, type)[0];
}
