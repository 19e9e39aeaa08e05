export { base64strToBinary, binaryToBase64str } from './base64';
export {
  QvArrayBufToString,
  QvByteArrayToString,
  QvStringToByteArray,
  stringToList,
  utf8to16,
  utf16to8,
} from './byteString';
export { concateArrayBuffers, QvSwap } from './bytes';
export * from './conversions';
export { type GbkConverter, gbk, gbkBytes, gbkToUtf8, readGbk, utf8ToGbk } from './gbk';
export {
  decodeAsHexArray,
  QvByteArrayToHexStr,
  QvConvertToHexStrings,
  QvDecodeAsHexStringToByteArray,
  QvHexStrToByteArray,
} from './hex';
export { binaryToString, StringView } from './StringView';
export {
  decipherBlock,
  encipherBlock,
  oi_symmetry_decrypt2,
  oi_symmetry_decrypt2 as oi_symmetry_decrypt2_byteArray,
  oi_symmetry_encrypt2,
  oi_symmetry_encrypt2 as oi_symmetry_encrypt2_byteArray,
} from './tea';
export { QvStringByteLength } from './utf8';
