import { bytes, ch, i16, i32, list, record, secret, sub, text, u32, u64 } from '@/records';
import * as limits from './limits';

// Two friends against two others. The owner opens a team room; the partner follows with the owner's token.

const fourReserves = { Reserve0: i32, Reserve1: i32, Reserve2: i32, Reserve3: i32 };
const eightReserves = { ...fourReserves, Reserve4: i32, Reserve5: i32, Reserve6: i32, Reserve7: i32 };
const token = { TokenLen: i32, Token: secret(text('TokenLen', 128)) };
const room = { ExpireTime: i32, ServerID: i32, RoomID: i32, ...token };

export const TTeamupCreateReq = record('TTeamupCreateReq', { Jeton: i32, ...eightReserves });
/** `Status` is a team's state, here and below. */
export const TTeamupCreateRsp = record('TTeamupCreateRsp', {
  Result: i32,
  Owner: u32,
  Jeton: i32,
  Status: i32,
  ...room,
  ...fourReserves,
});
/** `Reserve0` is the stake that the player has said yes to; 0 asks for it. */
export const TTeamupJoinReq = record('TTeamupJoinReq', {
  Owner: u32,
  ServerID: i32,
  RoomID: i32,
  ...token,
  ...fourReserves,
});
/** With `TeamRefusal.unagreed` the stake is that of now, and `Reserve0` the scene in which it is played. */
export const TTeamupJoinRsp = record('TTeamupJoinRsp', {
  Result: i32,
  Uin: u32,
  Jeton: i32,
  Status: i32,
  ...fourReserves,
});
export const TTeamupChangeJetonReq = record('TTeamupChangeJetonReq', { Jeton: i32, ...fourReserves });
export const TTeamupChangeJetonRsp = record('TTeamupChangeJetonRsp', {
  Result: i32,
  Jeton: i32,
  ...fourReserves,
});
export const TTeamMateInfo = record('TTeamMateInfo', {
  Uin: u32,
  Bean: i32,
  Score: i32,
  NickLen: i16,
  ProfileLen: i16,
  Nick: text('NickLen', limits.MAX_NICK_LEN_BZQ),
  Profile: text('ProfileLen', 320),
  ...fourReserves,
});
export const TTeamRoomInfo = record('TTeamRoomInfo', {
  Uin: u32,
  Jeton: i32,
  Status: i32,
  ...room,
  ...eightReserves,
});
/** Its arrival says that opponents are being looked for. */
export const TTeamupStartArrange = record('TTeamupStartArrange', eightReserves);
export const TTeamupGameDissmiss = record('TTeamupGameDissmiss', { Reason: i32, ...eightReserves });
export const TTeamupMateLeave = record('TTeamupMateLeave', { Uin: u32, ...eightReserves });

// Teams of tournaments.

export const TTeamPlayerInfo = record('TTeamPlayerInfo', { Uin: u32, TeamLeader: ch, SeatID: ch });
export const TTeamInfo = record('TTeamInfo', {
  PlayerNum: i16,
  TeamPlayerInfo: list(() => TTeamPlayerInfo, 'PlayerNum', limits.MAX_TEAM_PLAYER_NUM),
});
export const TTeamList = record('TTeamList', {
  TeamNum: i16,
  TeamInfo: list(() => TTeamInfo, 'TeamNum', limits.MAX_TEAM_NUM),
});
export const TTeamMatchInfo = record('TTeamMatchInfo', {
  MatchID: u64,
  StartTime: u32,
  EndTime: u32,
  GameStyle: u32,
  TeamList: sub(() => TTeamList),
  TransLen: i16,
  TransParent: bytes('TransLen', 1024),
});
