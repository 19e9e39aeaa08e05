import {
  constants,
  createPrivateKey,
  createPublicKey,
  generateKeyPairSync,
  privateDecrypt,
} from 'node:crypto';

/** The key under which clients send what proves their identity. */
export class LoginKey {
  /** For the clients. */
  readonly publicKey: string;
  private readonly key;

  constructor(privateKey: string) {
    this.key = createPrivateKey(privateKey);
    this.publicKey = createPublicKey(this.key).export({ type: 'spki', format: 'pem' }).toString();
  }

  /** A new private key. */
  static make(): string {
    const { privateKey } = generateKeyPairSync('rsa', { modulusLength: 2048, publicExponent: 3 });
    return privateKey.export({ type: 'pkcs8', format: 'pem' }).toString();
  }

  /** The text in a cipher block; nothing when it is damaged. */
  decipher(cipher: unknown): string | undefined {
    if (typeof cipher !== 'string') return undefined;
    let block: Uint8Array;
    try {
      // Node.js no longer removes this padding by itself.
      const padding = constants.RSA_NO_PADDING;
      block = privateDecrypt({ key: this.key, padding }, Buffer.from(cipher, 'base64'));
    } catch {
      return undefined;
    }
    const end = block.indexOf(0, 2);
    const shortestPadding = 8;
    if (block[0] !== 0 || block[1] !== 2 || end < 2 + shortestPadding) return undefined;
    return new TextDecoder().decode(block.subarray(end + 1));
  }
}
