import { bytes, i16, i32, list, message, record, secret, text, u32 } from '@/records';
import { svrtype } from '@/records/svrtype';
import { request } from '../request';
import { reserves } from './reserves';

// What the service that sends push messages is told. The game itself only sends the device's token.

export const TARVO_IA_MAX_TRANS_LEN = 128;
export const TARVO_IA_MAX_DEVICE_TOKEN_LEN = 256;
export const TARVO_IA_MAX_OPENID_LEN = 256;

export const MSGID_C2S_TARVO_NOTIFY_FB_GAME_PLAY_MSG = 36401;
export const MSGID_C2S_TARVO_NOTIFY_SETTLE_MSG = 36402;
export const MSGID_C2S_TARVO_NOTIFY_LOGIN_MSG = 36403;
export const MSGID_C2S_TARVO_NOTIFY_UPDATE_FRIEND_LIST_MSG = 36404;
export const MSGID_C2S_TARVO_NOTIFY_GAME_PLAY_MSG = 36405;
export const MSGID_C2S_TARVO_REPORT_DEVICE_TOKEN = 36406;

const transparent = { TransparentLen: i16, Transparent: bytes('TransparentLen', TARVO_IA_MAX_TRANS_LEN) };

export const CRspDeviceTokenMsgPara = record('CRspDeviceTokenMsgPara', { ResultID: i32, ...transparent });

export const CReqDeviceTokenMsgPara = request(
  message('CReqDeviceTokenMsgPara', MSGID_C2S_TARVO_REPORT_DEVICE_TOKEN, {
    Uin: u32,
    OpenIDLen: i16,
    OpenID: text('OpenIDLen', TARVO_IA_MAX_OPENID_LEN),
    AccountType: i32,
    ClientType: i32,
    DeviceTokenLen: i16,
    DeviceToken: secret(text('DeviceTokenLen', TARVO_IA_MAX_DEVICE_TOKEN_LEN)),
    ...transparent,
  }),
  { server: svrtype.FE_SERVICEDISPATCHER, answer: CRspDeviceTokenMsgPara },
);

export const CNotifyFBGamePlayMsgPara = message(
  'CNotifyFBGamePlayMsgPara',
  MSGID_C2S_TARVO_NOTIFY_FB_GAME_PLAY_MSG,
  { MsgLen: i32, ...reserves, Msg: bytes('MsgLen', 8192) },
);

export const CNotifySettleMsgPara = message('CNotifySettleMsgPara', MSGID_C2S_TARVO_NOTIFY_SETTLE_MSG, {
  Uin: u32,
  AccountType: i16,
  WeekWinNum: i32,
  WinStreak: i32,
  LoseStreak: i32,
  TotalWinNum: i32,
  TotalScore: i32,
  NewAddScore: i32,
  CurLevel: i32,
  UpgradeLevel: i32,
  ...reserves,
  Reserve4: i32,
  Reserve5: i32,
  Reserve6: i32,
  Reserve7: i32,
  Reserve8: i32,
  Reserve9: i32,
  Reserve10: i32,
  Reserve11: i32,
});

const player = { Uin: u32, AccountType: i16 };

export const CNotifyLoginMsgPara = message('CNotifyLoginMsgPara', MSGID_C2S_TARVO_NOTIFY_LOGIN_MSG, {
  ...player,
  ...reserves,
});

export const CNotifyGamePlayMsgPara = message(
  'CNotifyGamePlayMsgPara',
  MSGID_C2S_TARVO_NOTIFY_GAME_PLAY_MSG,
  { ...player, ...reserves },
);

export const CNotifyUpdateFriendListMsgPara = message(
  'CNotifyUpdateFriendListMsgPara',
  MSGID_C2S_TARVO_NOTIFY_UPDATE_FRIEND_LIST_MSG,
  { ...player, FriendNum: i16, FriendList: list(u32, 'FriendNum', 128), ...reserves },
);
