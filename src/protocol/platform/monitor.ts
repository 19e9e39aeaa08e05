/*
 * Lays out the report that carries monitor lines, at most 30720 bytes of them, and its answer;
 * both end with the same counted field of up to 32 bytes.
 */
import { bytes, i16, i32, record, u32 } from '@/records';

export const MSGID_C2S_REPORT_YORL = 23801;
/** Bytes of text in one report. */
export const MAX_REPORT_DATA_LEN = 30720;

const transparent = { TransparentLen: i16, Transparent: bytes('TransparentLen', 32) };

/** Lines of the monitor. */
export const CReqReportYorlPara = record('CReqReportYorlPara', {
  GameID: i16,
  Uin: u32,
  DeviceIDLen: i16,
  DeviceID: bytes('DeviceIDLen', 64),
  ZipFlag: i16,
  DataLen: i16,
  Data: bytes('DataLen', MAX_REPORT_DATA_LEN),
  ...transparent,
});

export const CRspReportYorlPara = record('CRspReportYorlPara', {
  ResultID: i32,
  GameID: i16,
  Uin: u32,
  ...transparent,
});
