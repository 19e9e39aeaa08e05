import { hmac } from '@noble/hashes/hmac.js';
import { md5 as md5Digest, sha1 } from '@noble/hashes/legacy.js';
import { base64strToBinary, binaryToBase64str } from '../codec/base64';
import { QvByteArrayToHexStr } from '../codec/hex';
import { mirvo } from '../head/mirvo';
import { encryptRsa, type RsaKey, readRsaKey } from './rsa';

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

/** Encrypts short texts for the owner of a public key. */
export class rsaUtil {
  private key: RsaKey | undefined;

  /** Takes the key as PEM text. */
  setPublicKey(pem: string): void {
    try {
      this.key = readRsaKey(base64strToBinary(pem.replace(/-----[^-]+-----/g, '')));
    } catch (error) {
      this.key = undefined;
      mirvo.logger.error(`fail to read the public key: ${error}`);
    }
  }

  /** The cipher text in base64; nothing without a key, or when the text is too long for it. */
  encrypt(text: string): string | undefined {
    if (!this.key) return undefined;
    const cipherText = encryptRsa(utf8(text), this.key);
    return cipherText && binaryToBase64str(cipherText);
  }
}
