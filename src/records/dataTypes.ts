/** The kinds of fields. */
export const XERL_DATA_TYPE = {
  char: 0,
  int8: 1,
  uint8: 2,
  int16: 3,
  uint16: 4,
  int32: 5,
  uint32: 6,
  int64: 7,
  uint64: 8,
  float32: 9,
  float64: 10,
  xerl: 11,
  union: 12,
  tlv: 13,
  xerlBuf: 14,
  strBuf: 15,
  string: 16,
  gameSoTV: 17,
  newunion: 18,
} as const;

export type XerlDataType = (typeof XERL_DATA_TYPE)[keyof typeof XERL_DATA_TYPE];

/** The kinds that hold one number. */
export type NumberType = 0 | 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10;

export function isNumberType(type: XerlDataType): type is NumberType {
  return type <= XERL_DATA_TYPE.float64;
}

/** Bytes that a value takes, by its kind; -1 where it varies. */
export const XERL_DATA_TYPE_SIZE = [1, 1, 1, 2, 2, 4, 4, 8, 8, 4, 8, -1, -1, -1, -1, -1, -1, -1] as const;

/** How dumps name a kind. */
export const XERL_DATA_TYPE_DESC = [
  'CHAR',
  'INT8',
  'UINT8',
  'INT16',
  'UINT16',
  'INT32',
  'UINT32',
  'INT64',
  'UINT64',
  'FLOAT32',
  'FLOAT64',
  'XERL',
  'UNION',
  'TLVBUF',
  'XERLBUF',
  'STRBUF',
  'STRING',
  'GAME_SO_TV',
] as const;

/** How the bytes of a text are to be read. */
export const TBUF_STR_SOURCE_TYPE = { none: 0, UTF8: 1, GBK: 2, HEXSTR: 3 } as const;

export type TextEncoding = (typeof TBUF_STR_SOURCE_TYPE)[keyof typeof TBUF_STR_SOURCE_TYPE];

/** How dumps name it. */
export const TBUF_STR_SOURCE_TYPE_DESC = ['none', 'utf8', 'gbk', 'hexstr'] as const;
