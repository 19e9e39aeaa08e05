import { bytes, i16, i32, list, message, record, str, sub, u32 } from '@/records';
import { request } from '../request';

// Missions that are done by adding friends.

/** The kind of server that keeps them. */
export const AddFriendsMissionSvrtype = 178;

export const TARVO_MAX_REWARD_NUM = 32;
export const TARVO_MAX_MISSION_NUM = 32;
export const TARVO_MAX_TRANS_LEN = 128;
export const TARVO_MAX_OPENID_LEN = 256;
export const TARVO_MAX_PLAYER_NUM = 50;

export const FetchInviteFBFriendsMission = 17800;
export const GetInviteFBFriendsReward = 17801;
export const RefreshFetchOnlineList = 17802;

export const TARVO_MISSION_STATUS = {
  TARVO_MISSION_CAN_ACCEPTED: 1,
  TARVO_MISSION_NOT_FINISHED: 2,
  TARVO_MISSION_NOT_AWARD: 3,
  TARVO_MISSION_AWARD: 4,
  TARVO_MISSION_FAILED: 5,
  TARVO_MISSION_OVERDUE: 6,
  TARVO_MISSION_CAN_STEP_SUBMIT: 7,
} as const;

const server = AddFriendsMissionSvrtype;

export const TUserInfo = record('TUserInfo', {
  Uin: u32,
  OpenIDLen: i16,
  OpenID: bytes('OpenIDLen', TARVO_MAX_OPENID_LEN),
  AccountType: i32,
  ClientType: i32,
  GameID: i32,
  TransparentLen: i16,
  Transparent: bytes('TransparentLen', TARVO_MAX_TRANS_LEN),
});

const who = { UserInfo: sub(() => TUserInfo) };

export const TInviteFBFriendsRewardInfo = record('TInviteFBFriendsRewardInfo', {
  InviteRewardItemID: i32,
  InviteRewardItemType: i32,
  InviteRewardItemCount: i32,
});

export const TInvitePlayerInfo = record('TInvitePlayerInfo', {
  InvitePlayerUin: u32,
  InvitePlayerNick: str(256),
  InvitePlayerAvatar: str(256),
  /** 0 offline, 1 online, 2 in a match. */
  InvitePlayerStatus: i32,
  InvitePlayerScore: i32,
});

export const TInviteFBFriendsMissionInfo = record('TInviteFBFriendsMissionInfo', {
  InviteMissionID: i32,
  /** A value of `TARVO_MISSION_STATUS`. */
  InviteMissionStatus: i32,
  /** Players that it needs, and those that count so far. */
  InviteFinishTotalCount: i32,
  InviteCurrentUsedCount: i32,
  InvitePlayerNum: i32,
  InvitePlayerInfo: list(() => TInvitePlayerInfo, 'InvitePlayerNum', 10),
  InviteRewardInfoNum: i32,
  InviteRewardInfo: list(() => TInviteFBFriendsRewardInfo, 'InviteRewardInfoNum', 10),
});

export const FetchInviteMissionResponse = record('FetchInviteMissionResponse', {
  ResultID: i32,
  InviteMissionNum: i32,
  InviteFBFriendsMission: list(() => TInviteFBFriendsMissionInfo, 'InviteMissionNum', TARVO_MAX_MISSION_NUM),
  InviteActivityRemainTime: u32,
  /** Missions whose reward waits. */
  NotGetRewardCount: i32,
});

export const FetchInviteMissionRequest = request(
  message('FetchInviteMissionRequest', FetchInviteFBFriendsMission, who),
  { server, answer: FetchInviteMissionResponse },
);

export const GetInviteRewardResponse = record('GetInviteRewardResponse', {
  ResultID: i32,
  InviteRewardInfoNum: i32,
  InviteFBFriendsReward: list(() => TInviteFBFriendsRewardInfo, 'InviteRewardInfoNum', TARVO_MAX_REWARD_NUM),
});

export const GetInviteRewardRequest = request(
  message('GetInviteRewardRequest', GetInviteFBFriendsReward, { ...who, InviteMissionID: i32 }),
  { server, answer: GetInviteRewardResponse },
);

export const RefreshFetchOnlineListResponse = record('RefreshFetchOnlineListResponse', {
  ResultID: i32,
  OnlinePlayerNum: i32,
  GetOnlinePlayers: list(() => TInvitePlayerInfo, 'OnlinePlayerNum', TARVO_MAX_PLAYER_NUM),
});

/** Asks for other players who could be added. */
export const RefreshFetchOnlineListRequest = request(
  message('RefreshFetchOnlineListRequest', RefreshFetchOnlineList, who),
  { server, answer: RefreshFetchOnlineListResponse },
);
