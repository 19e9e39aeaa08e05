import { hmac } from '@noble/hashes/hmac.js';
import { md5 as md5Digest, sha1 } from '@noble/hashes/legacy.js';
import { binaryToBase64str } from './codec/base64';
import { QvByteArrayToHexStr } from './codec/hex';

const utf8 = (text: string) => new TextEncoder().encode(text);

/** The MD5 of a text, in hex. */
export function md5(text: string): string {
  return QvByteArrayToHexStr(md5Digest(utf8(text)));
}

/** The SHA-1 of a text, in hex. */
export function sha(text: string): string {
  return QvByteArrayToHexStr(sha1(utf8(text)));
}

/** The HMAC-SHA1 of a text, in base64. */
export function b64_hmac_sha1(key: string, text: string): string {
  return binaryToBase64str(hmac(sha1, utf8(key), utf8(text)));
}
