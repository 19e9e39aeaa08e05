// Who is logged in. Each notice carries a description of the player's device; none is answered.
import {
  bytes,
  fixed,
  i8,
  i16,
  i32,
  list,
  message,
  QvBuffer,
  record,
  secret,
  text,
  u8,
  u32,
} from '@/records';

/**
 * Upper bounds for lists, texts and byte fields of this module. MAX_INFO_LENTH also bounds the
 * whole encoded device description, so new members of TPlayerInfoTLV have to fit into those 1024
 * bytes.
 */
export const MAX_UIN_NUM_EX = 512;
export const MAX_OPENID_LENTH_EX = 46;
export const MAX_TRANS_LEN_EX = 30;
export const MAX_CLIENT_INFO_NUM = 32;
export const MAX_DEVICE_INFO_LEN = 64;
export const MAX_INFO_LENTH = 1024;
export const MD5_HASH_LEN = 16;
export const MAX_DEVICE_INFO_LENGTH = 64;
export const MAX_CLI_OPENID_LENTH = 128;
export const MAX_CLI_TLV_BUFFLEN = 8192;
export const MAX_SNS_FLOW_STR_LEN = 64;
export const MAX_SNS_FLOW_STR_NUM = 10;
export const MAX_SNS_NEW_STR_LEN = 128;
export const MAX_SNS_RESERED_NUM = 16;
export const MAX_SNS_FLOW_NUM = 100;

/** The codes of the device description. */
export const PlayerInfoType = {
  SYSTEM: 1,
  ID: 2,
  FRINDNUM: 3,
  CLIENTVERSION: 4,
  SYSTEMSOFTWARE: 5,
  SYSTEMHARDWARE: 6,
  TELECOMOPER: 7,
  NETWORK: 8,
  SCREENWIDTH: 9,
  SCREENHIGHT: 10,
  DENSITY: 11,
  LOGINCHANNEL: 12,
  UUID: 13,
  CPUHARDWARE: 14,
  MEMORY: 15,
  GLRENDER: 16,
  GLVERSION: 17,
  DEVICEID: 18,
  USERLVL: 19,
  SNS_TYPE: 21,
  SNS_SUB_TYPE: 22,
  SNS_RCV_NUM: 23,
  SNS_RCV_COUNT: 24,
  OPENKEY_TYPE: 25,
  SEX_TYPE: 26,
  PELM_ID_TYPE: 27,
} as const;

/**
 * A text with its own two-byte length in front. That is why the encoder below adds a length for
 * numbers but none for texts.
 */
const deviceText = text(2, MAX_DEVICE_INFO_LENGTH);

/** Each member with its code, in the order of the wire. */
const deviceItems = {
  PlatID: PlayerInfoType.SYSTEM,
  FriendsNum: PlayerInfoType.FRINDNUM,
  ScreenWidth: PlayerInfoType.SCREENWIDTH,
  ScreenHight: PlayerInfoType.SCREENHIGHT,
  Density: PlayerInfoType.DENSITY,
  LoginChannel: PlayerInfoType.LOGINCHANNEL,
  Memory: PlayerInfoType.MEMORY,
  UserLevel: PlayerInfoType.USERLVL,
  OpenID: PlayerInfoType.ID,
  ClientVersion: PlayerInfoType.CLIENTVERSION,
  SystemSoftware: PlayerInfoType.SYSTEMSOFTWARE,
  SystemHardware: PlayerInfoType.SYSTEMHARDWARE,
  TelecomOper: PlayerInfoType.TELECOMOPER,
  Network: PlayerInfoType.NETWORK,
  UUID: PlayerInfoType.UUID,
  CpuHardware: PlayerInfoType.CPUHARDWARE,
  GLRender: PlayerInfoType.GLRENDER,
  GLVersion: PlayerInfoType.GLVERSION,
  DeviceId: PlayerInfoType.DEVICEID,
  SNSType: PlayerInfoType.SNS_TYPE,
  SNSSubType: PlayerInfoType.SNS_SUB_TYPE,
  SNSRCVNum: PlayerInfoType.SNS_RCV_NUM,
  SNSRCVCount: PlayerInfoType.SNS_RCV_COUNT,
  OpenKey: PlayerInfoType.OPENKEY_TYPE,
  Sex: PlayerInfoType.SEX_TYPE,
  PelmAppletOpenID: PlayerInfoType.PELM_ID_TYPE,
} as const;

/**
 * The device. It goes out as items of code and value, within the bytes `M_ucClinetDetailInfo` of the notices.
 * Between code and number stands a length: 2, although four bytes follow, or 1 before the sex.
 */
export const TPlayerInfoTLV = record(
  'TPlayerInfoTLV',
  {
    PlatID: i32,
    FriendsNum: i32,
    ScreenWidth: i32,
    ScreenHight: i32,
    Density: i32,
    LoginChannel: i32,
    Memory: u32,
    UserLevel: i32,
    OpenID: deviceText,
    ClientVersion: deviceText,
    SystemSoftware: deviceText,
    SystemHardware: deviceText,
    TelecomOper: deviceText,
    Network: deviceText,
    UUID: deviceText,
    CpuHardware: deviceText,
    GLRender: deviceText,
    GLVersion: deviceText,
    DeviceId: deviceText,
    SNSType: i32,
    SNSSubType: i32,
    SNSRCVNum: i32(1),
    SNSRCVCount: i32,
    OpenKey: secret(text(2, 128)),
    Sex: i8(1),
    PelmAppletOpenID: deviceText,
  },
  {
    // Must count exactly what encodeToBuffer writes. An item with a four-byte number takes 2 + 2 +
    // 4 = 8 bytes, the sex 2 + 2 + 1 = 5, and a text of three bytes 2 + 2 + 3 = 7. With all texts
    // empty the description takes 12 * 8 + 5 + 13 * 4 = 153 bytes.
    getCurrentSize() {
      return this.layout.fields.reduce((size, field) => {
        // Numbers get two more bytes for the length between code and value. A text's own length is
        // already part of the field's size.
        const length = typeof this.fieldValues[field.index] === 'number' ? 2 : 0;
        return size + 2 + length + field.getCurrentSize(this.fieldValues);
      }, 0);
    },
    // Writes the members in the order of their declaration, each behind its code. Reordering the
    // record therefore changes the wire, and readDevice relies on the same order.
    encodeToBuffer(buffer, position) {
      let at = position;
      for (const field of this.layout.fields) {
        // The code is looked up by the member's name. The cast keeps the compiler from noticing a
        // missing entry, so a new member needs a line in deviceItems as well.
        at = buffer.qvSetInt16(at, deviceItems[field.name as keyof typeof deviceItems]);
        // The type of the stored value decides the form of the item: a number needs the extra
        // length, while a string field writes its own.
        if (typeof this.fieldValues[field.index] === 'number') {
          at = buffer.qvSetInt16(at, field.name === 'Sex' ? 1 : 2);
        }
        at = field.encodeToBuffer(this.fieldValues, buffer, at);
      }
      return at;
    },
  },
);

/** Reads a description; one that is cut short or damaged tells what stands before the damage. */
export function readDevice(bytes: ArrayLike<number>): InstanceType<typeof TPlayerInfoTLV> {
  // Starts from a fresh record, whose members hold their defaults. These defaults matter twice:
  // they show which members are numbers, and they remain wherever the bytes end too early.
  const device = new TPlayerInfoTLV();
  const { layout, fieldValues } = device;
  const buffer = QvBuffer.fromByteArray(bytes);
  let at = 0;
  try {
    // Goes by position, not by code: the first item is taken for the first member and so on. A
    // sender that leaves out or reorders items would have them read into the wrong members.
    for (const field of layout.fields) {
      // Skips the code and, for numbers, the length too, without looking at either: 4 bytes before
      // a number, 2 before a text. For PlatID at 0 the value is read from 4 to 8, so the next code
      // stands at 8.
      at += typeof fieldValues[field.index] === 'number' ? 4 : 2;
      // The field returns the position after its value. The length of the input is passed as the
      // limit for reading.
      at = field.decodeFromBuffer(fieldValues, buffer, at, bytes.length);
    }
  } catch {
    // It comes from anybody.
  }
  // The caller gets a record in any case and is not told that reading stopped. Members after the
  // damage keep their defaults, such as 1 for the sex.
  return device;
}

/**
 * Shared start of the three notices below, 4 + 4 + 2 + 2 + 4 + 16 = 32 bytes. The digest has a
 * fixed size and no count. A change here changes all three.
 */
const noticeHead = {
  M_unUin: u32,
  M_iAccountType: i32,
  M_shGameID: i16,
  M_shClientType: i16,
  M_iVersion: i32,
  M_szConfileMd5: fixed(u8, MD5_HASH_LEN),
};
/**
 * Kept apart from the head because its place differs between the notices. The bytes are an encoded
 * TPlayerInfoTLV behind a two-byte count; readDevice opens them.
 */
const detailInfo = { M_ucClinetDetailInfo: bytes(2, MAX_INFO_LENTH) };

/**
 * Here the device comes before M_iReserver, while the other two notices have it last. The order of
 * the spreads is the order on the wire, so do not align them.
 */
export const CNotifyLogin = message('CNotifyLogin', 14700, {
  ...noticeHead,
  ...detailInfo,
  M_iReserver: i32,
});
export const CNotifyLogOut = message('CNotifyLogOut', 14701, {
  ...noticeHead,
  M_iReserver: i32,
  ...detailInfo,
});
export const CVarnokHello = message('CVarnokHello', 14702, {
  ...noticeHead,
  /** 1 asks for the server's time. */
  M_iReserver: i32,
  ...detailInfo,
});

/**
 * ReportStrLen is the length of the text that follows, at most 64; the text has no second length
 * of its own.
 */
export const QvNSFLowReportStr = record('QvNSFLowReportStr', {
  ReportStrLen: i16,
  ReportStr: text('ReportStrLen', MAX_SNS_FLOW_STR_LEN),
});

/** What the player does, for statistics. Here the client type comes first, and the device has a longer count. */
export const CReportClientInfo = record('CReportClientInfo', {
  M_unUin: u32,
  M_iAccountType: i32,
  M_shClientType: i16,
  M_shGameID: i16,
  OpenID: text(2, 40),
  iTlvType: u32,
  iTlvNum: u32,
  M_ucClinetDetailInfo: bytes(4, MAX_INFO_LENTH),
  SNSFLowReportStrNum: i16,
  SNSFLowReportStr: list(() => QvNSFLowReportStr, 'SNSFLowReportStrNum', MAX_SNS_FLOW_STR_NUM),
});

// The game neither sends nor reads these.

export const TUsrBaseInfoEx = record('TUsrBaseInfoEx', {
  Uin: u32,
  GameID: i32,
  AccountType: i32,
  PlatID: i32,
  OpenID: text(2, MAX_OPENID_LENTH_EX),
});
/**
 * One entry of the online list below: a player and a status, four bytes each.
 */
export const TAppOnlineStatus = record('TAppOnlineStatus', { Uin: u32, OnlineStatus: u32 });
export const CReqFetchOnlineList = record('CReqFetchOnlineList', {
  TransBuff: bytes(2, MAX_TRANS_LEN_EX),
  UinList: list(() => TUsrBaseInfoEx, 2, MAX_UIN_NUM_EX),
});
/**
 * OwnNum is separate from the two-byte count that UinList carries itself.
 */
export const CRspFetchOnlineList = record('CRspFetchOnlineList', {
  ResultID: i16,
  OwnNum: i16,
  UinList: list(() => TAppOnlineStatus, 2, MAX_UIN_NUM_EX),
});
export const CNotifyUpload = record('CNotifyUpload', {
  M_unUin: u32,
  M_iAccountType: i32,
  M_shGameID: i16,
  M_uiStartTime: u32,
  M_uiEndTime: u32,
  M_uiFileMaxSize: u32,
  M_iReserver: i32,
});
/**
 * Starts with the digest directly and has none of the other members of noticeHead.
 */
export const CVarnokPushConfig = record('CVarnokPushConfig', {
  M_szConfileMd5: fixed(u8, MD5_HASH_LEN),
  ...detailInfo,
  M_iReserver: i32,
});
/**
 * A fresh request does not start with zeros throughout: Uin starts at 1 and ClientType at -1, so
 * set both explicitly.
 */
export const CReqQueryRegisterInfo = record('CReqQueryRegisterInfo', {
  Transparent: bytes(2, 128),
  Uin: u32(1),
  GameID: i32,
  AccountType: i32,
  ClientType: i32(-1),
});
/**
 * Unlike in the request, ClientType has no default of -1 here. Uin starts at 1 in both.
 */
export const CRspQueryRegisterInfo = record('CRspQueryRegisterInfo', {
  Transparent: bytes(2, 128),
  ResultID: i16,
  Uin: u32(1),
  GameID: i32,
  AccountType: i32,
  ClientType: i32,
  RegisterTime: u32,
  LastLoginTime: u32,
});
