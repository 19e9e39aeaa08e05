// Documents of the directory server: configuration files, and how many play where.

import { bytes, fixedHex, i16, i32, list, message, QvBuffer, record, sub, u16, u32 } from '@/records';
import { zipDecompress } from '@/records/QvCompress';

/**
 * Upper bounds for the counted fields below. They limit how much a field may hold and are not sent
 * themselves.
 */
export const MAX_NC_EXTBUF_LEN = 16;
export const MAX_SUFF_SID_NUM = 16;
export const MD5_HASH_LEN = 16;
export const MAX_TLV_NUM = 32;
export const MAX_DST_DATA_LENGTH = 65535;
export const MAXAPPNUMBER = 256;
export const MAX_GAME_VER_NUM = 65;
export const MAXGAMENUMBER = 418;

/** The document that tells how many play where. */
const roomOnlineId = 35;

/**
 * Kinds of TStuffTLV units. The reply reader further down picks out EEIT_STUFF_INFO and passes
 * over the other kinds.
 */
export const EStuffTLVType = {
  EEIT_STUFF_TRANBUF: 10000,
  EEIT_STUFF_STAMP: 10001,
  EEIT_STUFF_INFO: 10002,
  EEIT_CLIENT_LOCAL_INFO: 10003,
  EEIT_CLIENT_ISP_INFO: 10004,
  EEIT_CLIENT_HT_INFO: 10005,
  EEIT_SVR_ROOM_INFO: 10006,
} as const;
export const enDirStuffFlag = { DSF_None: 0, DSF_GetIfEqual: 1, DSF_GetIfUnequal: 2 } as const;
export const enStuffResult = { DSF_HaveBuffer: 1, DSF_HashMatch: 2, DSF_ErrorResult: 4 } as const;
/**
 * Tells how StuffContent is packed. QvDirStuffInfo unpacks the zlib kind.
 */
export const enCompressionType = { ECT_UNCOMPRESSED: 0, ECT_ZLIB: 1 } as const;
/**
 * Identifies a document by its number, version and sub-numbers, together with its digest.
 * StuffSubID brings its own two-byte count, while StuffHash has a fixed size of 16 bytes and no
 * count before it.
 */
export const QvDirStuffStamp = record('QvDirStuffStamp', {
  StuffID: u16,
  StuffFlag: u16,
  StuffVersion: u32,
  StuffSubID: list(u32, 2, MAX_SUFF_SID_NUM),
  StuffHash: fixedHex(MD5_HASH_LEN),
});
/**
 * The value is opaque at this level: TLVType says which record the bytes hold, and the reader
 * decodes them in a second step.
 */
export const TStuffTLV = record('TStuffTLV', { TLVType: i32, TLVBuffer: bytes(4, 4096) });
/**
 * The request and its reply share the number 10401, so the number alone does not tell which of the
 * two records to decode.
 */
export const CReqAppDirStuffPara = message('CReqAppDirStuffPara', 10401, {
  Transparent: bytes(2, MAX_NC_EXTBUF_LEN),
  Uin: u32,
  Time: u32,
  StuffTLV: list(() => TStuffTLV, 2, MAX_TLV_NUM),
  Client: u16,
});
/** A document. Its content is packed; reading the record unpacks it into the members below. */
export class QvDirStuffInfo extends record('QvDirStuffInfo', {
  /** Its digest is the one of the content sent. */
  StuffStamp: sub(() => QvDirStuffStamp),
  StuffResult: u16,
  CompressionType: u16,
  CompressedLength: u32,
  OriginalLength: u32,
  StuffContent: bytes('CompressedLength', MAX_DST_DATA_LENGTH),
}) {
  /** The text comes in GBK. Set by who asks. */
  isGBK = false;
  /** The document as text, and its digest; empty when none came. */
  originTextString = '';
  newMd5 = '';
  /** Who plays where, when that was asked. */
  roomOnline: InstanceType<typeof QvRoomOnline> | undefined;

  /**
   * True once a text document has been unpacked. It stays false for player counts, which arrive in
   * roomOnline, so test that member separately.
   */
  get isContainFile(): boolean {
    return this.newMd5 !== '';
  }

  /**
   * Turns the packed content into text or into player counts. It returns the position unchanged,
   * because it works on a field already read and takes no further bytes from the message.
   */
  override afterDecode(_buffer: QvBuffer, position: number): number {
    // Reset first, since the reply keeps one instance and may decode into it repeatedly. Otherwise
    // an early return would leave the previous document in place.
    this.originTextString = '';
    this.newMd5 = '';
    this.roomOnline = undefined;
    const { StuffStamp, CompressionType, StuffContent } = this;
    // Makes a byte array for the unpacker. Uint8Array.from takes values modulo 256, so a signed -1
    // would become 255.
    const packed = Uint8Array.from(StuffContent.tvalue);
    // Content of another compression type, or of no length, leaves the three members as they were
    // just reset.
    if (CompressionType.tvalue !== enCompressionType.ECT_ZLIB || packed.length === 0) return position;
    let content: Uint8Array;
    try {
      content = zipDecompress(packed);
    } catch {
      return position; // as if nothing had come: its digest must not be kept
    }
    // Document 35 is a binary record rather than text, so it must not go through the text decoder.
    // It leaves originTextString and newMd5 empty.
    if (StuffStamp.StuffID.tvalue === roomOnlineId) {
      this.roomOnline = new QvRoomOnline();
      this.roomOnline.safeDecodeFromBuffer(QvBuffer.fromByteArray(content), 0);
    } else {
      // isGBK has to be set before the message is decoded, because the text is made here and not
      // converted again later. TextDecoder puts replacement characters for malformed bytes instead
      // of throwing, as it runs without its fatal option.
      this.originTextString = new TextDecoder(this.isGBK ? 'gbk' : 'utf-8').decode(content);
      // The digest comes from the stamp and is set after the text, so a non-empty digest has its
      // text beside it.
      this.newMd5 = StuffStamp.StuffHash.tvalue;
    }
    return position;
  }
}

/**
 * The document arrives inside one of the StuffTLV units. A caller who expects GBK sets isGBK on
 * decodeQvDirStuffInfo before decoding the reply.
 */
export class CRspAppDirStuffPara extends message('CRspAppDirStuffPara', 10401, {
  Transparent: bytes(2, MAX_NC_EXTBUF_LEN),
  ResultID: i16,
  NowTime: u32,
  StuffTLV: list(() => TStuffTLV, 2, MAX_TLV_NUM),
  Isp: u16,
  ZoneID: i32,
}) {
  /** What the reply brings. */
  readonly decodeQvDirStuffInfo = new QvDirStuffInfo();

  /**
   * Runs the second decoding step. If several units carry a document, the last one stands, since
   * they share one instance; with no such unit the instance is left untouched.
   */
  override afterDecode(_buffer: QvBuffer, position: number): number {
    for (const { TLVType, TLVBuffer } of this.StuffTLV.tvalue) {
      if (TLVType.tvalue !== EStuffTLVType.EEIT_STUFF_INFO) continue;
      this.decodeQvDirStuffInfo.derializeFromByteArray(TLVBuffer.tvalue);
    }
    return position;
  }
}

/**
 * The item record is declared on the next line, so it is named through a function: a direct
 * reference would fail here while the module loads. The count before the list takes two bytes.
 */
export const QvRoomOnline = record('QvRoomOnline', { Item: list(() => QvRoomOnlineItem, 2, MAXAPPNUMBER) });
/**
 * Eight bytes per entry, four for the scene and four for its players.
 */
export const QvRoomOnlineItem = record('QvRoomOnlineItem', { SceneID: u32, PlayerCount: u32 });
// The game neither sends nor reads what follows.

export const ConfigDef = {
  ECMI_APPDIR_CONFIG: 95,
  ECMI_IPDATABASE_CONFIG: 96,
  ECMI_QOSLOCATION_CONFIG: 97,
  ECMI_GAMESINFO_CONFIG: 98,
} as const;
export const SessionErrCode = {
  ERR_ALREADY_EXIST_SESSION: -1,
  ERR_NO_LEFT_SESSION: -2,
  ERR_HASHMAP_WRONG: -3,
} as const;
export const KeyType = {
  EKT_NORMAL: 0,
  EKT_FILE_TYPE: 1,
  EKT_TREE_BLOCK_TYPE: 2,
  EKT_ONLINE_BLOCK_TYPE: 3,
  EKT_STRUCT_FORMAT_TYPE: 4,
} as const;
export const StructKey4 = {
  ENS_BASICAPPINFO: 1,
  ENS_SIMPLEAPPINFO: 2,
  ENS_DETAILAPPINFO: 3,
  ENS_RECOMMENDAPPINFO: 4,
  ENS_RANKAPPINFO: 5,
  ENS_APPONLINEINFO: 6,
  ENS_SVRIDPATH: 7,
  ENS_APPIDMAPGAMEID: 8,
  ENS_IOSONLINE: 9,
  ENS_APPMAINIP: 10,
} as const;
/**
 * The numbers go from 4 to 6; keep the gap when adding a value.
 */
export const enAccessISP = {
  AISP_CHINANET: 1,
  AISP_CNCGROUP: 2,
  AISP_EDUNET: 3,
  AISP_CMNET: 4,
  AISP_CAPPLAT: 6,
  AISP_MAX: 32,
} as const;
export const enZoneID = { ZID_SZ: 1, ZID_SH: 2, ZID_TJ: 3, ZID_XA: 4, ZID_HK: 5, ZID_MAX: 6 } as const;
export const FILE_TYPE = {
  FILE_TYPE_NORMAL: 0,
  FILE_TYPE_BYGAME: 1,
  FILE_TYPE_STRUCT: 2,
  FILE_TYPE_STRUCE_BYGAME: 3,
  FILE_TYPE_BYISP: 4,
  FILE_TYPE_BYORDER: 5,
} as const;
export const FileKey4 = {
  ENF_ALLSVR: 1,
  ENF_ALLAPPLIST: 2,
  ENF_ALLDIRSVR: 3,
  ENF_URLLIST: 4,
  ENF_MAINCLIENTDATA: 5,
  ENF_AUXCLIENTDATA: 6,
  ENF_NEWAUXCLIENTDATA: 7,
  ENF_ZULISVRS: 8,
  ENF_DOWNLOADCFG: 9,
  ENF_BASECONTROL: 10,
  ENF_CENTERFILE: 11,
  ENF_IOS_MAINSVR: 12,
  ENF_IOS_PRIVATE_CFG: 13,
  ENF_APP_ONLINE: 14,
  ENF_GAME_CFG: 15,
} as const;
export const EN_TYPE = { EN_RETNORMAL: 0, EN_RETNEW: 1, EN_RETFAIL: 2 } as const;
export const enLoginFlag = { ELF_LOGIN: 1, ELF_GETBLOCKS: 2 } as const;
export const ISP_TYPE = { EISP_INVALID: 0, EISP_CHINANET: 1, EISP_CNCGROUP: 2 } as const;

export const TAppInfo = record('TAppInfo', { InstalledAppID: i32, AppVersion: i32 });
/**
 * AppNumber is a field of its own. AppInfo does not use it as its count but brings a separate
 * four-byte count, so both have to be filled consistently.
 */
export const TClientLocalInfo = record('TClientLocalInfo', {
  HallVersion: i32,
  AppNumber: i32,
  AppInfo: list(() => TAppInfo, 4, MAXAPPNUMBER),
  UsingProxy: i16,
  ProxyType: i16,
  HttpType: i16,
  ClientType: i16,
});
export const TGameInfo = record('TGameInfo', { GameVers: i32, UseCounts: i32 });
/**
 * As with the applications above, GameVerNum stands beside the four-byte count that GameInfo
 * carries itself. The list holds at most 65 versions.
 */
export const TGameVerUseInfo = record('TGameVerUseInfo', {
  GameID: i32,
  GameVer: i32,
  GameMinVer: i32,
  GameVerNum: i32,
  GameInfo: list(() => TGameInfo, 4, MAX_GAME_VER_NUM),
});
export const CNotiyfClientInfoPara = record('CNotiyfClientInfoPara', {
  Uin: u32,
  Time: u32,
  ClientLocalInfo: sub(() => TClientLocalInfo),
});
/**
 * GameNum is followed by a second two-byte count, the one that belongs to the list.
 */
export const CNotifyReportGameVerInfoPara = record('CNotifyReportGameVerInfoPara', {
  GameNum: i16,
  GameVersInfo: list(() => TGameVerUseInfo, 2, MAXGAMENUMBER),
});
