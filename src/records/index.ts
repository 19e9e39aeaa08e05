export { type NumberType, TBUF_STR_SOURCE_TYPE, type TextEncoding, XERL_DATA_TYPE } from './dataTypes';
export { dumpIndent, generateDescString } from './dump';
export {
  bytes,
  ch,
  f32,
  f64,
  fixed,
  fixedHex,
  fixedText,
  gameSo,
  gbk,
  hex,
  i8,
  i16,
  i32,
  i64,
  list,
  oneKnownOf,
  oneOf,
  pick,
  secret,
  str,
  sub,
  text,
  tlv,
  u8,
  u16,
  u32,
  u64,
} from './fieldKinds';
export type { Value } from './fields/Field';
export { QvBuffer } from './QvBuffer';
export { QvProtocol } from './QvProtocol';
export { QvStruct, type StructClass } from './QvStruct';
export { type ContentsOf, createPrimitiveStruct, message, record } from './record';
export type { MemberTable } from './unions/Members';
export { Union } from './unions/Union';
