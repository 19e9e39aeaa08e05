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
export { type GbkConverter, gbk, gbkToUtf8, utf8ToGbk } from './gbk';
export {
  decodeAsHexArray,
  QvByteArrayToHexStr,
  QvConvertToHexStrings,
  QvDecodeAsHexStringToByteArray,
  QvHexStrToByteArray,
} from './hex';
export { binaryToString, StringView } from './StringView';
export { decipherBlock, encipherBlock, oi_symmetry_decrypt2, oi_symmetry_encrypt2 } from './tea';
export { QvStringByteLength } from './utf8';
