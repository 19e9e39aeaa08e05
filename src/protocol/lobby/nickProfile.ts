import { i8, i16, i32, list, message, record, secret, str, u32 } from '@/records';
import { svrtype } from '@/records/svrtype';
import { request } from '../request';

// Changes of a player's names and pictures.

export const MSGID_C2S_TARVO_UPDATE_NICK_PROFILE = 18190;

export const FIELD_TYPE = {
  /** Those of the login platform. */
  FIELD_TYPE_PLAT_NICK: 1,
  FIELD_TYPE_PLAT_PROFILE: 2,
  /** Those that the player chose. */
  FIELD_TYPE_CUSTOM_NICK: 3,
  FIELD_TYPE_CUSTOM_PROFILE: 4,
} as const;

export const TUpdateField = record('TUpdateField', {
  /** A value of `FIELD_TYPE`. */
  FieldType: i32,
  FieldValue: str(512),
});

/** The names and pictures as they are now. */
export const CRspUpdateNickProfileMsgPara = record('CRspUpdateNickProfileMsgPara', {
  Result: i32,
  Uin: u32,
  GameID: u32,
  PlatNick: str(128),
  PlatProfile: str(512),
  CustomNick: str(128),
  CustomProfile: str(512),
});

export const CReqUpdateNickProfileMsgPara = request(
  message('CReqUpdateNickProfileMsgPara', MSGID_C2S_TARVO_UPDATE_NICK_PROFILE, {
    GameUin: u32,
    GameID: i16,
    ClientType: i16,
    AccountType: i8,
    FieldNum: i8,
    Field: list(() => TUpdateField, 'FieldNum', 8),
    OpenID: str(256),
    AccessToken: secret(str(512)),
  }),
  { server: svrtype.FE_SERVICEDISPATCHER, answer: CRspUpdateNickProfileMsgPara },
);
