import { bytes, i16, i32, list, message, record, str, text, u32 } from '@/records';
import { svrtype } from '@/records/svrtype';
import { request } from '../request';

// The player's missions, their rewards, and the progress that a watched ad brings.

export const TARVO_MC_MAX_TRANS_LEN = 128;
export const TARVO_MC_MAX_OPENID_LEN = 256;
export const TARVO_MC_MAX_REWARD_NUM = 32;
export const TARVO_MC_MAX_MISSION_NUM = 32;
export const TARVO_MC_MAX_JUMP_LINK_LEN = 64;

export const MSGID_C2S_TARVO_FETCH_MISSION = 36601;
export const MSGID_C2S_TARVO_GET_REWARD = 36602;
export const MSGID_C2S_TARVO_REPORT_PROCESS = 36603;

export const E_MC_MISSION_TYPE = { E_ONE_TIME_MISSION: 0, E_DAILY_MISSION: 1 } as const;

export const MISSION_STATUS = { IN_PROGRESS: 2, DONE: 3, COLLECTED: 4 } as const;

/** The mission whose reward is shown with a new level. */
export const LEVEL_MISSION = 888888;

/** The result for a reward that has expired. */
export const MISSION_EXPIRED = -10015;

const server = svrtype.FE_CLIENT;

const identity = {
  Uin: u32,
  OpenIDLen: i16,
  OpenID: text('OpenIDLen', TARVO_MC_MAX_OPENID_LEN),
  AccountType: i32,
  ClientType: i32,
  GameID: i32,
};
const askTail = { TransparentLen: i16, Transparent: text('TransparentLen', TARVO_MC_MAX_TRANS_LEN) };
const answerTail = { TransparentLen: i16, Transparent: bytes('TransparentLen', TARVO_MC_MAX_TRANS_LEN) };

export const TRewarInfo = record('TRewarInfo', { ItemID: i32, ItemType: i32, ItemCount: i32 });

const rewards = {
  RewardInfoNum: i32,
  RewardInfoList: list(() => TRewarInfo, 'RewardInfoNum', TARVO_MC_MAX_REWARD_NUM),
};

export const TMissionInfo = record('TMissionInfo', {
  /** A value of `E_MC_MISSION_TYPE`. */
  MissionType: i32,
  /** Which text it has. */
  MissionIndex: i32,
  MissionID: i32,
  StartTime: i32,
  EndTime: i32,
  Progress: i32,
  Condition: i32,
  /** A value of `MISSION_STATUS`. */
  Status: i16,
  ...rewards,
  /** Where it is played. */
  JumpLink: str(TARVO_MC_MAX_JUMP_LINK_LEN),
  /** Its id at the mission server, which news of its progress names. */
  Reserve1: i32,
  /** The progress that an ad adds; 0 when none does. */
  Reserve2: i32,
  Reserve3: i32,
  Reserve4: i32,
});

export const CRspFetchMissionMsgPara = record('CRspFetchMissionMsgPara', {
  ResultID: i32,
  MissionNum: i32,
  MissionInfoList: list(() => TMissionInfo, 'MissionNum', TARVO_MC_MAX_MISSION_NUM),
  ...answerTail,
});

export const CReqFetchMissionMsgPara = request(
  message('CReqFetchMissionMsgPara', MSGID_C2S_TARVO_FETCH_MISSION, { ...identity, ...askTail }),
  { server, answer: CRspFetchMissionMsgPara },
);

const oneMission = { ...identity, MissionType: i32, MissionID: i32, ...askTail };

export const CRspGetRewardMsgPara = record('CRspGetRewardMsgPara', {
  ResultID: i32,
  ...rewards,
  ...answerTail,
});

export const CReqGetRewardMsgPara = request(
  message('CReqGetRewardMsgPara', MSGID_C2S_TARVO_GET_REWARD, oneMission),
  { server, answer: CRspGetRewardMsgPara },
);

export const CRspReportByADMsgPara = record('CRspReportByADMsgPara', { ResultID: i32, ...answerTail });

export const CReqReportByADMsgPara = request(
  message('CReqReportByADMsgPara', MSGID_C2S_TARVO_REPORT_PROCESS, oneMission),
  { server, answer: CRspReportByADMsgPara },
);
