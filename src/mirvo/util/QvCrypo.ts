import { base64strToBinary, binaryToBase64str } from '@/records/codec/base64';
import { mirvo } from '../head/mirvo';
import { encryptRsa, type RsaKey, readRsaKey } from './rsa';

const utf8 = (text: string) => new TextEncoder().encode(text);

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
