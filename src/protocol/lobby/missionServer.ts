import { i16, i32, i64, message, record, u32 } from '@/records';
import { svrtype } from '@/records/svrtype';
import { request } from '../request';

// The server that counts the progress of missions while a player is there.

export const MSGID_C2S_REQ_MISSION_LOGIN = 7301;
export const MSGID_C2S_REQ_MISSION_LOGOUT = 7302;
export const MSGID_S2C_NOTIFY_MISSION_PROGRESS = 7320;

const server = svrtype.FE_CLIENT;
const answer = { ResultID: i16, Uin: u32, Transparent: i32 };

export const CRspMissionLogin = record('CRspMissionLogin', answer);

export const CReqMissionLogin = request(
  message('CReqMissionLogin', MSGID_C2S_REQ_MISSION_LOGIN, {
    Uin: u32,
    Transparent: i32,
    MissionClinetType: i32,
    /** One byte each for the three parts of the version, from the top; the lowest stays 0. */
    VersionNumber: i32,
    Flag: u32,
    AbilitySet: u32,
  }),
  { server, answer: CRspMissionLogin },
);

export const CRspMissionLogout = record('CRspMissionLogout', answer);

export const CReqMissionLogout = request(
  message('CReqMissionLogout', MSGID_C2S_REQ_MISSION_LOGOUT, { Uin: u32, Transparent: i32, Flag: u32 }),
  { server, answer: CRspMissionLogout },
);

export const CNotifyClientMissionProgress = message(
  'CNotifyClientMissionProgress',
  MSGID_S2C_NOTIFY_MISSION_PROGRESS,
  {
    Uin: u32,
    GameID: i16,
    MissionID: i16,
    MissionStatus: i16,
    PeriodFinishCount: i16,
    ConditionID: i16,
    ConditionIdx: i16,
    ConditionValue: i64,
    TotalFinishCount: i16,
    ClientType: i16,
    AccountType: i16,
  },
);
