import { flags } from '../head/flags';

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

function activeConverter(): GbkConverter | undefined {
  return flags._QV_ENABLE_GBK_ ? gbk.converter : undefined;
}
