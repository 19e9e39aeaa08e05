import { bytes, i16, i32, i64, list, message, record, secret, str, sub, u32 } from '@/records';
import { svrtype } from '@/records/svrtype';
import { request } from '../request';
import { reserves } from './reserves';

// Friends: their lists, requests, invitations into a room.

export const SVRID_TARVO_FRIEND = 369;
/** Players in one answer. */
export const TARVO_MAX_FETCH_PLAYER_NUM = 50;
/** Bytes of an invitation. */
export const TARVO_MAX_INVITE_CONTENT_LEN = 160;
export const MAX_PLAT_FRIEND_NUM = 500;

export const MSGID_C2S_TARVO_UPDATE_PLAT_FRIEND_LIST = 36900;
export const MSGID_C2S_TARVO_FETCH_FRIEND_LIST = 36901;
export const MSGID_C2S_TARVO_FETCH_ADD_LIST = 36902;
export const MSGID_C2S_TARVO_FETCH_REQUEST_LIST = 36903;
export const MSGID_C2S_TARVO_REQ_OP_FRIEND = 36904;
/** The hall tells this one by itself, as it does `MSGID_C2S_TARVO_NOTIFY_INVITE_FRIEND`. */
export const MSGID_C2S_TARVO_NOTIFY_OP_FRIEND = 36905;
export const MSGID_C2S_TARVO_REQ_INVITE_FRIEND = 36906;
export const MSGID_C2S_TARVO_NOTIFY_INVITE_FRIEND = 36907;
export const MSGID_C2S_TARVO_SET_REJECT_FRIEND_FLAG = 36908;

export const OP_TYPE = { OP_TYPE_ADD: 1, OP_TYPE_DEL: 2, OP_TYPE_IGNORE: 3, OP_TYPE_ACCEPT: 4 } as const;

export const PLAYER_STATUS = {
  PLAYER_STATUS_OFFLINE: 0,
  PLAYER_STATUS_ONLINE: 1,
  PLAYER_STATUS_PLAYING: 2,
} as const;

/** Friends of the login platform, and those made in the game. */
export const FRIEND_TYPE = { FRIEND_TYPE_PLAT: 1, FRIEND_TYPE_GAME: 2 } as const;

/** Whom a player may add: whom he played with, and others. */
export const ADD_LIST_TYPE = { LIST_TYPE_RECENT: 1, LIST_TYPE_RECOMMEND: 2 } as const;

/** Where a friendship began, or a request for one. */
export const SOURCE_TYPE = {
  SOURCE_TYPE_PLAT: 0,
  /** In a match. */
  SOURCE_TYPE_ROUND: 1,
  /** After it, or on a profile. */
  SOURCE_TYPE_SETTLE: 2,
  SOURCE_TYPE_RECENT: 3,
  SOURCE_TYPE_RECOMMEND: 4,
  SOURCE_TYPE_RANk: 5,
} as const;

/** What a page of friends brings besides; the values add up. */
export const BIT_FLAG = { BIT_FLAG_PRESENT_BEAN: 1 } as const;

export const FRIEND_MASK_FLAG = { FRIEND_MASK_REJECT_FRIEND: 1 } as const;

/** The last match that two players had together. */
export const PLAY_MODE = {
  PLAY_MODE_CLASSIC_2: 1,
  PLAY_MODE_CLASSIC_4: 2,
  PLAY_MODE_POWER_2: 3,
  PLAY_MODE_POWER_4: 4,
  PLAY_MODE_CLASSIC_2V2: 5,
  PLAY_MODE_POWER_2V2: 6,
  PLAY_MODE_FRIEND_CLASSIC: 7,
  PLAY_MODE_FRIEND_POWER: 8,
  PLAY_MODE_FRIEND_CLASSIC_2v2: 9,
  PLAY_MODE_FRIEND_POWER_2v2: 10,
} as const;

/** Why the service refuses. */
export const FRIENDS_OPERATION_ERR_CODE = {
  EM_ERR_FETCH_FRIEND_FAIL: -10002,
  EM_ERR_FETCH_ONLINE_FAIL: -10003,
  EM_ERR_FETCH_LOGIN_TIME_FAIL: -10004,
  EM_ERR_NOT_ADD_PLAYER: -10005,
  EM_ERR_FRIEND_LIST_FULL: -10006,
  EM_ERR_PEER_FRIEND_LIST_FULL: -10007,
  EM_ERR_UPDATE_FRIEND_FAIL: -10008,
  EM_ERR_PLAYER_REFUSE_ADD: -10009,
  EM_ERR_ALREADY_IN_ADD_LIST: -10010,
  EM_ERR_ALREADY_IN_GAME_FRIEND_LIST: -10011,
  EM_ERR_ALREADY_IN_PLAT_FRIEND_LIST: -10012,
  EM_ERR_NOT_IN_FRIEND_LIST: -10013,
  EM_ERR_FETCH_GAME_RECORD_FAIL: -10014,
  EM_ERR_CANNOT_ADD_SELF: -10015,
} as const;

const server = SVRID_TARVO_FRIEND;
const pageSize = TARVO_MAX_FETCH_PLAYER_NUM;

export const TPlayerInfo = record('TPlayerInfo', {
  Uin: u32,
  AccountType: i16,
  /** A value of `PLAYER_STATUS`. */
  Status: i16,
  Score: i32,
  /** A value of `SOURCE_TYPE`. */
  Source: i32,
  LoginTime: i64,
  Nick: str(128),
  Profile: str(512),
});

/** Which of the login platform's players are friends. Nothing answers it. */
export const CNotifyUpdatePlatFriendListMsgPara = message(
  'CNotifyUpdatePlatFriendListMsgPara',
  MSGID_C2S_TARVO_UPDATE_PLAT_FRIEND_LIST,
  {
    Uin: u32,
    AccountType: i16,
    ClientType: i16,
    /** How the player logged in: 1 Facebook, 3 Google, 5 as a guest. */
    Channel: i16,
    OpenID: str(128),
    InnerToken: secret(str(256)),
    PlatFriendNum: i16,
    PlatOpenID: list(str(128), 'PlatFriendNum', MAX_PLAT_FRIEND_NUM),
    ...reserves,
  },
);

export const CRspFetchFriendListMsgPara = record('CRspFetchFriendListMsgPara', {
  Result: i32,
  FriendType: i16,
  StartIndex: i16,
  FriendNum: i16,
  Friend: list(() => TPlayerInfo, 'FriendNum', pageSize),
  /** Friends who can still be sent coins today. This and what follows up to `RecvFriend` is only there on wish. */
  LeftPresentNum: i16,
  /** Coins of friends that can still be taken today. */
  LeftGetMailNum: i16,
  /** Coins in one present. */
  BeanNum: i16,
  PresentNum: i16,
  /** Who was sent coins today. */
  PresentFriend: list(u32, 'PresentNum', pageSize),
  RecvNum: i16,
  RecvFriend: list(u32, 'RecvNum', pageSize),
  ...reserves,
  /** For each friend, 1 when he is one of the platform's who can still become one of the game's. */
  PlatFriendFlag: list(i32, 'FriendNum', pageSize),
});

export const CReqFetchFriendListMsgPara = request(
  message('CReqFetchFriendListMsgPara', MSGID_C2S_TARVO_FETCH_FRIEND_LIST, {
    Uin: u32,
    GameID: i16,
    AccountType: i16,
    ClientType: i16,
    FriendType: i16,
    StartIndex: i16,
    FetchNum: i16,
    /** Values of `BIT_FLAG`. */
    BitFlag: i32,
    ...reserves,
  }),
  { server, answer: CRspFetchFriendListMsgPara },
);

export const CRspFetchAddListMsgPara = record('CRspFetchAddListMsgPara', {
  Result: i32,
  ListType: i16,
  StartIndex: i16,
  RspNum: i16,
  Uin: list(u32, 'RspNum', pageSize),
  /** When they last played together, in seconds since 1970. */
  PlayTime: list(i32, 'RspNum', pageSize),
  /** Values of `PLAY_MODE`. */
  PlayMode: list(i32, 'RspNum', pageSize),
  Score: list(i32, 'RspNum', pageSize),
  Nick: list(str(128), 'RspNum', pageSize),
  Profile: list(str(512), 'RspNum', pageSize),
  ...reserves,
});

export const CReqFetchAddListMsgPara = request(
  message('CReqFetchAddListMsgPara', MSGID_C2S_TARVO_FETCH_ADD_LIST, {
    Uin: u32,
    GameID: i16,
    AccountType: i16,
    ClientType: i16,
    ListType: i16,
    StartIndex: i16,
    FetchNum: i16,
    ...reserves,
  }),
  { server, answer: CRspFetchAddListMsgPara },
);

export const CRspFetchRequestListMsgPara = record('CRspFetchRequestListMsgPara', {
  Result: i32,
  StartIndex: i16,
  RspNum: i16,
  Player: list(() => TPlayerInfo, 'RspNum', pageSize),
  /** When each of them asked, in seconds since 1970. */
  ReqTime: list(i32, 'RspNum', pageSize),
  ...reserves,
});

/** From here on the client type stands before the account type. */
const identity = { Uin: u32, GameID: i16, ClientType: i16, AccountType: i16 };

export const CReqFetchRequestListMsgPara = request(
  message('CReqFetchRequestListMsgPara', MSGID_C2S_TARVO_FETCH_REQUEST_LIST, {
    ...identity,
    StartIndex: i16,
    FetchNum: i16,
    ...reserves,
  }),
  { server, answer: CRspFetchRequestListMsgPara },
);

export const CRspOpFriendMsgPara = record('CRspOpFriendMsgPara', {
  Result: i32,
  OpType: i16,
  ...reserves,
});

export const CReqOpFriendMsgPara = request(
  message('CReqOpFriendMsgPara', MSGID_C2S_TARVO_REQ_OP_FRIEND, {
    ...identity,
    Score: i32,
    Nick: str(128),
    Profile: str(512),
    DstUin: u32,
    /** A value of `SOURCE_TYPE`. */
    Source: i16,
    /** A value of `OP_TYPE`. */
    OpType: i16,
    ...reserves,
  }),
  { server: svrtype.FE_CLIENT, answer: CRspOpFriendMsgPara },
);

/** What another player did about the friendship with this one. */
export const CNotifyOpFriendMsgPara = message('CNotifyOpFriendMsgPara', MSGID_C2S_TARVO_NOTIFY_OP_FRIEND, {
  OpPlayer: sub(() => TPlayerInfo),
  OpType: i16,
  ...reserves,
});

const content = { ContentLen: i16, Content: bytes('ContentLen', TARVO_MAX_INVITE_CONTENT_LEN) };

export const CRspInviteFriendMsgPara = record('CRspInviteFriendMsgPara', { Result: i32, ...reserves });

export const CReqInviteFriendMsgPara = request(
  message('CReqInviteFriendMsgPara', MSGID_C2S_TARVO_REQ_INVITE_FRIEND, {
    ...identity,
    Nick: str(128),
    Profile: str(512),
    DstUin: u32,
    ...content,
    ...reserves,
  }),
  { server, answer: CRspInviteFriendMsgPara },
);

/** Another player invites this one into his room. */
export const CNotifyInviteFriendMsgPara = message(
  'CNotifyInviteFriendMsgPara',
  MSGID_C2S_TARVO_NOTIFY_INVITE_FRIEND,
  {
    Uin: u32,
    ClientType: i16,
    AccountType: i16,
    Nick: str(128),
    Profile: str(512),
    ...content,
    ...reserves,
  },
);

export const CRspSetRejectFriendFlagMsgPara = record('CRspSetRejectFriendFlagMsgPara', {
  Result: i32,
  ...reserves,
});

export const CReqSetRejectFriendFlagMsgPara = request(
  message('CReqSetRejectFriendFlagMsgPara', MSGID_C2S_TARVO_SET_REJECT_FRIEND_FLAG, {
    ...identity,
    /** Values of `FRIEND_MASK_FLAG`. */
    Flag: u32,
    ...reserves,
  }),
  { server, answer: CRspSetRejectFriendFlagMsgPara },
);
