import { createHmac } from 'node:crypto';

/** Signs as the Instant Games host does, which shares a secret with the servers. */
export function signAs(secret: string, content: object): string {
  const text = Buffer.from(JSON.stringify({ algorithm: 'HMAC-SHA256', ...content })).toString('base64url');
  return `${createHmac('sha256', secret).update(text).digest('base64url')}.${text}`;
}
