import { flags } from '@/base/flags';
import { QvArrayBufToString, stringToList } from './byteString';

/** Converts between texts and byte strings in the Chinese code page "gbk". */
export interface GbkConverter {
  decode(byteString: string): string;
  encode(text: string): string;
}

/** The host's converter. Without one, texts pass unchanged. */
export const gbk: { converter?: GbkConverter } = {};

export function gbkToUtf8(byteString: string): string {
  return activeConverter()?.decode(byteString) ?? byteString;
}

export function utf8ToGbk(text: string): string {
  return activeConverter()?.encode(text) ?? text;
}

/** The text of such bytes: by the host's converter, else by the decoder that every platform has. */
export function readGbk(bytes: Uint8Array): string {
  const converter = activeConverter();
  return converter ? converter.decode(QvArrayBufToString(bytes)) : new TextDecoder('gbk').decode(bytes);
}

/** The text's bytes. No platform writes this code page: without a converter only ASCII gets through. */
export function gbkBytes(text: string): number[] {
  const converter = activeConverter();
  if (converter) return stringToList(converter.encode(text));
  return stringToList(text).map((unit) => (unit < 0x80 ? unit : 0x3f));
}

function activeConverter(): GbkConverter | undefined {
  return flags._QV_ENABLE_GBK_ ? gbk.converter : undefined;
}
