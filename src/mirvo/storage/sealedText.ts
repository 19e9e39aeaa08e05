import { xchacha20poly1305 } from '@noble/ciphers/chacha.js';
import { base64strToBinary, binaryToBase64str } from '@/records/codec/base64';
import { mirvo } from '../head/mirvo';
import { platform } from '../platform';
import { SafeLocalStorage } from './localStorage';

const keyName = 'mirvo-device-key';
const mark = 'sealed:';
const keySize = 32;
const nonceSize = 24;

/** The key of this device, made at its first use. */
function deviceKey(): Uint8Array {
  const stored = base64strToBinary(SafeLocalStorage.getItem(keyName) ?? '');
  if (stored.length === keySize) return stored;
  const key = platform.randomBytes(keySize);
  SafeLocalStorage.setItem(keyName, binaryToBase64str(key));
  return key;
}

/** Enciphers a text for the local store; only this device can read it. An empty text stays empty. */
export function seal(text: string): string {
  if (text === '') return '';
  const nonce = platform.randomBytes(nonceSize);
  const cipherText = xchacha20poly1305(deviceKey(), nonce).encrypt(new TextEncoder().encode(text));
  const sealed = new Uint8Array(nonceSize + cipherText.length);
  sealed.set(nonce);
  sealed.set(cipherText, nonceSize);
  return mark + binaryToBase64str(sealed);
}

export function isSealed(text: string): boolean {
  return text === '' || text.startsWith(mark);
}

/** Reads a sealed text, and one that an earlier version stored as it was; nothing when it cannot be read. */
export function unseal(text: string): string | undefined {
  if (!text.startsWith(mark)) return text;
  const sealed = base64strToBinary(text.slice(mark.length));
  try {
    const cipher = xchacha20poly1305(deviceKey(), sealed.subarray(0, nonceSize));
    return new TextDecoder().decode(cipher.decrypt(sealed.subarray(nonceSize)));
  } catch {
    mirvo.logger.warn('a stored text cannot be deciphered with the key of this device');
    return undefined;
  }
}
