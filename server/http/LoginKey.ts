import {
  constants,
  createPrivateKey,
  createPublicKey,
  generateKeyPairSync,
  privateDecrypt,
} from 'node:crypto';
import { randomBytes } from '@/base/random';

const SHORTEST_PADDING = 8;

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

  /**
   * What a cipher block holds, `length` bytes if told. For a damaged one these are bytes that nobody knows, so that all
   * goes on as for any other: whoever could tell the two apart would decipher what others have sent.
   */
  decipher(cipher: unknown, length?: number): Uint8Array<ArrayBuffer> {
    const block = this.open(cipher);
    const end = block.indexOf(0, 2);
    const content = Uint8Array.from(block.subarray(end + 1));
    const unknown = randomBytes(length ?? 16);
    const isWhole = block[0] === 0 && block[1] === 2 && end >= 2 + SHORTEST_PADDING;
    return isWhole && content.length === (length ?? content.length) ? content : unknown;
  }

  /** The block with its padding, which Node.js no longer removes by itself. */
  private open(cipher: unknown): Uint8Array {
    try {
      const bytes = Buffer.from(String(cipher), 'base64');
      return privateDecrypt({ key: this.key, padding: constants.RSA_NO_PADDING }, bytes);
    } catch {
      return new Uint8Array(); // longer or shorter than the key, as anybody can see
    }
  }
}
